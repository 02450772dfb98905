namespace Velmor.Rules.Definitions;

public sealed class Building_Forbidden_Actions
{
    /// <summary>The building cannot be demolished.</summary>
    public bool Delete { get; set; }
}

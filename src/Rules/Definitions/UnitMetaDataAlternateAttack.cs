/*
 * Holds the second attack's figures, which Unit_Conf keeps in alternateattack.
 */
namespace Velmor.Rules.Definitions;

/// <summary>The second attack of a unit that alternates.</summary>
public sealed class UnitMetaDataAlternateAttack
{
    public float aoe { get; set; }
    public float damage { get; set; }
    public float attackrange { get; set; }
    public float attackspeed { get; set; }
    public float projectilespeed { get; set; }
    [NotAuthored] public string special { get; set; } = "";
    public string attacktype { get; set; } = "";

    /// <summary>
    /// A shallow copy is enough, since the members are numbers and immutable strings;
    /// Unit_Conf.AtLevel relies on it.
    /// </summary>
    internal UnitMetaDataAlternateAttack Copy() => (UnitMetaDataAlternateAttack)MemberwiseClone();
}

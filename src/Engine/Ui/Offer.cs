namespace Velmor.Engine.Ui;

/// <summary>What a click on a button would buy, and for how much.</summary>
internal sealed record Offer(string Name, string Currency, long Price)
{
    /// <summary>A price that falls, as it does while work goes on, surprises nobody.</summary>
    public bool IsKnownFrom(Offer? seen) => seen is not null && seen.Name == Name && seen.Currency == Currency && Price <= seen.Price;
}

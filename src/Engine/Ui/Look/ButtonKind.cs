namespace Velmor.Engine.Ui;

/// <summary>What a press does. <see cref="Theme.Of"/> gives each kind its colour, and a button can have no other.</summary>
public enum ButtonKind
{
    /// <summary>Does it, or agrees.</summary>
    Act,

    /// <summary>Leads into a fight.</summary>
    Fight,

    /// <summary>Leads elsewhere, or tells more.</summary>
    Lead,

    /// <summary>Costs what is bought or hard won: rubies.</summary>
    Precious,

    /// <summary>Steps back: no, later, less; also a choice that is not taken.</summary>
    Quiet,

    /// <summary>Destroys, gives up or closes.</summary>
    Destroy,

    /// <summary>The one that is chosen among several.</summary>
    Chosen,

    /// <summary>Trades with somebody.</summary>
    Trade,
}

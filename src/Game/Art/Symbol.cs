/*
 * Turns a Symbol into a Prefab, so that a button or sign can show a model by naming it. Model
 * hands Prefab.From a function that calls the one builder method for the symbol; the shapes
 * themselves are made elsewhere.
 */
using Velmor.Engine.Models;

namespace Velmor.Art;

/// <summary>Models for buttons and signs, which have no entity id.</summary>
public enum Symbol
{
    Hammer,
    Swords,
    Cards,
    Gear,
    Lock,
    Shield,
    Bolt,
    Clock,
    Chest,
    Book,
    Slate,
    Airship,
    Ship,
    CocoPirate,
    Medal,
}

public static class SymbolModels
{
    public static Prefab Model(this Symbol symbol) => Prefab.From(m =>
    {
        // A symbol without a case yields a prefab with no shapes instead of an error, so each new
        // member needs one here.
        switch (symbol)
        {
            case Symbol.Hammer: m.Hammer(); break;
            case Symbol.Swords: m.Swords(); break;
            case Symbol.Cards: m.Cards(); break;
            case Symbol.Gear: m.Gear(); break;
            case Symbol.Lock: m.Lock(); break;
            case Symbol.Shield: m.Shield(Palette.Blue); break;
            case Symbol.Bolt: m.Bolt(); break;
            case Symbol.Clock: m.Clock(); break;
            case Symbol.Chest: m.Chest(); break;
            case Symbol.Book: m.Book(); break;
            case Symbol.Slate: m.MenuBoard(); break;
            case Symbol.Airship: m.CroissantAirship(); break;
            case Symbol.Ship: m.TradeShip(0x3A2C52, 0xB478F0); break;
            case Symbol.CocoPirate: m.CocoPirate(); break;
            case Symbol.Medal: m.Medal(Palette.Red, Palette.Gold, 0xFF6A2A); break;
        }
    });
}

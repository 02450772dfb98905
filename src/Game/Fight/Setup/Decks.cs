using Velmor.Engine;
using Velmor.Model;
using Velmor.Rules;
using Velmor.Rules.Fight;
using Velmor.Rules.Records;
using Zurazar;

namespace Velmor.Fight;

/// <summary>Five decks that the server keeps. The active one lies in the garrison; what is changed there changes it.</summary>
public sealed class Decks
{
    private static readonly int s_defenceDeck = Count - 1;

    private Decks() { }

    public static int Count => DeckRules.Names.Count;

    public int Active => Vars.activedeck;

    /// <summary>Loads all decks and puts the first one into the garrison. Who has few units gets them all.</summary>
    /// <returns>Null when nobody knows what is in them: an empty one would be filled, and the player's own be lost.</returns>
    public static async Task<Decks?> Init()
    {
        if ((Garrison.CanChoose ? await Load() : []) is not { } stored)
            return null;
        Vars.Spell = new int[Count];
        Vars.Deck = [];
        for (int deck = 0; deck < Count; deck++)
            Fill(deck, stored.GetValueOrDefault(NameOf(deck)));
        Vars.activedeck = 0;
        var decks = new Decks();
        decks.Place();
        return decks;
    }

    /// <summary>Changes to another deck; false with too few units for that.</summary>
    public bool ToggleDeck(int deck)
    {
        if (!Garrison.CanChoose)
            return false;
        Keep();
        Vars.activedeck = deck;
        Place();
        return true;
    }

    /// <summary>Sends the active deck to the server.</summary>
    public void Save()
    {
        Keep();
        var units = Vars.tempDeck.Where(unit => unit != 0)
            .ToDictionary(unit => unit, unit => new DeckDataUnits { id = unit, level = UnitController.GetLevelForUnit(unit) });
        HttpClient.UpdateDeck(NameOf(Active), units, Vars.Spell[Active]).LogFailure();
    }

    private static string NameOf(int deck) => DeckRules.Names[deck];

    private static async Task<Dictionary<string, DeckData>?> Load()
    {
        try
        {
            return GameJson.Read<Dictionary<string, DeckData>>(await HttpClient.GetDeck() ?? "");
        }
        catch (System.Text.Json.JsonException error)
        {
            Log.Error(error, "decks");
            return null;
        }
    }

    private static void Fill(int deck, DeckData? stored)
    {
        var known = Garrison.GarrisonAvailableUnitIds;
        var units = Garrison.CanChoose ? stored?.units?.Keys.Where(known.Contains) ?? [] : deck == s_defenceDeck ? [] : known;
        int[] places = new int[Garrison.UnitSlots];
        foreach (var (place, unit) in units.Take(places.Length).Index())
            places[place] = unit;
        Vars.Deck[deck] = places;
        int spell = Garrison.CanChoose && Garrison.CanChooseSpell ? stored?.spell ?? 0 : (int)SpellTypeE.Heal;
        Vars.Spell[deck] = spell > 0 && PlayerData.GetValueForID(spell) > 0 ? spell : 0;
    }

    private static void Keep()
    {
        Vars.Deck[Vars.activedeck] = Vars.tempDeck = [.. Garrison.selectedUnits];
        Vars.Spell[Vars.activedeck] = Garrison.selectedSpells[0];
    }

    /// <summary>Puts the active deck into the garrison, without gaps.</summary>
    private void Place()
    {
        Garrison.Clear();
        Vars.tempDeck = Vars.Deck[Active];
        foreach (int unit in Vars.tempDeck)
            Garrison.PickUnit(unit);
        if (Vars.Spell[Active] is > 0 and var spell)
            Garrison.PickSpell(spell);
    }
}

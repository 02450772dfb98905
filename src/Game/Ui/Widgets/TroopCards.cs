using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;

namespace Velmor.Ui;

/// <summary>The cards of troops and spells, the same in the garrison, in the deck and in the fight.</summary>
public static class TroopCards
{
    public const float Width = 100;

    /// <summary>The player's own, with its level and price.</summary>
    public static Card OfOwn(int id, float width = Width)
    {
        var card = Of(id, width);
        if (UnitHelper.GetUnitById(id) is { } unit)
            (card.Cost, card.Level) = (unit.energy, UnitController.GetLevelForUnit(id) + 1);
        return card;
    }

    public static Card Of(int id, float width = Width)
    {
        if (EntityKinds.Of(id) == ItemTypeE.SPELL)
            return new($"{id}", EntityNames.Of(id), SpellsDataHelper.GetSpellByID(id)?.friend == true ? Theme.Green : Theme.Red, width) { IsRound = true };
        var type = UnitHelper.GetUnitById(id)?.typeE ?? UnitTypeE.None;
        var card = new Card($"{id}", EntityNames.Of(id), ColorOf(type), width);
        card.Add(new TypeSign(type, width * 0.24f) { Floats = true, AlignX = Align.End, AlignY = Align.Start, Margin = (0, width * 0.08f, width * 0.08f, 0) });
        return card;
    }

    /// <summary>Classes are told apart by the colour of their cards.</summary>
    private static SKColor ColorOf(UnitTypeE type) => type switch
    {
        UnitTypeE.Bruiser => Theme.Orange,
        UnitTypeE.Tank => Theme.Purple,
        UnitTypeE.Static => Theme.Slate,
        UnitTypeE.Flying => Theme.Teal,
        _ => Theme.Rgb(0x4A86D8),
    };
}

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
            return new($"{id}", EntityNames.Of(id), ColorOf(id), width) { IsRound = true };
        var card = new Card($"{id}", EntityNames.Of(id), ColorOf(id), width);
        card.Add(new TypeSign(UnitHelper.GetUnitById(id)?.typeE ?? UnitTypeE.None, width * 0.24f)
        {
            Floats = true,
            AlignX = Align.End,
            AlignY = Align.Start,
            Margin = (0, width * 0.08f, width * 0.08f, 0),
        });
        return card;
    }

    /// <summary>Classes of troops are told apart by it, and spells for friends from those for enemies.</summary>
    public static SKColor ColorOf(int id) => EntityKinds.Of(id) == ItemTypeE.SPELL
        ? SpellsDataHelper.GetSpellByID(id)?.friend == true ? Theme.Green : Theme.Red
        : ColorOf(UnitHelper.GetUnitById(id)?.typeE ?? UnitTypeE.None);

    private static SKColor ColorOf(UnitTypeE type) => type switch
    {
        UnitTypeE.Bruiser => Theme.Orange,
        UnitTypeE.Tank => Theme.Purple,
        UnitTypeE.Static => Theme.Slate,
        UnitTypeE.Flying => Theme.Teal,
        _ => Theme.Rgb(0x4A86D8),
    };
}

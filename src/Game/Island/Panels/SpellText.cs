using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Rules.LaneFight;
using Zurazar;

namespace Velmor.Island;

internal static class SpellText
{
    /// <summary>What a spell does, with its figures. Commander's battles have rules of their own.</summary>
    public static string Of(int spell)
    {
        string text = FightLaunch.Current.IsInLanes && Vars.wordDict.TryGetValue($"lane_spell_{spell}", out string? inLanes)
            ? inLanes
            : Vars.read_lok($"spell_{spell}");
        if (SpellsDataHelper.GetSpellByID(spell) is not { } figures)
            return text;
        return text.Replace("#area#", figures.area.Written()).Replace("#duration#", SecondsOf(figures).Written()).Replace("#value#", figures.value.Written())
            .Replace("#cooldown#", figures.cooldown.Written()).Replace("#energy#", $"{figures.energycost}");
    }

    /// <summary>How long a spell works.</summary>
    public static float SecondsOf(Spell_Conf spell) =>
        FightLaunch.Current.IsInLanes && spell.id is (int)SpellTypeE.Burn or (int)SpellTypeE.Poison
            ? spell.duration * UnitObject.DrainEvery
            : spell.duration;
}

using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Island;

internal static class SpellText
{
    /// <summary>What a spell does, with its figures.</summary>
    public static string Of(int spell)
    {
        string text = Vars.read_lok($"spell_{spell}");
        if (SpellsDataHelper.GetSpellByID(spell) is not { } figures)
            return text;
        return text.Replace("#area#", figures.area.Written()).Replace("#duration#", figures.duration.Written()).Replace("#value#", figures.value.Written())
            .Replace("#cooldown#", figures.cooldown.Written()).Replace("#energy#", $"{figures.energycost}");
    }
}

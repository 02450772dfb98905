using System.Globalization;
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
        static string Write(float figure) => figure.ToString("0.#", CultureInfo.InvariantCulture);
        return text.Replace("#area#", Write(figures.area)).Replace("#duration#", Write(figures.duration)).Replace("#value#", Write(figures.value))
            .Replace("#cooldown#", Write(figures.cooldown)).Replace("#energy#", Write(figures.energycost));
    }
}

using Velmor.Engine;
using Velmor.Model;
using Velmor.Rules.Entities;

namespace Velmor.Ui;

/// <summary>Explains each kind of reward the first time that the player gets one.</summary>
public static class FirstItemShow
{
    private const string Passive = "show_passive", Spice = "show_spice", Produced = "show_produced", Gold = "show_gold", Ruby = "show_ruby",
        Experience = "show_exp", Unit = "show_unit", SpeedUp = "show_speedup", Spell = "show_spell";

    /// <summary>The explanation, which never comes back; empty when there is none or the player knows it.</summary>
    public static string ShowDescription(int id)
    {
        if (KeyOf(id) is not { } key || StoredSettings.Has(key))
            return "";
        StoredSettings.Set(key, 1);
        return Vars.read_lok(key);
    }

    /// <summary>Explains everything once more.</summary>
    public static void Reset()
    {
        foreach (string key in (string[])[Passive, Spice, Produced, Gold, Ruby, Experience, Unit, SpeedUp, Spell])
            StoredSettings.Delete(key);
    }

    private static string? KeyOf(int id) => ItemHelper.GetItemById(id) is not { } item ? null : (item.id, (ItemTypeE)item.type_id) switch
    {
        (EntityIds.Gold, _) => Gold,
        (EntityIds.Rubies, _) => Ruby,
        (EntityIds.Experience, _) => Experience,
        (201 or 202 or 203 or 241, ItemTypeE.RESOURCE) => Passive,
        ( >= 250 and <= 273, ItemTypeE.RESOURCE) => Spice,
        (_, ItemTypeE.RESOURCE or ItemTypeE.PRODUCT) => Produced,
        (_, ItemTypeE.UNIT) => Unit,
        (_, ItemTypeE.SPEEDUP) => SpeedUp,
        (_, ItemTypeE.SPELL) => Spell,
        _ => null,
    };
}

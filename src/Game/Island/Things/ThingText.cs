using Velmor.Model;
using Velmor.Rules.Entities;

namespace Velmor.Island;

/// <summary>What a thing is, in a sentence or two.</summary>
internal static class ThingText
{
    public static string Of(int thing) => EntityKinds.Of(thing) switch
    {
        ItemTypeE.BUILDING => Vars.read_lok($"building_{thing}"),
        ItemTypeE.UNIT => $"{Vars.read_lok($"unit_subtitle_{thing}")}\n\n{Vars.read_lok($"unit_desc_{thing}")}",
        ItemTypeE.SPELL => SpellText.Of(thing),
        ItemTypeE.TECH => Vars.read_lok("about_tech"),
        ItemTypeE.SPEEDUP => Vars.read_lok("about_hourglass"),
        ItemTypeE.ICON => Vars.read_lok("about_face"),
        ItemTypeE.CHESTTOKEN => Vars.read_lok("about_chest"),
        ItemTypeE.EMOJI => Vars.read_lok("about_emoji"),
        ItemTypeE.TOKEN => Vars.read_lok("about_statue"),
        _ => Vars.read_lok($"about_{thing}"),
    };
}

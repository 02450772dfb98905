/*
 * Holds a spell's figures as plain settable values; an ItemObject for a spell carries such a
 * record in its meta.
 */
namespace Velmor.Rules.Definitions;

public sealed class Spell_Conf
{
    public string name { get; set; } = "";
    public int id { get; set; }
    public float value { get; set; }
    public float duration { get; set; }
    public float cooldown { get; set; }
    public float area { get; set; }

    /// <summary>Acts on the caster's own units.</summary>
    public bool friend { get; set; }
    public int energycost { get; set; }
}

using Velmor.Rules.Fight;

namespace Velmor.Fight;

public static class CardVerdicts
{
    /// <summary>The key of the text that tells the player what is wrong.</summary>
    public static string TextKey(this CardVerdict verdict) => verdict switch
    {
        CardVerdict.TooFar => "fight_drop_far",
        CardVerdict.Blocked => "fight_drop_blocked",
        CardVerdict.NoEnergy => "fight_drop_energy",
        CardVerdict.Cooling => "fight_spell_cools",
        CardVerdict.NobodyThere => "fight_spell_nobody",
        _ => "fight_drop_wait",
    };
}

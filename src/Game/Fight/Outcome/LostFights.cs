using Velmor.Engine;
using Velmor.Model;
using Velmor.Rules.Fight;
using Zurazar;

namespace Velmor.Fight;

/// <summary>Helps whoever loses again and again, be it to one opponent or to several: with something to do, and with another thing each time.</summary>
internal static class LostFights
{
    private const string RowKey = "lost_row";

    /// <summary>From so many defeats on, the usual word is no help.</summary>
    private const int Patience = 3;

    /// <summary>So many cards that only reach the ground make flyers a danger.</summary>
    private const int TooManyOnTheGround = 3;

    public static void Count(int fight, FightResult result)
    {
        if (result == FightResult.WON)
        {
            StoredSettings.Delete(KeyOf(fight));
            StoredSettings.Delete(RowKey);
            return;
        }
        StoredSettings.Set(KeyOf(fight), TimesLost(fight) + 1);
        StoredSettings.Set(RowKey, StoredSettings.GetInt(RowKey) + 1);
    }

    /// <summary>
    /// Null as long as it may have been bad luck, and where nobody counts: who fights in the arena or in lanes meets somebody
    /// else each time. Whoever fled at once hears what that costs instead.
    /// </summary>
    public static string? Advice(IFight fight)
    {
        int times = Math.Max(TimesLost(fight.FightId), StoredSettings.GetInt(RowKey));
        bool hasFled = fight is { Ending.Cause: EndCause.Surrender, IsSurrenderEarly: true };
        if (times < Patience || hasFled || fight is not Battle || !FightIds.IsAuthored(fight.FightId))
            return null;
        string[] all = [.. All(fight)];
        return all[(times - Patience) % all.Length];
    }

    private static int TimesLost(int fight) => StoredSettings.GetInt(KeyOf(fight));

    /// <summary>Each opponent has his own: a victory elsewhere makes nobody stronger against him.</summary>
    private static string KeyOf(int fight) => $"lost_{fight}";

    private static IEnumerable<string> All(IFight fight)
    {
        var deck = FightLaunch.Current.Cards;
        foreach (string advice in TroopAdvice.For(deck))
            yield return advice;
        bool anyFlies = fight.ExpectedKinds(1 - fight.OwnSide).Any(static kind => UnitHelper.GetUnitById(kind)?.flying == true);
        int archer = Garrison.GarrisonAvailableUnitIds.Except(deck).Where(static unit => !IsForGround(unit))
            .OrderByDescending(UnitController.GetLevelForUnit).FirstOrDefault();
        if (anyFlies && archer != 0 && deck.Count(IsForGround) >= TooManyOnTheGround)
            yield return string.Format(Vars.read_lok("fight_advice_flyers"), EntityNames.Of(archer));
        if (FightLaunch.Current.Spell <= 0)
            yield return Vars.read_lok("fight_advice_spell");
        // It speaks of an opponent whom one knows.
        yield return Vars.read_lok(TimesLost(fight.FightId) > 1 ? "fight_advice_group" : "fight_lost_line");
    }

    private static bool IsForGround(int unit) => UnitHelper.GetUnitById(unit)?.ignore_flying == true;
}

/*
 * Puts entries on the developer screen that reschedule the pirates' visit or open a defence scene
 * directly. The scheduling entries differ only in the two offsets they hand to PirateSchedule.
 */
using Velmor.Engine.Ui;
using Velmor.Fight.Defence;
using Velmor.Rules.World;
using Velmor.World;

namespace Velmor.Developer;

/// <summary>Pirates on call, and who keeps them off.</summary>
internal static class PirateTools
{
    private const string Group = "Pirates";

    private const int HalfMinute = 30, FiveMinutes = 300, Day = RaidRules.VisitSeconds;

    public static void Offer()
    {
        Add("Come now", -1, Day);
        Add("Come in half a minute", HalfMinute, Day);
        Add("Come in five minutes", FiveMinutes, Day);
        // Both offsets count from the same moment, so the departure has to include the wait as
        // well; Day alone would not be the length of the stay.
        Add("Come in five days", RaidRules.LongestWait, RaidRules.LongestWait + Day);
        Add("Leave in half a minute", -1, HalfMinute);
        DeveloperScreen.Add(Group, "Defend the village", DefenceScene.OpenVillage);
        DeveloperScreen.Add(Group, "Defend the first ship", static () => DefenceScene.OpenShip(1));
    }

    private static void Add(string title, int arrival, int departure) =>
        DeveloperScreen.Add(Group, title, async () =>
        {
            // Awaited first, so the notice appears only after the schedule call has ended without
            // an exception.
            await PirateSchedule.SchedulePirateTimeOffset(arrival, departure);
            Notices.Show($"{title}: the pirates have heard it");
        });
}

/*
 * Offers entries that place pointing fingers, press buttons by name, tap slots and start the
 * island's lessons. Fingers from Point are kept in s_fingers under an id, so that a later entry
 * can remove one or all of them; ExplainGo handles its own finger and does not use that table.
 * Much of it waits between steps or needs objects that exist only in certain scenes, so the
 * methods look again for what they use and do nothing, or say so, when it is gone.
 */
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Entities;
using Velmor.Tutorials;
using Velmor.Ui;

namespace Velmor.Developer;

/// <summary>Hands that point at things, and presses that nobody makes.</summary>
internal static class PointerTools
{
    private const string Group = "Pointers";

    /// <summary>By slot or building, whose ids never meet.</summary>
    private static readonly Dictionary<int, Finger> s_fingers = [];

    /// <summary>
    /// Forgets the fingers on a reset, so that the static table does not carry entries over. It
    /// only empties the table and destroys no finger.
    /// </summary>
    static PointerTools() => GameLoop.OnReset(s_fingers.Clear);

    public static void Offer()
    {
        // A product is found through the building that has it in work, the latest in the list if
        // there are several. Its finger is kept under 0, so pointing at another product replaces
        // it.
        Add("Point at a product", "Product", EntityIds.Gold,
            static id => Point(BuildingsController.spawnedBuildings.LastOrDefault(building => building.currentProductID == id)?.Slot, 0));
        Add("Point at a slot", "Slot", 5003, static id => Point(BuildingsController.bcc?.slots.FirstOrDefault(slot => slot.locationID == id), id));
        Add("Point at a building", "Building", 1001,
            static id => Point(BuildingsController.spawnedBuildings.FirstOrDefault(building => building.Id == id)?.Slot, id));
        Add("Stop pointing at it", "Slot or building", 1001, Remove);
        DeveloperScreen.Add(Group, "Stop pointing", static () =>
        {
            // Walks a copy of the keys, because Remove takes entries out of the table on the way.
            foreach (int id in s_fingers.Keys.ToArray())
                Remove(id);
        });
        DeveloperScreen.Add(Group, "Explain what is next", ExplainGo);
        DeveloperScreen.Add(Group, "Press something later", static () => DeveloperForm.AskText("Press", static texts =>
        {
            // Zero, negative or unreadable seconds, or an hour and more, do nothing. A wait above
            // zero also keeps a repeating press from running without pause. Only the exact word
            // "yes" repeats.
            if (double.TryParse(texts[1], System.Globalization.CultureInfo.InvariantCulture, out double seconds) && seconds is > 0 and < 3600)
                PressLater(texts[0], seconds, texts[2] == "yes").LogFailure();
        }, ("Name", GuideNames.Go), ("Seconds", "2"), ("Repeat", "no")));
        DeveloperScreen.Add(Group, "Tap on a slot", static () => DeveloperForm.Ask("Tap", static values =>
        {
            if (BuildingsController.bcc?.slots.FirstOrDefault(slot => slot.locationID == values[0]) is { } slot)
                CameraClickOnObject.cameraClickOnObject?.HitSorter(slot.Node);
        }, ("Slot", 5001)));
        Explain("Welcome", static helper => helper.StartScenario0());
        Explain("Siege", static helper => helper.StartScenario0b());
        Explain("Piggy bank", static helper => helper.StartScenario1(10438));
        Explain("Town hall", static helper => helper.StartScenario1(10473));
        Explain("Order more", static helper => helper.StartScenario2());
        Explain("Quests", static helper => helper.StartScenario3());
        Explain("Lunchboxes", static helper => helper.StartScenarioChest());
        Explain("Daily tasks", static helper => helper.StartScenarioNextDailyTask());
        Explain("Samuel", static helper => helper.StartScenarioTraderSam());
    }

    /// <summary>Some of these nobody hears in the game as it is now.</summary>
    private static void Explain(string title, Action<MiniNPCcharacter> begin) => DeveloperScreen.Add("Lessons on the island", title, () =>
    {
        if (MiniNPCcharacter.instance is { } helper)
            begin(helper);
    });

    private static void Add(string title, string field, int value, Action<int> run) =>
        DeveloperScreen.Add(Group, title, () => DeveloperForm.Ask(title, values => run(values[0]), (field, value)));

    private static void Point(BuildingSlot? slot, int id)
    {
        if (slot is null)
        {
            Notices.Show("There is nothing to point at");
            return;
        }
        // Takes away an earlier finger under the same id first; otherwise the table would lose
        // track of it and no entry could remove it.
        Remove(id);
        var place = slot.Node;
        s_fingers[id] = Finger.On(new PlaceTarget(place, 1, () => CameraClickOnObject.cameraClickOnObject?.HitSorter(place), static () => { }));
    }

    private static void Remove(int id)
    {
        // A finger may already be gone while its entry remains, so the entry is removed in any
        // case and the finger destroyed only if it still exists.
        if (s_fingers.Remove(id, out var finger) && finger.Exists())
            finger.Destroy();
    }

    /// <summary>Lucy tells of the button that always knows, and a finger shows it.</summary>
    private static async Task ExplainGo()
    {
        const double Shown = 6;
        if (UIController.uic is not { } hub)
            return;
        hub.NpcStart(0, "txtInstructionGoButton", 0);
        // Looks every tenth of a second whether the panel has closed. The hub can vanish during a
        // wait, so it is checked in each round and once more before the finger is placed.
        while (hub.Exists() && hub.panelIsOnScreen)
            await Time.RealDelay(0.1);
        if (!hub.Exists())
            return;
        var finger = Finger.On(new WidgetTarget(GuideNames.Go));
        await Time.RealDelay(Shown);
        if (finger.Exists())
            finger.Destroy();
    }

    /// <summary>Presses a part of the interface as if somebody had tapped it, once or for as long as it is there.</summary>
    private static async Task PressLater(string name, double seconds, bool repeats)
    {
        do
        {
            await Time.RealDelay(seconds);
            // Searched anew after each wait, since the interface may have changed. A part that is
            // missing or not usable ends the whole run, even a repeating one: with 2 seconds and
            // "yes", presses come at about 2, 4 and 6 seconds until the part cannot be pressed.
            if (UiRoot.Find(name) is not { IsUsable: true } found)
                return;
            found.Click();
        }
        while (repeats);
    }
}

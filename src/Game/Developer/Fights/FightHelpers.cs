/*
 * Adds buttons to single player fights by which a developer spawns units, casts spells, tests
 * positions and hurries the opponent. Switch flips a flag and subscribes Join, which puts the
 * buttons up whenever a scene loads with a match controller present. Each button made by Ask opens
 * a form and passes its numbers, by position, to Spawn, Cast or Judge.
 */
using System.Numerics;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Fight;
using Velmor.Model;
using Velmor.Rules.Fight;

namespace Velmor.Developer;

/// <summary>Puts units and spells of either side onto the field of a running fight, tells where cards may land, and hurries the computer.</summary>
internal static class FightHelpers
{
    private static bool s_isOn;

    /// <summary>
    /// A reset of the game loop turns the helpers off; the flag would otherwise outlive it, being
    /// static.
    /// </summary>
    static FightHelpers() => GameLoop.OnReset(static () => s_isOn = false);

    public static void Switch()
    {
        s_isOn = !s_isOn;
        Notices.Show($"Units and spells by hand: {(s_isOn ? "from the next fight on" : "off")}");
        // Removing first keeps it at one subscription however often this is pressed, so the
        // buttons don't appear twice. Join stays subscribed when switched off and tests the flag
        // itself.
        SceneManager.Loaded -= Join;
        SceneManager.Loaded += Join;
    }

    private static void Join(Scene scene, bool isOnTop)
    {
        if (!s_isOn || Ph_SinglePlayerMatchController.instance is null)
            return;
        // The order of the fields is the order of the values: for a unit, 0 is the side, 1 the
        // kind, 2 the level, 3 and 4 the place. Moving a field means changing the method that
        // reads it.
        UiRoot.OfOrder(0).Add(new Column
        {
            AlignX = Align.Start,
            AlignY = Align.Center,
            Margin = 16,
            Gap = 8,
            Children =
            {
                Ask("Unit", Spawn, ("Side", 0), ("Kind", 6101), ("Level", 0), ("x", 5), ("z", 6)),
                Ask("Spell", Cast, ("Side", 0), ("Spell", 6001), ("x", 0), ("z", 0)),
                Ask("Place", Judge, ("Side", 0), ("x", 0), ("z", 0)),
                new Button("Hurry", ButtonKind.Quiet)
                {
                    FontSize = 14,
                    Tip = "Computer",
                    Clicked = static () => Ph_SinglePlayerMatchController.instance?.Battle?.HurryOpponent(),
                },
            },
        });
    }

    private static Button Ask(string title, Action<Battle, int[]> run, params (string Name, int Value)[] fields) => new(title, ButtonKind.Quiet)
    {
        Name = title,
        FontSize = 14,
        Clicked = () => DeveloperForm.Ask(title, values =>
        {
            // The battle is looked up when the form is answered, as the fight may have ended while
            // it was open.
            if (Ph_SinglePlayerMatchController.instance?.Battle is not { } battle)
                return;
            // Any side but 0 counts as 1, so a typed 7 can't index a third side.
            values[0] = values[0] == 0 ? 0 : 1;
            run(battle, values);
        }, fields),
    };

    private static void Spawn(Battle battle, int[] values)
    {
        // An unknown kind gets a notice and never reaches the battle.
        if (Vars.MetaUnitsD.ContainsKey(values[1]))
            battle.Spawn(values[0], values[1], values[2], new(values[3], values[4]));
        else
            Notices.Show($"There is no unit {values[1]}");
    }

    /// <summary>
    /// The spell goes before the side here, the other way round than in the form.
    /// </summary>
    private static void Cast(Battle battle, int[] values) => battle.CastFreely(values[1], values[0], new(values[2], values[3]));

    private static void Judge(Battle battle, int[] values)
    {
        // Only asks the zones of that side about the place; nothing is put on the field.
        var zones = battle.Side(values[0]).Zones;
        Notices.Show($"{(zones.IsLegal(new Vector2(values[1], values[2])) ? "LEGAL" : "ILLEGAL")} POSITION! Furthest line taken: {zones.LastTaken}");
    }
}

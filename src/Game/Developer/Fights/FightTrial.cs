/*
 * Starts a fight from the editor's data, either as a usual one through Begin or as a lane fight
 * through BeginLanes. Both may first change the energy pace with TakeEnergyTime, which puts the
 * earlier value back when a scene that is no fight loads. Begin leaves the start to PhSelectFight
 * and adds a copy button once the fight's scene is there. BeginLanes needs open local lines from
 * Connect before it can set up the session and load the scene.
 */
using Velmor.Art;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Fight;
using Velmor.LaneFight;
using Velmor.Model;
using Velmor.Rules.LaneFight;

namespace Velmor.Developer;

/// <summary>Begins what was put together in the editor, as a fight of either kind.</summary>
internal static class FightTrial
{
    /// <summary>Between two enemies of a lane fight, where nobody says how fast the computer reacts.</summary>
    private const float UsualWait = 6;

    /// <summary>
    /// Seconds of real time for which Connect keeps trying.
    /// </summary>
    private const double LongestConnecting = 5;

    public static void Begin(CustomFightData data, IReadOnlyList<EditedUnit> enemies)
    {
        if (data.UsesCustomEnergyIncrease)
            TakeEnergyTime(data.CustomEnergyIncrease);
        // Subscribed before the fight is prepared, so that the scene it leads to is not missed.
        SceneManager.Loaded += OfferCopy;
        PhSelectFight.PrepareCustomFight(data.Opponent(enemies), data.CustomPlayerUnitIds, data.CustomPlayerLevels, data.fId, data.CustomPlayerSpell);

        // Whether an enemy is worth keeping shows when one fights him.
        void OfferCopy(Scene scene, bool isOnTop)
        {
            // Unsubscribes at the first scene of any kind, so the button shows up only if the
            // fight is the very next one loaded.
            SceneManager.Loaded -= OfferCopy;
            if (scene.Name != FightScene.Name)
                return;
            UiRoot.OfOrder(0).Add(new Button("Copy as a definition", ButtonKind.Quiet)
            {
                Name = "Copy",
                AlignX = Align.End,
                AlignY = Align.End,
                Margin = 16,
                FontSize = 14,
                MinHeight = 36,
                Clicked = () => Findings.Show("The enemy as a definition", data.Definition(enemies)),
            });
        }
    }

    /// <summary>Here enemies appear by themselves, one after another across the field.</summary>
    public static async Task BeginLanes(CustomFightData data, IReadOnlyList<EditedUnit> enemies)
    {
        // Waits for the lines before anything is changed: if they time out, the energy pace is
        // still untouched.
        var lines = await Connect();
        if (data.UsesCustomEnergyIncrease)
            TakeEnergyTime(data.CustomEnergyIncrease);
        // The mean of both bounds, from milliseconds to seconds: 2000 and 4000 give 6000 / 2000 =
        // 3.
        float wait = data.usesCustomReactionTime ? (data.customMinReactionTime + data.customMaxReactionTime) / 2000f : UsualWait;
        // The enemies' last argument runs -1, 0, 1 and begins again, which spreads them across the
        // field. One's units are filled up with zeros, or cut, to exactly LaneSide.Cards. Again
        // runs the whole method anew, with new lines. Without enemies the face is asked for kind
        // 0.
        LaneSession.Begin(new()
        {
            FightId = LaneFightKinds.Arena,
            IsTrial = true,
            Server = lines.Server,
            Client = lines.Client,
            Computer = lines.Computer,
            ComputerSpells = data.CustomEnemySpell > 0 ? [data.CustomEnemySpell] : [],
            CustomEnemies = [.. enemies.Select((enemy, number) => new CustomLaneEnemy(enemy.Kind, enemy.Level, wait, number % 3 - 1))],
            Units = [.. data.CustomPlayerUnitIds.Concat(new int[LaneSide.Cards]).Take(LaneSide.Cards)],
            Levels = data.CustomPlayerLevels,
            Spells = data.CustomPlayerSpell > 0 ? [data.CustomPlayerSpell] : [],
            OpponentName = "Custom",
            Again = () => BeginLanes(data, enemies).LogFailure(),
            OpponentFace = Pictures.KeyOfEnemy(enemies.Select(static enemy => enemy.Kind).FirstOrDefault()),
        });
        // The session is begun before the scene that plays it is loaded. Nobody waits for the
        // loading, so the method returns while it still runs.
        _ = SceneManager.LoadAsync(LaneFightScene.Name);
    }

    /// <summary>Opens the lines of a fight on this machine.</summary>
    public static async Task<LocalLines> Connect()
    {
        var lines = new LocalLines();
        double end = Time.RealNow + LongestConnecting;
        // Tries about every 0.02 seconds. The deadline is tested only after a failed try, so at
        // least one is made.
        while (!lines.Connect())
        {
            if (Time.RealNow > end)
                throw new TimeoutException("The fight on this machine found nobody to talk to");
            await Time.RealDelay(0.02);
        }
        return lines;
    }

    /// <summary>Changes the pace of one fight; the next has the usual one again.</summary>
    public static void TakeEnergyTime(float seconds)
    {
        // Zero or less leaves the pace as it is.
        if (seconds <= 0)
            return;
        // Captured before the change, for Restore to put back.
        float usual = Vars.IncreaseEnergyTime;
        Vars.IncreaseEnergyTime = seconds;
        SceneManager.Loaded += Restore;

        void Restore(Scene scene, bool isOnTop)
        {
            // Stays subscribed while scenes of either kind of fight load, since the pace must last
            // through them; the first other scene ends it.
            if (scene.Name is FightScene.Name or LaneFightScene.Name)
                return;
            SceneManager.Loaded -= Restore;
            Vars.IncreaseEnergyTime = usual;
        }
    }
}

/*
 * Keeps a set of optional extras for lane fights, each switched by its title on the developer
 * screen. Switch changes the set and subscribes Join; when a lane fight's scene loads, Join makes
 * a component for each chosen title and adds it on a node of its own. A running fight is therefore
 * not changed. The same group also gets entries for single tools, such as the packet trial.
 */
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.LaneFight;
using Velmor.Model;
using Velmor.Rules.LaneFight.View;
using Zurazar;

namespace Velmor.Developer;

/// <summary>What lane fights can do without ever asking for it: each is switched on here and comes with the next fight.</summary>
internal static class LaneTrials
{
    /// <summary>
    /// CardsByTap is a constant because TakeVariant has to use the very key of the table below.
    /// </summary>
    private const string Group = "Lane fights", CardsByTap = "Cards by tap";

    /// <summary>
    /// Holds factories, not components, since each fight needs new ones tied to its own ToldFight.
    /// The key is also the button's title and the node's name.
    /// </summary>
    private static readonly Dictionary<string, Func<ToldFight, Component>> s_trials = new()
    {
        [CardsByTap] = static fight => new TapCards(fight),
        ["Power candy"] = static fight => new PowerCandy(fight),
        ["Rush"] = static fight => new Rush(fight),
        ["A tap gathers everybody"] = static fight => new Gathering(fight),
        ["Tools on the field"] = static _ => new FieldTools(),
    };

    /// <summary>
    /// Titles that are switched on. They stay from fight to fight until switched off or until the
    /// game loop resets.
    /// </summary>
    private static readonly HashSet<string> s_chosen = [];

    static LaneTrials() => GameLoop.OnReset(s_chosen.Clear);

    public static void Offer()
    {
        foreach (string title in s_trials.Keys)
            DeveloperScreen.Add(Group, title, () => Switch(title));
        DeveloperScreen.Add(Group, "Another variant",
            static () => DeveloperForm.AskText("Variant", static texts => TakeVariant(texts[0]), ("Variant", "FIRE")));
        DeveloperScreen.Add(Group, "Attack on a base", BaseAttackMatch.Begin);
        DeveloperScreen.Add(Group, "A packet", PacketTrial.Open);
        DeveloperScreen.Add(Group, "A boss's strength for gates", static () => Switchable.Tell(LaneHost.HasBossGate = !LaneHost.HasBossGate));
        DeveloperScreen.Add(Group, "Host or guest", static () => new PVPTestUIController().Open());
    }

    /// <summary>Players can have different games, to see which one they like. Only some drag their cards.</summary>
    private static void TakeVariant(string variant)
    {
        Vars.gameVariant = variant;
        Log.Info($"val variant: {variant}");
        // Variants A and C go without cards by tap, all others have them. Switch only toggles, so
        // it is called just when the state is wrong: "B" while off turns it on, "B" while on
        // changes nothing. Case matters, so "a" counts as another variant.
        if (s_chosen.Contains(CardsByTap) == (variant is "A" or "C"))
            Switch(CardsByTap);
    }

    public static void Switch(string title)
    {
        // Add succeeds for a title not yet chosen, which means on. Otherwise Remove takes it out
        // and succeeds, and its negation means off.
        bool isOn = s_chosen.Add(title) || !s_chosen.Remove(title);
        Notices.Show($"{title}: {(isOn ? "from the next lane fight on" : "off")}");
        // Removing first avoids a second subscription, which would add each component twice.
        SceneManager.Loaded -= Join;
        SceneManager.Loaded += Join;
    }

    private static void Join(Scene scene, bool isOnTop)
    {
        // The extras need the client's fight, so other scenes, and one without a client, are
        // passed over.
        if (scene.Name != LaneFightScene.Name || SceneManager.FindComponent<LaneClient>() is not { } client)
            return;
        foreach (string title in s_chosen)
            scene.Add(new Node(title) { Components = { s_trials[title](client.Fight) } });
    }
}

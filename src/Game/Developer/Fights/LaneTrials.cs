using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.LaneFight;
using Velmor.Rules.LaneFight.View;

namespace Velmor.Developer;

/// <summary>What lane fights once had, or might have: each is switched on here and comes with the next fight.</summary>
internal static class LaneTrials
{
    private const string Group = "Lane fights";

    private static readonly Dictionary<string, Func<ToldFight, Component>> s_trials = new()
    {
        ["Cards by tap"] = static fight => new TapCards(fight),
        ["Power candy"] = static fight => new PowerCandy(fight),
        ["Rush"] = static fight => new Rush(fight),
        ["A tap gathers everybody"] = static fight => new Gathering(fight),
        ["Tools on the field"] = static _ => new FieldTools(),
    };

    private static readonly HashSet<string> s_chosen = [];

    static LaneTrials() => GameLoop.OnReset(s_chosen.Clear);

    public static void Offer()
    {
        foreach (string title in s_trials.Keys)
            DeveloperScreen.Add(Group, title, () => Switch(title));
        DeveloperScreen.Add(Group, "Attack on a base", BaseAttackMatch.Begin);
        DeveloperScreen.Add(Group, "A packet", PacketTrial.Open);
    }

    public static void Switch(string title)
    {
        bool isOn = s_chosen.Add(title) || !s_chosen.Remove(title);
        Notices.Show($"{title}: {(isOn ? "from the next lane fight on" : "off")}");
        SceneManager.Loaded -= Join;
        SceneManager.Loaded += Join;
    }

    private static void Join(Scene scene, bool isOnTop)
    {
        if (scene.Name != LaneFightScene.Name || SceneManager.FindComponent<LaneClient>() is not { } client)
            return;
        foreach (string title in s_chosen)
            scene.Add(new Node(title) { Components = { s_trials[title](client.Fight) } });
    }
}

namespace Velmor.Analytics;

/// <summary>Tells which moments of the game a player reaches.</summary>
public sealed class AppsFlyerCustomEvents
{
    private const string Attribution = "attribution", Analytics = "analytics";

    /// <summary>Quests that tell how far players come, each with what it is about.</summary>
    private static readonly (string Quest, string Name)[] s_milestones =
    [
        ("10004", "_tut_finish_"), ("10152", "_build_mixer_"), ("10010", "_boss2_1_"), ("10156", "_BeatGeneral1_"), ("10029", "_MakeLeopold_"),
        ("10038", "_BuildSaltMine_"), ("10435", "_UpgradeLeopold_"), ("10201", "_Underground1_1_"), ("10021", "_UpgradeBank_"), ("10026", "_UpgradeBaracks_"),
        ("10028", "_UpgradeFarm_"), ("10030", "_UpgradeMixer_"), ("10158", "_BeatGeneral3_"), ("10037", "_BossFight3_2_"), ("10022", "_UpgradeFoodLab_"),
        ("10163", "_MakeSoya_"), ("10425", "_UpgradeMill2_"), ("10171", "_TomatoJuice_"), ("10108", "_UpgradeChocko_"), ("10057", "_UnlockIsland_4_"),
    ];

    /// <summary>What films are told as, by their placement.</summary>
    private static readonly Dictionary<string, string> s_films = new()
    {
        ["rewardedVideo"] = "free_rubies",
        ["rewardgold"] = "free_gold",
        ["speedup"] = "speedup",
        ["kingsoup"] = "plane_fuel",
        ["rewardwheel"] = "free_spin",
    };

    private AppsFlyerCustomEvents() { }

    public static AppsFlyerCustomEvents instance { get; } = new();

    /// <summary>A film was watched to its end and has paid.</summary>
    public void VideoWatchedEvent(string placement) =>
        EventSink.Take(Attribution, "rv_finish", [new("placement", s_films.GetValueOrDefault(placement, placement))]);

    /// <param name="quest">Its id and name.</param>
    public void FinishQuestEvent(int order, string quest)
    {
        EventSink.Take(Attribution, "progress", [new("level_number", $"{order}"), new("level_name", quest)]);
        foreach (var (number, milestone) in s_milestones.Index())
        {
            if (quest.Contains(milestone.Quest, StringComparison.Ordinal))
                EventSink.Take(Analytics, $"m3{number}{milestone.Name}{milestone.Quest}");
        }
    }

    /// <param name="step">Counted from 1 within a lesson.</param>
    public void TutorialEvent(int step, string name) => EventSink.Take(Attribution, "tutorial", [new("step", $"{step}"), new("step_name", name)]);
}

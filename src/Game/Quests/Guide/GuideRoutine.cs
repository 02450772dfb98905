using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>
/// The way to what a quest asks for, as a list of steps. Each step is asked for when the one before is done, so a
/// routine reads how things stand by then. A new one needs a class like <see cref="UpgradeRoutine"/> and a line in
/// <see cref="GuideRoutines"/>; what it points at is found by the names that panels give their widgets.
/// </summary>
internal abstract class GuideRoutine
{
    protected const float NoticeSeconds = 5;

    public required LiveQuest Quest { get; init; }

    /// <summary>The player has asked for the way, and is told why there is none. A guide that comes by itself stays quiet.</summary>
    public bool IsAsked { get; init; }

    public abstract IEnumerable<GuideStep> Steps();

    protected void Refuse(Refusal refusal)
    {
        if (IsAsked)
            Refusal.Raise(refusal);
    }

    /// <summary>Lucy says why there is no way at the moment.</summary>
    protected void Explain(string text)
    {
        if (IsAsked)
            NPCNaratorHelper.helper.ShowNarratorTalkPanel(0, text, 0);
    }

    /// <summary>A beginner who has spent his gold cannot ask what to do about it: he is told, and shown the piggy bank once it holds enough.</summary>
    protected IEnumerable<GuideStep> SaveUp(int price)
    {
        if (IsAsked || !QuestChoice.IsBeginner || Refusal.UnlessGold(price) is not { } poor
            || BuildingsController.spawnedBuildings.FirstOrDefault(static building => building.Id == BuildingIds.Bank) is not { } bank)
            yield break;
        Notices.Show(poor.Text, $"{BuildingIds.Bank}", NoticeSeconds);
        yield return new() { Until = () => bank.QueueBalance >= Math.Min(price - PlayerData.PlayerGolds, bank.QueueCapacity) };
        if (PlayerData.PlayerGolds < price)
            yield return IslandTargets.Ready(bank);
    }

    /// <summary>Points at a part of the interface.</summary>
    /// <param name="name">Its name.</param>
    /// <param name="brings">Name of what the press brings: a step whose fruit shows already is passed over.</param>
    protected static GuideStep Press(string name, string? brings = null) =>
        new() { Target = new WidgetTarget(name), Until = brings is null ? null : () => UiRoot.Find(brings) is not null };

    /// <summary>Points at a button that can be used. Where a press would only tell what is missing, the guide tells it instead.</summary>
    protected static GuideStep Press(string name, Refusal? unless) => unless is null ? Press(name) : new() { Refusal = unless };

    /// <summary>Points at a button for as long as it takes more presses.</summary>
    protected static GuideStep Press(string name, Func<bool> until) => new() { Target = new WidgetTarget(name), Until = until };

    /// <summary>Points at a place on the island that another part of the game owns, by its tag. Nothing while there is none.</summary>
    protected static IEnumerable<GuideStep> Tap(string tag) => SceneManager.FindByTag(tag).Take(1).Select(IslandTargets.Place);

    /// <summary>Opens a building's window, unless it is open; one that is closing is not.</summary>
    protected static GuideStep Open(Building building) =>
        IslandTargets.Building(building, until: () => UiRoot.Find($"Building {building.Location}") is { Enabled: true });

    /// <summary>Leads through the choice of units. A deck with gaps cannot fight, so the best spare cards fill them first.</summary>
    protected static IEnumerable<GuideStep> ToBattle()
    {
        yield return Press(GuideNames.Battle, brings: GuideNames.Battle);
        while (Spare() is { } card)
            yield return Press(card.Name, until: () => Spare() != card);
        yield return Press(GuideNames.Battle);

        static Card? Spare() => UiRoot.Find(GuideNames.Battle) is Button { Grey: true }
            ? UiRoot.Find(GuideNames.OwnUnits)?.SelfAndDescendants().OfType<Card>().Where(static card => !card.IsTaken).MaxBy(static card => card.Level)
            : null;
    }

    /// <summary>Turns to a page of the open window.</summary>
    protected static GuideStep TurnTo(string page) => Press($"Tab {page}", brings: page);
}

using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Velmor.Tutorials;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Begins quests by itself, as long as the player is not busy.</summary>
public sealed partial class QuestControllerNew
{
    private const double LookSeconds = 0.5;

    /// <summary>Seconds that a beginner who does something else is left alone.</summary>
    private const double RestSeconds = 6;

    /// <summary>A lesson may move the view: it waits until the player's hands have rested so long.</summary>
    private const double CalmSeconds = 1;

    /// <summary>Quests that have shown their way, also before a fight. Later on the player asks for it by a button.</summary>
    private static readonly HashSet<int> s_led = [];
    private double _nextLook;

    /// <summary>Whether something that the player has done is still on its way to the server: nobody is led to do it again.</summary>
    public static Func<bool>? IsResultUnderWay { get; set; }

    protected override void OnFrame()
    {
        if (Time.RealNow < _nextLook)
            return;
        _nextLook = Time.RealNow + LookSeconds;
        CheckGuide();
        CheckAutoStart();
    }

    private void Rest(bool hasArrived)
    {
        _isLeading = false;
        _nextLook = Time.RealNow + (hasArrived ? LookSeconds : RestSeconds);
    }

    /// <summary>Nobody is led to what is done already, nor past a reward that has come in the meantime: its way is shown afterwards.</summary>
    private void CheckGuide()
    {
        if (!_isLeading)
            return;
        bool isOpen = PlayerQuests.IsRunning(QuestId);
        if (isOpen && !(_givesWay && GoHint.IsRewardFirst && UIController.uic is { IsSpeaking: false }))
            return;
        _isLeading = false;
        if (isOpen)
            s_led.Remove(QuestId);
        Guide.Current?.Stop();
    }

    private void CheckAutoStart()
    {
        if (!Hands.HaveRested(CalmSeconds))
            return;
        // A harvest that is still being counted may have brought a reward.
        if (IsMovingOn || IsResultUnderWay?.Invoke() == true || MiniNPCcharacter.instance is { scenarioRunning: true })
            return;
        if (Guide.Current is not { IsGuiding: false }
            || UIController.uic is not { panelIsOnScreen: false, GlobalLoadingScreen: not { Active: true } }
            || !BuildingsController.BuildingControlerLoadedVillage)
            return;
        if (GetQuestStatus(QuestIds.ThreeSquads) == QuestStatusE.collected && PlayerData.GetValueForID(TokenIds.TokenEnterName) < 1)
        {
            UIController.openChooseName = true;
            _nextLook = Time.RealNow + RestSeconds;
            BuyToken(TokenIds.TokenEnterName).LogFailure();
            return;
        }
        if (GoHint.IsRewardFirst || NextToShow is not { } next)
            return;
        Lead(next, isAsked: false, isReminder: !s_led.Add(next.Id));
    }

    /// <summary>The quest whose way shows itself as soon as the player is free.</summary>
    internal LiveQuest? NextToShow
    {
        get
        {
            bool isBeginner = QuestChoice.IsBeginner;
            return PlayerQuests.All.FirstOrDefault(quest => quest.Definition.auto_activate && IsDue(quest, isBeginner) && QuestConditions.Hold(quest));
        }
    }

    /// <summary>The quest that comes first on the home screen.</summary>
    internal static LiveQuest? NextTask => QuestChoice.ForHome(PlayerQuests.All, QuestChoice.Hall, QuestConditions.Hold).FirstOrDefault();

    /// <summary>
    /// A beginner, who has no button to ask by, is led again and again: to begin, to what is ready, and to order what is
    /// still missing. Whoever has a list to choose from is left alone with what he has heard of, also on another day.
    /// </summary>
    private bool IsDue(LiveQuest quest, bool isBeginner) =>
        isBeginner ? quest.Status == QuestStatusE.active && !IsWaiting(quest) || quest.Status == QuestStatusE.inprogres && !IsOnItsWay(quest)
        : quest.Status == QuestStatusE.active && !IsWaiting(quest) && !s_led.Contains(quest.Id) && !(QuestChoice.IsList && IsIntroduced(quest));

    internal static bool IsWaiting(LiveQuest quest) => BusyWith(quest) is not null;

    /// <summary>Somebody works on what the quest asks for, and nothing of it is ready yet.</summary>
    internal static bool IsOnItsWay(LiveQuest quest) => IsInWork(quest) && !HasFruit(quest);

    internal static bool IsInWork(LiveQuest quest) =>
        BuildingsController.spawnedBuildings.Any(building => building.Work is { } work && QuestSubjects.AsksFor(quest.Definition, work.Subject));

    private static bool HasFruit(LiveQuest quest) =>
        BuildingsController.spawnedBuildings.Any(building => building.QueueBalance > 0 && QuestSubjects.AsksFor(quest.Definition, building.currentProductID));
}

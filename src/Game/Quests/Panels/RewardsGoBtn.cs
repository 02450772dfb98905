using System.Collections;
using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Zurazar;

namespace Velmor.Quests;

/// <summary>Has the reward of a quest fly out of the place where the player collected it.</summary>
public sealed class RewardsGoBtn : Component
{
    private const double BetweenTokens = 0.6;

    private SKPoint? _start;

    static RewardsGoBtn() => GameLoop.OnReset(() => instance = null);

    public static RewardsGoBtn? instance { get => field.IfExists(); private set; }

    /// <summary>Where the tokens start. It may be gone by then: only its place is kept.</summary>
    public Widget? collectBtn
    {
        set => _start = value is null ? null : new(value.ScreenBounds.MidX, value.ScreenBounds.MidY);
    }

    /// <summary>Collects a quest, whose reward then comes from where the player pressed, or leads to what it asks for.</summary>
    internal static void GoOrCollect(LiveQuest quest, Widget pressed)
    {
        UiRoot.Sound?.Invoke("defaultclick");
        if (instance is { } rewards)
            rewards.collectBtn = pressed;
        QuestControllerNew.controller?.GoOrCollect(quest.Id);
    }

    /// <summary>Shows rewards that the player has already got.</summary>
    /// <param name="questlist">They come from a list of quests, beside which there is room on one side only.</param>
    public void MakeRewards(IReadOnlyList<GameEntity> ge, bool questlist) => Run(LetFly(ge, questlist));

    protected override void OnCreated() => instance = this;

    /// <summary>Which way a token leaves.</summary>
    internal static bool GoesRight(int id, bool fromList) => id switch
    {
        EntityIds.Experience or 1 or (>= EntityIds.Hourglass and <= 3109) => fromList,
        _ => true,
    };

    private IEnumerator LetFly(IReadOnlyList<GameEntity> rewards, bool fromList)
    {
        UiRoot.Sound?.Invoke("rewardGoBtn");
        if (_start is not { } start)
            yield break;
        Confetti.Burst(UiRoot.OfOrder(RewardsGoBtnElement.LayerOrder), start, count: 24, power: 0.6f);
        foreach (var reward in rewards)
        {
            RewardsGoBtnElement.Fly(reward, start, GoesRight(reward.ID, fromList));
            yield return Wait.RealSeconds(BetweenTokens);
        }
    }
}

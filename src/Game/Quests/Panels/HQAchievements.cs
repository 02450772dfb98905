using SkiaSharp;
using Velmor.Analytics;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Quests;

/// <summary>The town hall's shelf for achievements. Nothing stands on it before there are some.</summary>
internal sealed class HQAchievements : Overlay
{
    public HQAchievements()
    {
        var rows = new Column { Gap = 10 };
        foreach (var achievement in orders.Where(static each => IsShown(each, QuestChoice.Hall)).OrderByDescending(static each => each.IsDone))
            rows.Add(RowOf(achievement));
        if (rows.Children.Count > 0)
        {
            Add(new ScrollView { Children = { rows } });
            return;
        }
        Add(new Column
        {
            AlignY = Align.Center,
            Gap = 40,
            Children =
            {
                new Shelf { AlignX = Align.Center },
                new Label(Vars.read_lok("txtNoAchievements"), Theme.Heading) { AlignX = Align.Center, MaxWidth = 440, Wraps = true, TextAlign = Align.Center },
            },
        });
    }

    public static List<QuestConfig> orders { get; } = [];

    /// <summary>The town hall's level from which an achievement shows; -1 for any.</summary>
    public static int OrderRequeredHQLevel(IEnumerable<RequiredItem> requirements) =>
        requirements.FirstOrDefault(static need => need is { itemType: ItemTypeE.BUILDING, Id: BuildingIds.Headquarters })?.level ?? -1;

    /// <summary>One that brings nothing is none.</summary>
    internal static bool IsShown(QuestConfig achievement, int hall) =>
        achievement.itemsId_for_reward.Length > 0 && OrderRequeredHQLevel(achievement.questRequirements) <= hall;

    private static Box RowOf(QuestConfig achievement)
    {
        var rewards = new Row { Gap = 6 };
        foreach (var reward in achievement.itemsId_for_reward)
            rewards.Add(new ItemTile($"{reward.Id}", Tiles.ColorOf(reward.Id), 56) { Count = reward.amount.Grouped(), Tip = EntityNames.Of(reward.Id) });
        var row = new Row
        {
            Tiles.Of(achievement.itemsId_to_collect.LastOrDefault(static item => item.itemAction != QuestActionE.SHOW)?.Id ?? BuildingIds.Headquarters, 76),
            new Column
            {
                Grow = 1,
                Children =
                {
                    new Label(Vars.read_lok(achievement.title), Theme.Heading),
                    new Label(Vars.read_lok(achievement.text_body)) { Wraps = true },
                },
            },
            rewards,
        };
        var box = new Box { row };
        if (achievement.IsDone)
        {
            row.Add(new Button(Vars.read_lok("btnCollect"))
            {
                Name = $"Claim {achievement.id}",
                AlignY = Align.Center,
                Clicked = () =>
                {
                    // It brings its reward once.
                    if (orders.Remove(achievement))
                        TryClaim(achievement).LogFailure();
                    box.Destroy();
                },
            });
        }
        return box;
    }

    private static async Task TryClaim(QuestConfig achievement)
    {
        try
        {
            await Claim(achievement);
        }
        catch (Exception error)
        {
            AnalyticsHelper.Helper.UIClickErrorMessage(error.Message, error.StackTrace ?? "");
            throw;
        }
    }

    private static async Task Claim(QuestConfig achievement)
    {
        var things = new List<GameEntity>();
        foreach (var reward in achievement.itemsId_for_reward)
        {
            switch (reward.Id)
            {
                case EntityIds.Experience:
                    await PlayerData.AddUserExp(reward.amount);
                    break;
                case var slot when reward.itemType == ItemTypeE.SLOT:
                    await PlayerData.UnlockSlot(slot);
                    break;
                case EntityIds.Gold:
                    PlayerData.AddGold(reward.amount);
                    break;
                case EntityIds.Rubies:
                    await PlayerData.AddRubin(reward.amount);
                    break;
                default:
                    things.Add(new(reward.Id, reward.amount));
                    PlayerData.AddResources(reward.Id, reward.amount);
                    PlayerData.InsertResourcesToServer(reward.Id, reward.amount);
                    break;
            }
        }
        if (things.Count > 0)
            UIController.uic?.SetNewCards(Vars.read_lok(achievement.text_body), things, order: true);
    }

    /// <summary>Two boards on the wall, hung by somebody in a hurry.</summary>
    private sealed class Shelf : Widget
    {
        public Shelf() => (Width, Height) = (380, 150);

        protected override bool IsPainted => true;

        protected override float Bleed => 20;

        protected override void Paint(SKCanvas canvas)
        {
            foreach (var (top, tilt) in (ReadOnlySpan<(float, float)>)[(30, 1.6f), (112, -2.4f)])
            {
                canvas.Save();
                canvas.RotateDegrees(tilt, Size.Width / 2, top);
                foreach (float x in (ReadOnlySpan<float>)[40, Size.Width - 58])
                    canvas.Fill(SKRect.Create(x, top + 10, 18, 24), 5, Theme.Wood.Darker(0.7f));
                var board = SKRect.Create(0, top, Size.Width, 18);
                canvas.Shadow(board, 5, 10, 120, 12);
                canvas.Fill(board.Grow(2), 6, Theme.Ink);
                canvas.Fill(board, 4, Theme.Wood.Lighter(0.35f), Theme.Wood);
                canvas.Restore();
            }
        }
    }
}

using Velmor.Art;
using Velmor.Engine.Ui;
using Velmor.Events;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Underground;
using Velmor.Ui;

namespace Velmor.Fight;

/// <summary>The right page: whom the player would fight, with whom and what for; or what is in a chest.</summary>
internal sealed class UnderPanel : Column
{
    private const float Room = 314, TileGap = 5;

    private const int Usual = 5, Crowded = 6;

    private int _tilesInRow = Usual;

    private readonly Action<int> _startFight;

    public UnderPanel(Action<int> startFight)
    {
        _startFight = startFight;
        (Width, Gap, AlignY) = (322, 9, Align.Stretch);
        Padding = (4, 2);
    }

    private float TileSize => MathF.Floor((Room + TileGap) / _tilesInRow - TileGap);

    public void Show(UnderFight fight, UndergroundSeries series)
    {
        DestroyChildren();
        int id = fight.id, number = id - series.FirstFight + 1;
        var definition = FightsDataHelper.GetFightByID(id);
        int[] units = [.. definition?.ComingUnits.Select(static unit => unit.id).Distinct() ?? []];
        int[] spells = [.. definition?.spells.Select(static spell => spell.id) ?? []];
        var rewards = fight.Stars == 0 ? QuestControllerNew.GetRewardsByFightId(id) : [];
        bool hasMine = RewardMine.rewardedFight.Contains(id);
        bool isCrowded = RowsOf(units.Length + spells.Length) + RowsOf(rewards.Count) > (hasMine ? 2 : 3);
        _tilesInRow = isCrowded ? Crowded : Usual;
        Add(new Row
        {
            Gap = 12,
            Children =
            {
                new ItemTile(Pictures.KeyOfEnemy(OpponentLook.LeaderOf(id)), fight.IsOpen ? Theme.Orange : Theme.Slate, isCrowded ? 92 : 124)
                {
                    AlignY = Align.Center,
                },
                new Column
                {
                    Gap = 4,
                    Grow = 1,
                    AlignY = Align.Center,
                    Children =
                    {
                        new Label(string.Format(Vars.read_lok("under_battle"), number), Theme.Small with { Size = 14 }) { Wraps = true },
                        new Label(Vars.read_lok($"under_name_{id}"), Theme.Heading with { Size = 23 }) { Wraps = true, MaxLines = 2 },
                    },
                },
            },
        });
        string saying = Typography.Set($"\"{Vars.read_lok($"under_line_{id}")}\"");
        Add(new Label(saying, Theme.Body with { Size = 16 }) { Wraps = true, TextAlign = Align.Center });
        AddTiles(Vars.read_lok("fight_enemies"), units.Select(unit => new ItemTile(Pictures.KeyOfEnemy(unit), Theme.Slate, TileSize)
        {
            Tip = EntityNames.Of(unit),
            Clicked = () => Tiles.Explain(unit),
        }).Concat(spells.Select(spell => Tiles.Explained(spell, TileSize))));
        if (fight.Stars == 0)
            AddTiles(RewardTitle(id), rewards.Select(reward => Tiles.Explained(reward.ID, TileSize, reward.Amount.Grouped())));
        else if (fight.Stars < UndergroundSeries.StarsOfFight)
            Add(new Label(Vars.read_lok("under_hint"), Theme.Body with { Size = 15 }) { Wraps = true, TextAlign = Align.Center });
        if (hasMine && fight.Stars == 0)
            Add(new Label(Vars.read_lok("under_mine"), Theme.Body with { Size = 15 }) { Wraps = true, TextAlign = Align.Center });
        Add(new Spacer());
        if (!fight.IsOpen)
        {
            Add(new Label(string.Format(Vars.read_lok("under_locked"), number - 1), Theme.Body with { Size = 16, Color = Theme.Missing })
            {
                Wraps = true,
                TextAlign = Align.Center,
            });
            return;
        }
        Add(new Button(Vars.read_lok("fight_battle"), ButtonKind.Fight)
        {
            Name = GuideNames.Attack(id),
            Icon = "Swords",
            MinHeight = 60,
            FontSize = 22,
            Sound = "AttackAudio",
            Clicked = () => _startFight(id),
        });
    }

    public void Show(UndergroundChest chest, int stars)
    {
        DestroyChildren();
        _tilesInRow = Usual;
        bool isOpened = PlayerData.GetValueForID(chest.Token) > 0;
        Add(new Icon(StarRoad.Picture, 150) { AlignX = Align.Center, Grey = isOpened });
        Add(new Label(isOpened ? Vars.read_lok("under_chest_empty") : string.Format(Vars.read_lok("under_more_stars"), chest.Stars, stars),
            Theme.Heading)
        {
            Wraps = true,
            TextAlign = Align.Center,
        });
        AddTiles("", chest.Contents.Select(content => Tiles.Explained(content.Id, TileSize, content.Amount.Grouped())));
    }

    /// <summary>A door opens as soon as the one before it is won, but the quest that pays for it may begin days later.</summary>
    private static string RewardTitle(int fight) =>
        QuestConditions.Delay(Vars.MetaQuestD.GetValueOrDefault(QuestControllerNew.GetQuestIdByFigthId(fight)), "under_first_win");

    private static int RowsOf(int tiles) => (tiles + Usual - 1) / Usual;

    private void AddTiles(string title, IEnumerable<ItemTile> tiles)
    {
        ItemTile[] all = [.. tiles];
        if (all.Length == 0)
            return;
        var grid = new Grid(Math.Min(all.Length, _tilesInRow)) { Gap = TileGap, AlignX = Align.Center };
        foreach (var tile in all)
            grid.Add(tile);
        if (title.Length > 0)
            Add(new Label(title, Theme.Heading with { Size = 16 }) { TextAlign = Align.Center });
        Add(grid);
    }
}

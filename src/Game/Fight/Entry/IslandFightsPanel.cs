using Velmor.Art;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Village;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Fight;

/// <summary>The fights that stand between the player and an area, and who waits in the next one.</summary>
public sealed class IslandFightsPanel : Panel
{
    public IslandFightsPanel(UnlockIsland area) : base(Vars.read_lok($"island_info_title_{area.keyId}"))
    {
        Width = 640;
        int next = area.NextFight, won = area.FightsID.Count(fight => PlayerData.GetValueForID(fight) > 0);
        if (next != 0)
            UnlockIsland.Meet(next);

        Add(new IconButton("info", 44, ButtonKind.Lead)
        {
            Name = "Area info",
            Floats = true,
            AlignX = Align.Start,
            AlignY = Align.Start,
            Margin = (-12, -13, 0, 0),
            Clicked = () => Tiles.Explain(area.keyId),
        });
        var steps = new Row { Gap = 16, Pack = Align.Center };
        foreach (int fight in area.FightsID)
            steps.Add(Step(fight, next));
        Add(steps);
        Add(new ProgressBar((float)won / Math.Max(1, area.FightsID.Count), Theme.Green)
        {
            Name = "Progress",
            Height = 24,
            Text = $"{won}/{area.FightsID.Count}",
        });
        if (next == 0)
            return;

        var enemies = new Row { Gap = 8, Pack = Align.Center };
        var definition = FightsDataHelper.GetFightByID(next);
        foreach (var unit in definition?.ComingUnits.DistinctBy(unit => unit.id) ?? [])
            enemies.Add(new ItemTile(Pictures.KeyOfEnemy(unit.id), Bosses.Contains(unit.id) ? Theme.Red : Theme.Slate, 64) { Tip = EntityNames.Of(unit.id) });
        foreach (var spell in definition?.spells ?? [])
            enemies.Add(Tiles.Explained(spell.id, 64));
        Add(new Box(BoxLook.Inset)
        {
            Padding = 12,
            Gap = 8,
            Children = { new Label(Vars.read_lok("fight_enemies"), Theme.Heading) { TextAlign = Align.Center }, enemies },
        });
        var needs = new Column();
        Add(needs);
        var attack = new Button(Vars.read_lok("txtBattleTitleUnlcokIslandFight"), ButtonKind.Fight)
        {
            Name = "Attack",
            Icon = "Swords",
            AlignX = Align.Center,
            MinWidth = 280,
            MinHeight = 60,
            FontSize = 22,
            Sound = "AttackAudio",
            Clicked = () =>
            {
                if (UnlockIsland.DoIhaveRequrement(next) is [.., var missing])
                {
                    Refusal.Raise(new($"unlock_descr_{KindOf(missing)}", missing.ID < 9000 ? missing.ID : 0));
                    return;
                }
                Closed = null;
                Close();
                FightEntries.PredefinedFight(next);
            },
        };
        Add(attack);
        // Builders may be done while the player looks on.
        int told = 0;
        Add(new Ticker(Refresh));
        Refresh();

        void Refresh()
        {
            var missing = UnlockIsland.DoIhaveRequrement(next).LastOrDefault();
            needs.Active = attack.Grey = missing is not null;
            if (missing is null || missing.ID == told)
                return;
            told = missing.ID;
            needs.DestroyChildren();
            needs.Add(Missing(missing));
        }
    }

    /// <summary>A building is missing, or another fight.</summary>
    private static int KindOf(GameEntity missing) => missing.ID < 9000 ? 1 : 2;

    private static NeedRow Missing(GameEntity missing) => missing.ID < 9000
        ? new(new Requirement(missing.ID, missing.Amount))
        : new("Lock", Vars.read_lok("unlock_title_2"), isMet: false);

    private Overlay Step(int fight, int next)
    {
        bool isWon = PlayerData.GetValueForID(fight) > 0;
        var tile = new ItemTile(Pictures.KeyOfEnemy(OpponentLook.LeaderOf(fight)),
            isWon ? Theme.Green : fight == next ? Theme.Orange : Theme.Slate, fight == next ? 112 : 92)
        {
            Name = $"Fight {fight}",
            IsSelected = fight == next,
            Grey = !isWon && fight != next,
            AlignX = Align.Center,
            AlignY = Align.Center,
        };
        var step = new Overlay { Width = 116, Height = 118, Children = { tile } };
        if (isWon)
            step.Add(new CheckMark(true, 34) { Floats = true, AlignX = Align.End, AlignY = Align.End });
        return step;
    }
}

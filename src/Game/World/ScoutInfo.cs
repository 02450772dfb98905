using Velmor.Art;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Market;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.World;
using Velmor.Ui;
using Zurazar;

namespace Velmor.World;

/// <summary>Who lives there, what they guard and with whom; scouts and attacks are sent from here.</summary>
public sealed class ScoutInfo : Panel
{
    private const float ScoutingSeconds = 0.5f;

    private static readonly LastingFee s_fee = new("map_scout_fee", KingSoup.ToScout);

    private readonly WorldMapEnemy _enemy;
    private readonly WorldMapWays _ways;
    private readonly Column _findings = new() { Gap = 10, Grow = 1 };
    private readonly ProgressBar _scouting = new(0, Theme.Teal) { Height = 22, Active = false };
    private readonly Button _scout;
    private readonly Button _attack;
    private readonly OneAtATime _work = new();

    public ScoutInfo(WorldMapEnemy enemy, WorldMapWays ways) : base(enemy.Data.name)
    {
        (_enemy, _ways) = (enemy, ways);
        (Width, Height) = (680, 430);
        _scout = new Button(Vars.read_lok("map_scout"), ButtonKind.Lead)
        {
            Name = "Scout",
            Price = KingSoup.ToScout,
            PriceIcon = $"{KingSoup.Id}",
            MinWidth = 180,
            MinHeight = 64,
            FontSize = 20,
            Clicked = ScoutBtnClick,
        };
        _attack = new Button(Vars.read_lok("map_attack"), ButtonKind.Fight)
        {
            Name = "Attack",
            Sound = "NewAttackAudio",
            Icon = "Swords",
            Price = KingSoup.ToAttack,
            PriceIcon = $"{KingSoup.Id}",
            MinWidth = 220,
            MinHeight = 64,
            FontSize = 20,
            Clicked = AttackBtnClick,
        };
        var portrait = new ItemTile(enemy.IsShip ? $"{enemy.Avatar}" : Pictures.KeyOfEnemy(enemy.Avatar), enemy.IsShip ? Theme.Purple : Theme.Teal, 190);
        portrait.Add(new NameTag("", enemy.Data.enemyLevel + 1) { Floats = true, AlignX = Align.Start, AlignY = Align.Start, Margin = -6 });
        Add(new Row { Gap = 20, Grow = 1, Children = { new Overlay { Width = 200, Children = { portrait } }, _findings } });
        Add(_scouting);
        Add(new Row { Gap = 14, Pack = Align.Center, Children = { _scout, _attack } });
        Add(new Ticker(() => (_scout.IsAffordable, _attack.IsAffordable) = (s_fee.IsAtHand, AttackFee.IsAtHand)));
        Fill();
    }

    private static int Soup => PlayerData.GetValueForID(KingSoup.Id);

    private void Fill()
    {
        _scout.Active = !_enemy.IsScouted;
        _findings.DestroyChildren();
        if (!_enemy.IsScouted)
        {
            _findings.Add(new Row { Gap = 10, Pack = Align.Center, Margin = (0, 22, 0, 8), Children = { Unknown(), Unknown(), Unknown() } });
            _findings.Add(new Label(Vars.read_lok("map_unknown"), Theme.Body with { Size = 17 }) { Wraps = true, TextAlign = Align.Center });
            return;
        }
        _findings.Add(new Label(Vars.read_lok("map_loot"), Theme.Heading));
        var loot = new Row { Gap = 10 };
        foreach (var element in _enemy.Data.enemyLoot ?? [])
            loot.Add(Tiles.Explained(element.id, 78, element.value.Grouped()));
        _findings.Add(loot);
        _findings.Add(new Label(Vars.read_lok("map_defenders"), Theme.Heading));
        var units = new Grid(6) { Gap = 8 };
        foreach (int unit in (_enemy.Data.enemyUnits ?? []).Select(element => element.id).Distinct())
            units.Add(new ItemTile(Pictures.KeyOfEnemy(unit), Theme.Slate, 62) { Tip = EntityNames.Of(unit), Clicked = () => Tiles.Explain(unit) });
        _findings.Add(units);
    }

    private static ItemTile Unknown() => new("question", Theme.Rgb(0xB9A88C), 78);

    private void ScoutBtnClick()
    {
        if (HasSoup(KingSoup.ToScout, s_fee.IsAtHand))
            UIController.uic!.ConfirmationPanelOn(
                $"{Vars.read_lok(_enemy.IsShip ? "scoutsure_2" : "scoutsure_0")} {Vars.read_lok("txtConfirmOpponent_2")}",
                () => _work.Do(LaunchScout).LogFailure());
    }

    private void AttackBtnClick()
    {
        if (HasSoup(KingSoup.ToAttack, AttackFee.IsAtHand))
            UIController.uic!.ConfirmationPanelOn($"{Vars.read_lok("txtConfirmOpponent_1")} {Vars.read_lok("map_attack_costs")}",
                () => _work.Do(LaunchAttack).LogFailure());
    }

    /// <summary>Whoever has too little is offered some.</summary>
    private bool HasSoup(int amount, bool isAtHand)
    {
        if (_work.IsBusy || isAtHand)
            return !_work.IsBusy;
        _work.Do(() => FilmOfferPanel.Offer("kingsoup", Soup > 0 ? "map_no_soup" : "txtReminderMissing_7",
            otherwise: Refusal.NoSoup(amount))).LogFailure();
        return false;
    }

    private async Task LaunchScout()
    {
        if (await s_fee.Pay() is not true and var isPaid)
        {
            Refusal.Raise(isPaid is null ? Refusal.Server : Refusal.NoSoup(KingSoup.ToScout));
            return;
        }
        Draw();
        _enemy.IsScouted = true;
        WorldMapIslandHolder.SavePlayerPrefs();
        s_fee.Use();
        // It may have been paid long ago: only the server knows what is left.
        PlayerData.SyncEntitesWithServerData("scout").LogFailure();
        if (!this.Exists())
            return;
        AudioContorller.PlayScoutSound();
        _scout.Active = false;
        _scouting.Active = true;
        Motion.Run(_scouting, ScoutingSeconds, share => _scouting.Value = share, () =>
        {
            _scouting.Active = false;
            Fill();
        });
    }

    /// <summary>The soup is paid when the fight begins: whoever turns back keeps it.</summary>
    private async Task LaunchAttack()
    {
        if (!_enemy.IsScouted)
            Draw();
        var data = _enemy.Data;
        var launch = FightLaunch.Begin(_enemy.IsShip ? FightTypeEnum.AttackOnShip : FightTypeEnum.MonsterFight, data.fightId);
        (launch.OpponentName, launch.OpponentAvatar) = (data.name, _enemy.Avatar);
        launch.Rewards = [.. data.enemyLoot!.Select(element => new GameEntity(element.id, element.value))];
        launch.Tokens = _enemy.IsShip ? [] : [TokenIds.TokenWorldIsland, .. Enumerable.Range(TokenIds.TokenBeatMonsterPancake, data.enemyLevel + 2)];
        launch.Won = () =>
        {
            data.isDead = true;
            WorldMapIslandHolder.SavePlayerPrefs();
        };
        if (_enemy.IsShip)
            launch.EnemyUnits = [.. data.enemyUnits!.Select(element => (element.id, element.value))];
        await PlayerData.SyncEntitesWithServerData("REFRESH GARRISON PRE WM FIGHT");
        if (!this.Exists())
            return;
        Close();
        _ways.PrepareFight();
    }

    private void Draw() => EnemyLoot.Draw(_enemy.Data, Vars.MetaFightD, new FightRandom((ulong)Random.Shared.NextInt64()));
}

using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Fight;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Developer;

/// <summary>What an attack on another player has cost and brought. It shows once the attacker is home.</summary>
internal sealed class AfterAttack : Panel
{
    private const int LeastExperience = 10, MostExperience = 14;
    private const int MostShown = 8;
    private const double Pause = 0.5;

    /// <param name="lost">Troops that did not come back, one card each.</param>
    public AfterAttack(bool isWon, int experience, IReadOnlyCollection<GameEntity> lost, IReadOnlyCollection<GameEntity> loot)
        : base(Vars.read_lok(isWon ? "fight_won_title" : "fight_lost_title"))
    {
        (MinWidth, Gap) = (420, 14);
        Padding = Padding with { Bottom = 40 };
        TitleColor = isWon ? Theme.Gold : Theme.Red;
        Add(new ItemTile($"{EntityIds.Experience}", Theme.Purple, 84) { Name = "Experience", Count = $"+{experience}", AlignX = Align.Center });
        AddTiles("attack_lost", lost);
        AddTiles("attack_loot", loot);
    }

    /// <summary>Pays for the fallen, tells the server how the attack ended, and gets what it has brought.</summary>
    public static async Task Settle(int target, bool isShip, string key, bool isWon)
    {
        GameEntity[] lost = [.. (Ph_SinglePlayerMainController.MatchData?.Units ?? [])
            .Where(static unit => unit.times_died > 0 && PlayerData.GetValueForID(unit.id) > 0).Select(static unit => new GameEntity(unit.id, 1))];
        string? answer = await (isShip
            ? AttackReports.AttackShipResult(target, isWon, key, lost, [])
            : AttackReports.AttackVillageResult(target, isWon, key, lost, [], []));
        Log.Info(answer ?? "no answer");
        if (answer.IsRefusal())
            return;
        if (lost.Length > 0)
            await HttpClient.SpendItems([.. lost]);
        // Quests that ask for an attack want it to be tried, not to be won.
        int token = isShip ? TokenIds.TokenWorldShip : TokenIds.TokenWorldIsland;
        if (PlayerData.GetValueForID(token) < 1)
            await HttpClient.BuyToken(token, 1);
        int experience = isWon ? Random.Shared.Next(LeastExperience, MostExperience + 1) : 0;
        if (experience > 0)
            await HttpClient.UserAddXP(experience);

        while (UIController.uic is not { panelIsOnScreen: false } hub || !hub.Exists())
            await Time.RealDelay(Pause);
        await PlayerData.SyncEntitesWithServerData("after an attack");
        new AfterAttack(isWon, experience, lost,
            [.. GameJson.Read<BulkStorageData[]>(answer).Select(static goods => new GameEntity(goods.id, goods.amount))]).Open();
    }

    private void AddTiles(string title, IReadOnlyCollection<GameEntity> things)
    {
        if (things.Count == 0)
            return;
        var tiles = new Row { Gap = 8, Pack = Align.Center };
        foreach (var thing in things.Take(MostShown))
            tiles.Add(Tiles.Explained(thing.ID, 64, thing.Amount.Grouped()));
        Add(new Label(Vars.read_lok(title), Theme.Heading) { TextAlign = Align.Center });
        Add(tiles);
    }
}

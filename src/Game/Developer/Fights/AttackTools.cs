using Velmor.Engine.Ui;
using Velmor.Fight;
using Velmor.LaneFight;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.LaneFight;
using Velmor.Rules.Records;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Developer;

/// <summary>Attacks on the villages and ships of other players, which no screen of the game offers.</summary>
internal static class AttackTools
{
    private const string Group = "Other players";
    private const int AnyLevel = 99, MostListed = 50;

    public static void Offer()
    {
        DeveloperScreen.Add(Group, "Attack a village", static () => Open(isShip: false).LogFailure());
        DeveloperScreen.Add(Group, "Attack a ship", static () => Open(isShip: true).LogFailure());
        DeveloperScreen.Add(Group, "Attack a village in lanes", static () => Open(isShip: false, isInLanes: true).LogFailure());
        DeveloperScreen.Add(Group, "Attack a ship in lanes", static () => Open(isShip: true, isInLanes: true).LogFailure());
    }

    /// <summary>Lists everybody who can be attacked.</summary>
    internal static async Task Open(bool isShip, bool isInLanes = false)
    {
        int since = GameTime.GetEpochSeconds() - 300;
        string? answer = await (isShip ? HttpClient.ShipMap(0, AnyLevel, since, MostListed, 0) : HttpClient.VillageMap(0, AnyLevel, MostListed, 0, since));
        if (answer.IsRefusal() || UIController.uic is not { } hub)
            return;
        // Both lists tell the same of their entries.
        var targets = GameJson.Read<VillageMapSingle[]>(answer);
        if (targets.Length == 0)
            Notices.Show("Nobody else plays on this server");
        else
            hub.Show(() => new TargetPanel(targets, isShip, isInLanes));
    }

    internal static async Task Attack(VillageMapSingle target, bool isShip, bool isInLanes = false)
    {
        string? scouted = await (isShip ? HttpClient.ScoutShip(target.id) : HttpClient.ScoutVillage(target.id));
        string? begun = await (isShip ? HttpClient.AttackShipStart(target.id) : HttpClient.AttackVillageStart(target.id));
        if (scouted.IsRefusal() || begun.IsRefusal())
        {
            Notices.Show("The server does not allow it: somebody may have been there a moment ago");
            return;
        }
        string key = GameJson.Read<ControllJSON>(begun).key;
        var guards = GameJson.Read<ScoutResult>(scouted).deck[ScoutResult.Defence];
        var launch = isShip ? FightLaunch.Begin(FightTypeEnum.AttackOnShip, FightIds.Ship) : FightLaunch.Begin(FightTypeEnum.AttackOnVillage, FightIds.Village);
        (launch.OpponentName, launch.OpponentAvatar) = (target.name, AvatarIds.First);
        launch.EnemyUnits = [.. (guards.units ?? []).Values.OfType<DeckDataUnits>().Select(static unit => (unit.id, unit.level))];
        launch.EnemySpell = guards.spell > 0 ? guards.spell : -1;
        launch.Decided = isWon => AfterAttack.Settle(target.id, isShip, key, isWon).LogFailure();
        if (isInLanes)
            LobbyScene.Open(isShip ? LaneFightKinds.Ship : LaneFightKinds.Village);
        else
            GarrisonPanel.Prepare();
    }

    private sealed class TargetPanel : Panel
    {
        public TargetPanel(VillageMapSingle[] targets, bool isShip, bool isInLanes) : base(isShip ? "Attack a ship" : "Attack a village")
        {
            (Width, Height) = (460, 480);
            var list = new Column();
            foreach (var target in targets)
            {
                list.Add(new Button($"{target.name}, level {target.user_level}", ButtonKind.Fight)
                {
                    Name = $"Target {target.id}",
                    Clicked = () =>
                    {
                        Close();
                        Attack(target, isShip, isInLanes).LogFailure();
                    },
                });
            }
            Add(new ScrollView { Children = { list } });
        }
    }
}

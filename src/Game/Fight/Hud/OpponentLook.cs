using Velmor.Art;
using Velmor.Model;
using Velmor.Rules.Fight;
using Velmor.Startup;
using Zurazar;

namespace Velmor.Fight;

/// <summary>Whom the player fights: a name and the key of a picture.</summary>
public readonly record struct OpponentLook(string Name, string Face)
{
    public static OpponentLook Of(FightSetup setup) =>
        Of(setup.Type, setup.FightId, [.. setup.RightDeck?.Kinds ?? setup.Opponent?.ComingKinds ?? []]);

    /// <param name="kinds">The opponent's units.</param>
    public static OpponentLook Of(FightTypeEnum type, int fight, IReadOnlyCollection<int> kinds) => type switch
    {
        FightTypeEnum.Arena when FightIds.IsGeneral(fight) =>
            new(Vars.read_lok($"charName_{(int)Character.GeneralGreen}"), Pictures.KeyOf(Character.GeneralGreen)),
        FightTypeEnum.AttackOnShip or FightTypeEnum.MonsterFight or FightTypeEnum.AttackOnVillage
            or FightTypeEnum.FriendlyFight when FightLaunch.Current is { OpponentName.Length: > 0 } launch =>
            new(launch.OpponentName, $"{launch.OpponentAvatar}"),
        FightTypeEnum.PirateAttack => new(Vars.read_lok("pirates_captain"), nameof(Symbol.CocoPirate)),
        FightTypeEnum.UnlockIsland or FightTypeEnum.TutorialOne when BossOf(fight, kinds) is { } boss => new(EntityNames.Of(boss), Pictures.KeyOfEnemy(boss)),
        FightTypeEnum.UnlockIsland => new(Vars.read_lok("fight_foe_area"), Strongest(kinds)),
        FightTypeEnum.UndergroundOne or FightTypeEnum.UndergroundTwo => new(Vars.read_lok($"under_name_{fight}"), Pictures.KeyOfEnemy(LeaderOf(fight))),
        FightTypeEnum.MonsterLava => new(Vars.read_lok("fight_foe_lava"), Strongest(kinds)),
        FightTypeEnum.CustomFight => new(Vars.read_lok("fight_foe_practice"), Strongest(kinds)),
        _ => new(RandomNicknameGenerator.GenerateRandomName(), Strongest(kinds)),
    };

    /// <summary>The unit that leads an authored fight: by its definition, as a boss, or by its strength.</summary>
    public static int LeaderOf(int fight) => Vars.MetaFightD.GetValueOrDefault(fight) switch
    {
        null => (int)CardTypeE.MeatballDevilVehicle,
        { leader: > 0 and var leader } => leader,
        var definition => LeaderAmong(fight, [.. definition.ComingUnits.Select(static unit => unit.id)]),
    };

    /// <summary>The opponent's dearest unit stands for those who have no face of their own.</summary>
    private static string Strongest(IEnumerable<int> kinds) => Pictures.KeyOfEnemy(StrongestOf(kinds));

    private static int StrongestOf(IEnumerable<int> kinds) =>
        kinds.OrderByDescending(static kind => UnitHelper.GetUnitById(kind)?.energy ?? 0).FirstOrDefault((int)CardTypeE.MeatballDevilVehicle);

    private static int LeaderAmong(int fight, int[] kinds) => BossOf(fight, kinds) ?? StrongestOf(kinds);

    /// <summary>The last fight for the coast is the Devil's too, though he only watches.</summary>
    private static int? BossOf(int fight, IEnumerable<int> kinds) => fight == FightIds.LastOfCoast ? (int)CardTypeE.MeatballDevilVehicle : Bosses.Among(kinds);
}

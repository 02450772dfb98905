using Velmor.Art;
using Velmor.Model;
using Velmor.Rules.Fight;
using Velmor.Startup;
using Velmor.Ui;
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
        FightTypeEnum.Arena when FightIds.IsGeneral(fight) => new(Speaker.Of(Character.GeneralGreen).Name, Pictures.KeyOf(Character.GeneralGreen)),
        // Somebody whom the player has chosen keeps his name.
        FightTypeEnum.AttackOnShip or FightTypeEnum.MonsterFight or FightTypeEnum.AttackOnVillage
            or FightTypeEnum.FriendlyFight when FightLaunch.Current is { OpponentName.Length: > 0 } launch =>
            new(launch.OpponentName, $"{launch.OpponentAvatar}"),
        FightTypeEnum.PirateAttack => new(Vars.read_lok("opponent_pirate"), nameof(Symbol.CocoPirate)),
        FightTypeEnum.UnlockIsland => new(Vars.read_lok("opponent_base"), Pictures.KeyOfEnemy(LeaderAmong(fight, kinds))),
        FightTypeEnum.TutorialOne => new(RandomNicknameGenerator.GenerateRandomName(), Pictures.KeyOfEnemy(LeaderAmong(fight, kinds))),
        FightTypeEnum.UndergroundOne => new(Numbered("opponent_cellar", fight - FightIds.UndergroundOne.First), Pictures.KeyOfEnemy(LeaderOf(fight))),
        FightTypeEnum.UndergroundTwo => new(Numbered("opponent_cave", fight - FightIds.UndergroundTwo.First), Pictures.KeyOfEnemy(LeaderOf(fight))),
        FightTypeEnum.MonsterLava => new(Vars.read_lok("opponent_lava"), Strongest(kinds)),
        FightTypeEnum.CustomFight => new(Vars.read_lok("opponent_custom"), Strongest(kinds)),
        _ => new(RandomNicknameGenerator.GenerateRandomName(), Strongest(kinds)),
    };

    /// <summary>The unit that leads an authored fight: by its definition, as a boss, or by its strength.</summary>
    public static int LeaderOf(int fight) => Vars.MetaFightD.GetValueOrDefault(fight) switch
    {
        null => (int)CardTypeE.MeatballDevilVehicle,
        { leader: > 0 and var leader } => leader,
        var definition => LeaderAmong(fight, [.. definition.ComingUnits.Select(static unit => unit.id)]),
    };

    private static string Numbered(string key, int index) => string.Format(Vars.read_lok(key), index + 1);

    /// <summary>The opponent's dearest unit stands for those who have no face of their own.</summary>
    private static string Strongest(IEnumerable<int> kinds) => Pictures.KeyOfEnemy(StrongestOf(kinds));

    private static int StrongestOf(IEnumerable<int> kinds) =>
        kinds.OrderByDescending(static kind => UnitHelper.GetUnitById(kind)?.energy ?? 0).FirstOrDefault((int)CardTypeE.MeatballDevilVehicle);

    private static int LeaderAmong(int fight, IReadOnlyCollection<int> kinds) => BossOf(fight, kinds) ?? StrongestOf(kinds);

    /// <summary>The Devil leads the first fight and the last one for the coast, though he only watches.</summary>
    private static int? BossOf(int fight, IEnumerable<int> kinds) =>
        fight is FightIds.FirstGuidedFight or FightIds.LastOfCoast ? (int)CardTypeE.MeatballDevilVehicle : Bosses.Among(kinds);
}

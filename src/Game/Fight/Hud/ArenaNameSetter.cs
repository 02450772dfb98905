using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Fight;

namespace Velmor.Fight;

/// <summary>The name of the place that a fight is held in.</summary>
public sealed class ArenaNameSetter(FightTypeEnum type) : Label(Vars.read_lok(KeyOf(type)), Theme.Large with { Size = 30, Color = Theme.Rgb(0xFFE08A) })
{
    public static string KeyOf(FightTypeEnum type) => "txtBattleArena_" + type switch
    {
        FightTypeEnum.Arena or FightTypeEnum.FriendlyFight => "pvpbattlefield",
        FightTypeEnum.AttackOnVillage => "tripleisland",
        FightTypeEnum.AttackOnShip or FightTypeEnum.PirateAttack => "shipbattle",
        FightTypeEnum.UnlockIsland or FightTypeEnum.MonsterFight or FightTypeEnum.TutorialOne => "onebridge",
        FightTypeEnum.UndergroundOne => "shiwu",
        FightTypeEnum.UndergroundTwo or FightTypeEnum.MonsterLava => "sweatbrad",
        FightTypeEnum.CustomFight => "customfight",
        _ => "arena",
    };
}

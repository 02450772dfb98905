using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Rules.Village;
using Zurazar;

namespace Velmor.Island;

/// <summary>What goes on in the building as time passes.</summary>
public sealed partial class Building
{
    /// <summary>Pieces that one order may have; for a building that works by itself, how many it can keep.</summary>
    public int QueueCapacity
    {
        get
        {
            int capacity = Definition.queue_capacity.ElementAtOrDefault(FinishedLevels - 1);
            return Definition.IsPassive() ? (int)(capacity * Learned(Definition.skill_mod.storage_capacity)) : capacity;
        }
    }

    /// <summary>Finished pieces that wait to be collected.</summary>
    public int QueueBalance => state switch
    {
        State.PassiveProducing => BuildingRules.ReadyPieces(
            GameTime.GetEpochSeconds() - TimeStamps[0], SecondsAPiece, Learned(Definition.skill_mod.queue_capacity), QueueCapacity),
        State.ActiveProducing => TimeStamps.Count(end => end <= GameTime.GetEpochSeconds()),
        _ => 0,
    };

    /// <summary>What runs and will end: of ordered pieces, the one in work. Nothing for a building that works by itself.</summary>
    public RunningWork? Work => state switch
    {
        State.Building or State.Upgrading => new(
            this, state == State.Building ? WorkKind.Construction : WorkKind.Upgrade, Id, finishedUpgradeTime,
            Definition.level_time.ElementAtOrDefault(CurrentLvl), Definition.level_price_r.ElementAtOrDefault(CurrentLvl)),
        State.Researching when TechDataHelper.GetTechByID(CurrentTech) is { } tech => new(
            this, WorkKind.Research, tech.id, TimeStamps.FirstOrDefault(), ResearchTime(tech),
            tech.level_price_r.ElementAtOrDefault(BuildingRules.ResearchLevel)),
        State.ActiveProducing when TimeStamps.FirstOrDefault(end => end > GameTime.GetEpochSeconds()) is > 0 and var end => new(
            this, WorkKind.Production, currentProductID, end, SecondsAPiece * Learned(Definition.skill_mod.build_time),
            ItemHelper.GetItemById(currentProductID)?.price_r ?? 0),
        _ => null,
    };

    /// <summary>Seconds that a lab takes for a tech.</summary>
    public int ResearchTime(Tech_Config tech) =>
        (int)MathF.Ceiling(Learned(Definition.skill_mod.build_time) * tech.level_time.ElementAtOrDefault(BuildingRules.ResearchLevel));

    /// <summary>Seconds that an order of so many pieces takes.</summary>
    public int ProductionTime(int product, int quantity) =>
        (int)(Learned(Definition.skill_mod.build_time) * (ItemHelper.GetItemById(product)?.build_time ?? 0) * quantity);

    private int SecondsAPiece => ItemHelper.GetItemById(currentProductID)?.build_time ?? 0;

    internal static float Learned(SkillMod[] modifiers) =>
        BuildingRules.Modifier(modifiers, skill => PlayerData.UserSkills.TryGetValue(skill, out var learned) ? learned.level : 0);
}

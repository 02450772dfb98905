using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Rules.Village;

namespace Velmor.Island;

/// <summary>
/// A building on its slot. It mirrors the server's last record; what changes with time alone (ready goods, countdowns)
/// is worked out from that record whenever it is asked for, so it is right after any pause.
/// </summary>
public sealed partial class Building(Building_Config definition, BuildingSlot slot) : Component
{
    public enum State { Idle, ActiveProducing, PassiveProducing, Upgrading, Building, Researching }

    /// <summary>The server's record was applied.</summary>
    public event Action? Changed;

    public Building_Config Definition { get; } = definition;
    public BuildingSlot Slot { get; } = slot;

    public int Id => Definition.id;
    public int Location => Slot.locationID;
    public BuildingTypeE TypeId => (BuildingTypeE)Definition.type;

    /// <summary>In the player's language.</summary>
    public string BuildingName => EntityNames.Of(Id);
    public bool CanDestory => !Definition.forbidden_actions.Delete;

    /// <summary>The recipes on offer; a lab has none.</summary>
    public IEnumerable<int> Recepies => TypeId == BuildingTypeE.ResearchBuilding ? [] : Definition.Offers();

    /// <summary>The techs that a lab researches.</summary>
    public IEnumerable<int> Techs => TypeId == BuildingTypeE.ResearchBuilding ? Definition.Offers() : [];

    public State state { get; private set; }

    /// <summary>From 0; screens show one more. Construction and upgrades show the level that they lead to.</summary>
    public int CurrentLvl { get; private set; }
    public bool IsAtTop => CurrentLvl >= Definition.max_level - 1;

    /// <summary>How many levels stand finished: 0 during the construction, and during an upgrade still the old number.</summary>
    public int FinishedLevels => state is State.Building or State.Upgrading ? CurrentLvl : CurrentLvl + 1;

    /// <summary>When the ordered pieces, or the research, end; for one that works by itself, since when it has.</summary>
    public IReadOnlyList<int> TimeStamps { get; private set; } = [];

    /// <summary>When the construction or upgrade ends; 0 for none.</summary>
    public int finishedUpgradeTime { get; private set; }

    /// <summary>What is made, or was made last; 0 for nothing yet.</summary>
    public int currentProductID { get; private set; }

    /// <summary>The tech in work; 0 for none.</summary>
    public int CurrentTech { get; private set; }

    /// <summary>Takes over the server's record of this building.</summary>
    public void SetBuildingValues(BulkBuilding record)
    {
        CurrentLvl = record.level;
        state = StateOf(record);
        finishedUpgradeTime = state is State.Building or State.Upgrading ? record.time : 0;
        CurrentTech = state == State.Researching ? record.work_items.FirstOrDefault()?.tech?.id ?? 0 : 0;
        TimeStamps = state == State.PassiveProducing ? [record.time] : [.. record.work_items.Select(work => work.timestamp)];
        if (Definition.IsPassive())
            currentProductID = RecepiesDataHelper.GetIDProductByRecipeID(Recepies.FirstOrDefault());
        else if (record.work_items.FirstOrDefault()?.item is { id: > 0 } item)
            currentProductID = item.id;
        Changed?.Invoke();
    }

    private State StateOf(BulkBuilding record) => record.status switch
    {
        "idle" => State.Idle,
        "producing" => State.ActiveProducing,
        "working" => State.PassiveProducing,
        "researching" => State.Researching,
        "upgrading" => record.level == 0 ? State.Building : State.Upgrading,
        _ => state,
    };
}

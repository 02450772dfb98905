using System.Collections;
using System.Text;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Island.Scenery;
using Velmor.Model;
using Velmor.Reports;
using Velmor.Rules.Records;
using Zurazar;

namespace Velmor.Island;

/// <summary>Keeps the island's buildings on their slots, as the server's record has them.</summary>
public sealed partial class BuildingsController : Component
{
    private static readonly List<Building> s_buildings = [];
    private readonly Dictionary<int, Building> _onSlots = [];

    static BuildingsController() => GameLoop.OnReset(() =>
    {
        bcc = null;
        s_buildings.Clear();
        s_readings.Clear();
        BuildingControlerLoadedVillage = false;
    });

    public static BuildingsController? bcc { get => field.IfExists(); private set; }

    /// <summary>In the order in which they were placed.</summary>
    public static IReadOnlyList<Building> spawnedBuildings => s_buildings;

    /// <summary>All buildings of the last record stand; much of the island waits for it.</summary>
    public static bool BuildingControlerLoadedVillage { get; private set; }

    public static bool thereIsBuilding => s_buildings.Exists(building => building.state == Building.State.Building);
    public static bool thereIsUpgrading => s_buildings.Exists(building => building.state == Building.State.Upgrading);
    public static bool thereIsResearching => s_buildings.Exists(building => building.state == Building.State.Researching);

    /// <summary>By location; all slots of the island, the locked ones too.</summary>
    public IReadOnlyList<BuildingSlot> slots { get; private set; } = [];

    /// <summary>By location.</summary>
    public IReadOnlyDictionary<int, Building> buildingsOnSlots => _onSlots;

    protected override void OnCreated()
    {
        bcc = this;
        PlayerData.Applied += TellHoldings;
        s_buildings.Clear();
        BuildingControlerLoadedVillage = false;
        slots = [.. Vars.MetaSlotsD.Keys.Order().Select(CreateSlot)];
        Node.Add(new WorkNotices(this));
    }

    protected override void OnStarted() => Run(LoadVillage());

    protected override void OnDestroyed() => PlayerData.Applied -= TellHoldings;

    private BuildingSlot CreateSlot(int location)
    {
        var slot = new BuildingSlot(location);
        Node.AddChild(new Node($"Slot_{location}")
        {
            Position = SlotPlaces.Of(location),
            Heading = IslandMap.TownTurn,
            Components = { slot, new SlotModel(slot) },
        });
        return slot;
    }

    private IEnumerator LoadVillage()
    {
        while (PlayerData.IsSyncing)
            yield return null;
        string failures = TakeRecords();
        if (failures.Length > 0)
            ReportSupport.SendBugMesage(failures);
        BuildingControlerLoadedVillage = true;
        HoldingsChanged?.Invoke();
    }

    /// <summary>Brings the island in line with the last record of the village. A broken record costs that building alone.</summary>
    /// <returns>A line for each building that could not be placed.</returns>
    private string TakeRecords()
    {
        _learned.Clear();
        var records = LoadBulkUserDataNew.bulkData?.Village.buildings.Values.ToDictionary(record => record.location) ?? [];
        var gone = s_buildings.Where(building => records.GetValueOrDefault(building.Location)?.id != building.Id).ToArray();
        foreach (var building in gone)
            Remove(building);
        var failures = new StringBuilder();
        foreach (var record in records.Values)
        {
            try
            {
                Place(record);
            }
            catch (Exception error)
            {
                Log.Error(error, $"placing building {record.id}");
                failures.Append(error.Message).Append('\n');
            }
        }
        if (LoadBulkUserDataNew.bulkData is { } shown)
        {
            // Each record only raises what is held: what was torn down elsewhere would go on opening what needs it, as if it stood.
            foreach (int kind in Vars.MetaBuildingD.Keys.Except(records.Values.Select(static record => record.id))
                .Concat(gone.Select(static building => building.Id)))
                GameEntityStorage.Instance.DeleteEntity(kind);
            // Another one of its kind may be left, and not as high.
            foreach (var left in s_buildings)
                PlayerData.AddBuilding(left.Id, left.FinishedLevels);
            HttpClient.HaveShown(shown);
        }
        NoticeFinishedWork();
        return failures.ToString();
    }

    /// <summary>Hands a record to the building on its slot, which is built first if need be.</summary>
    private void Place(BulkBuilding record)
    {
        if (_onSlots.TryGetValue(record.location, out var standing))
        {
            standing.SetBuildingValues(record);
            return;
        }
        var slot = slots.FirstOrDefault(slot => slot.locationID == record.location);
        if (slot is null || BuildingDataHelper.GetBuildingDataByID(record.id) is not { } definition)
        {
            throw new InvalidDataException($"Building {record.id} cannot stand on {record.location}");
        }
        var building = new Building(definition, slot);
        building.SetBuildingValues(record);
        s_buildings.Add(building);
        _onSlots[record.location] = building;
        slot.Building = building;
        slot.Node.AddChild(new Node($"Building_{record.id}") { Components = { building } });
    }

    private void Remove(Building building)
    {
        s_buildings.Remove(building);
        _onSlots.Remove(building.Location);
        building.Slot.Building = null;
        _progress.Remove(building);
        building.Node.Destroy();
    }
}

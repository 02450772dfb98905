using Velmor.Engine.Scenes;
using Velmor.Rules.Entities;
using Zurazar;

namespace Velmor.Island;

/// <summary>The manager of the island's buildings.</summary>
public partial class BuildingsController : Component
{
    public const int MainStorageSlot = 5003;
    public const int GarrisonSlot = 5004;

    public static BuildingsController? bcc { get; private set; }

    /// <summary>Gold, rubies, level or experience may have changed: whoever shows them reads them anew.</summary>
    public event Action? HoldingsChanged;

    /// <summary>The used space of the main storage.</summary>
    public int StorageBalanceMainStorage { get; set; }

    /// <summary>The used space of the garrison.</summary>
    public int StorageBalanceGarrison { get; set; }

    protected override void OnCreated() => bcc = this;

    /// <summary>The space that the held goods take: resources and products in the main storage, else units and spells.</summary>
    public int UpdateStoragesBalance(int slot)
    {
        var storage = GameEntityStorage.Instance;
        return slot == MainStorageSlot
            ? storage.SumOf(ItemTypeE.RESOURCE, ItemTypeE.PRODUCT)
            : storage.SumOf(ItemTypeE.UNIT, ItemTypeE.SPELL);
    }

    public void SetRubies() => HoldingsChanged?.Invoke();

    public void SetGoldText() => HoldingsChanged?.Invoke();

    public void SetLevelAndXP() => HoldingsChanged?.Invoke();
}

using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Zurazar;

namespace Velmor.Island;

/// <summary>What goes on in the building as time passes.</summary>
public sealed partial class Building
{
    /// <summary>Its figures with the player's talents.</summary>
    public SkilledBuilding Skilled => Skill(Definition);

    /// <summary>Pieces that one order may have; for a building that works by itself, how many it can keep.</summary>
    public int QueueCapacity => Skilled.QueueCapacity(FinishedLevels - 1);

    /// <summary>Finished pieces that wait to be collected.</summary>
    public int QueueBalance => state switch
    {
        State.PassiveProducing => BuildingRules.ReadyPieces(
            GameTime.GetEpochSeconds() - TimeStamps[0], SecondsAPiece, Skilled.Speed, QueueCapacity),
        State.ActiveProducing => TimeStamps.Count(end => end <= GameTime.GetEpochSeconds()),
        _ => 0,
    };

    /// <summary>The player has to collect before anything else can begin. What finds no room while the rest is in work waits with it.</summary>
    public bool IsToBeEmptied => state == State.ActiveProducing && QueueBalance > 0 && (Work is null || QueueBalance <= Store.FreeRoom(this));

    /// <summary>For a building that works by itself.</summary>
    public int SecondsToNextPiece
    {
        get
        {
            double aPiece = Math.Max(1, SecondsAPiece) / (double)Skilled.Speed;
            return (int)Math.Ceiling(aPiece - (GameTime.GetEpochSeconds() - TimeStamps[0]) % aPiece);
        }
    }

    /// <summary>How many pieces are ready of all that there will be: "3/5".</summary>
    public string QueueText => $"{QueueBalance.Grouped()}/{(Definition.IsPassive() ? QueueCapacity : TimeStamps.Count).Grouped()}";

    /// <summary>What runs and will end: of ordered goods, the piece in work. Nothing for a building that works by itself.</summary>
    public RunningWork? Work => state switch
    {
        State.Building or State.Upgrading => new(
            this, state == State.Building ? WorkKind.Construction : WorkKind.Upgrade, Id, finishedUpgradeTime,
            TimedWork.OfLevel(Definition, CurrentLvl)),
        State.Researching when TechDataHelper.GetTechByID(CurrentTech) is { } tech => new(
            this, WorkKind.Research, tech.id, TimeStamps.FirstOrDefault(), TimedWork.OfResearch(Skilled, tech)),
        State.ActiveProducing when TimeStamps.FirstOrDefault(end => end > GameTime.GetEpochSeconds()) is > 0 and var end => OrderInWork(end),
        _ => null,
    };

    /// <summary>Seconds that an order of so many pieces takes.</summary>
    public int ProductionTime(int product, int quantity) =>
        (int)Skilled.OrderSeconds(ItemHelper.GetItemById(product)?.build_time ?? 0, quantity);

    /// <summary>Goods are fetched piece by piece; a troop gathers before it reports, so its time is that of the last recruit.</summary>
    private RunningWork OrderInWork(int pieceEnd)
    {
        var piece = TimedWork.OfPiece(Skilled, ItemHelper.GetItemById(currentProductID) ?? new());
        int orderEnd = TimeStamps.Max();
        return EntityKinds.Of(currentProductID) == ItemTypeE.UNIT
            ? new(this, WorkKind.Production, currentProductID, orderEnd, piece) { Pieces = TimeStamps.Count, PieceEnd = pieceEnd, OrderEnd = orderEnd }
            : new(this, WorkKind.Production, currentProductID, pieceEnd, piece) { OrderEnd = orderEnd };
    }

    private int SecondsAPiece => ItemHelper.GetItemById(currentProductID)?.build_time ?? 0;

    /// <summary>A kind of building with what the player has learned.</summary>
    internal static SkilledBuilding Skill(Building_Config definition) => new(definition, PlayerData.LevelOfSkill);
}

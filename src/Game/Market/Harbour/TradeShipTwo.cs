using Velmor.Art;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules.Definitions;
using Velmor.Rules.Records;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Market;

/// <summary>A merchant who comes with requests: Samuel for food, Karlos for troops.</summary>
internal sealed class TradeShipTwo(TraderType type) : Merchant(type == TraderType.food ? Character.Samuel : Character.Karlos)
{
    private const int AboutToSail = 10;

    public override bool IsKnown => Record is not null;

    public override bool IsHere => Record is { docked: true };

    public override int Time => Record?.time ?? 0;

    public override string TimeLeft => SecondsLeft < AboutToSail ? Vars.read_lok("harbour_now") : base.TimeLeft;

    public IReadOnlyList<NpcTraderT> Requests => Record?.requests ?? [];

    private BulkTradeShip? Record => LoadBulkUserDataNew.bulkData?.trade_ships.FirstOrDefault(ship => ship.type == type);

    public override Task Ask() => PlayerData.SyncEntitesWithServerData("merchant");

    /// <summary>From now on the server counts these requests as known: the next visit brings others.</summary>
    public override Panel CreatePanel(UIController hub)
    {
        HttpClient.OpenTradeRequests((int)type).LogFailure();
        return new NpcTraderPanel(this, hub);
    }

    /// <summary>Hands over what a request asks for; the server pays for it in the same step, and once.</summary>
    public async Task<bool> TryToFinish(NpcTraderT request)
    {
        bool isDone = !(await HttpClient.FulfilTradeRequest((int)type, request.id)).IsRefusal();
        if (isDone)
            UnifiedAnalyticsHelper.TrySendEvent("NpcTradeTask");
        await Ask();
        return isDone || Refusal.Raise(Refusal.Server);
    }
}

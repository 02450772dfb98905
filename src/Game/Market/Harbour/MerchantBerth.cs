using Velmor.Art;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Market;

/// <summary>Where a merchant moors: shows his ship while he is here, tells of his coming, and opens his window.</summary>
internal sealed class MerchantBerth(UIController hub, Merchant merchant, Berth berth, Widget layer) : Component
{
    /// <summary>Seconds until the server is asked again where he is.</summary>
    private const double Patience = 5;

    /// <summary>Visits of which the player has heard, by their ends: whoever comes home from a fight need not hear it again.</summary>
    private static readonly HashSet<int> s_told = [];

    private readonly string _face = Pictures.KeyOf(merchant.Character);
    private readonly Badge _news = new();
    private BerthSign? _sign;
    private Face? _find;
    private bool? _wasHere;
    private double _asksAgain;

    static MerchantBerth() => GameLoop.OnReset(s_told.Clear);

    /// <summary>The player has touched ship, buoy or sign.</summary>
    public void Press()
    {
        _news.Count = 0;
        // The sign stands for the ship, to which the guide leads.
        Guide.Current?.Pressed(berth.Ship);
        if (merchant.IsHere)
        {
            AudioContorller.PlayClickShipSound2();
            UnifiedAnalyticsHelper.TrySendEvent($"Click On The {merchant.Character} Trader");
            hub.Show(() => merchant.CreatePanel(hub));
        }
        else if (merchant.IsKnown)
            hub.InfofinishOn(merchant.Name, string.Format(Vars.read_lok("harbour_away"), merchant.Name, merchant.Clock));
    }

    protected override void OnStarted()
    {
        _sign = berth.Node.Add(new BerthSign(berth, layer, Press));
        _find = hub.Screen.SideButtons.Offer(_face, merchant.Name, Visit, () => merchant is { IsKnown: true, Time: not 0 });
        _find.Add(_news);
        InvokeLater("Look", Look, 0.3, repeatEvery: 0.5);
        if (BuildingsController.bcc.Exists())
            BuildingsController.bcc.ClockSetBack += () => merchant.Ask().LogFailure();
    }

    private void Visit()
    {
        _news.Count = 0;
        berth.Visit();
    }

    private void Look()
    {
        if (!merchant.IsKnown)
        {
            _wasHere = false;
            return;
        }
        if (merchant.SecondsLeft == 0 && Time.RealNow > _asksAgain && !PlayerData.IsSyncing)
        {
            _asksAgain = Time.RealNow + Patience;
            merchant.Ask().LogFailure();
        }
        if (merchant.Time == 0)
            return;
        bool isHere = merchant.IsHere;
        // Whoever has just found the way here comes in before the player's eyes.
        if (_wasHere == false)
            berth.Show(false);
        berth.Show(isHere);
        _find!.Grey = !isHere;
        string left = merchant.TimeLeft;
        if (isHere)
            _sign!.Call(_face, left);
        else
            _sign!.Wait(_face, left);
        bool isNews = _wasHere == false || _wasHere is null && merchant.SecondsLeft >= merchant.LongVisit;
        if (isHere && isNews && s_told.Add(merchant.Time))
        {
            _news.Count = 1;
            hub.InfofinishOn(Vars.read_lok("txtTraderArrived"), $"{merchant.Name} {Vars.read_lok("txtTraderRemind")}",
                leads: Visit, isStillNews: () => merchant.IsHere);
        }
        else if (!isHere)
        {
            _news.Count = 0;
        }
        _wasHere = isHere;
    }
}

using System.Numerics;
using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Market;

/// <summary>Opens the market to whoever comes by ship, and calls the player when somebody has bought from his stall.</summary>
public sealed class IslandMarket : Component
{
    /// <summary>Merchants call every few minutes.</summary>
    private const double SecondsBetweenLooks = 60;

    /// <summary>Over the crates on the quay.</summary>
    private static readonly Vector3 s_crates = new(5, 1.4f, 12.2f);

    private readonly UIController _hub;
    private readonly MapBubble _sign = new($"{PlayerData.goldID}", 58) { Name = "Market notification", Active = false };

    /// <summary>What the sign says.</summary>
    private int _gold;

    private IslandMarket(UIController hub, Widget layer)
    {
        _hub = hub;
        _sign.Clicked = OpenSoldItemsPanel;
        layer.Add(_sign);
    }

    /// <summary>After the camera.</summary>
    public override int Order => 20;

    /// <summary>Adds it to a scene with a home screen.</summary>
    public static void AddTo(Scene scene, UIController hub, CameraClickOnObject island)
    {
        var signs = new Overlay();
        scene.Add(new UiRoot(IslandSigns.LayerOrder - 1) { Name = "Market signs", Children = { signs } });
        scene.Add(new Node("Market") { Components = { new IslandMarket(hub, signs) } });
    }

    protected override void OnCreated() => _hub.OpenMarket = () => _hub.Show<MarketPanel>();

    protected override void OnStarted() => InvokeLater("Look", Look, 3, repeatEvery: SecondsBetweenLooks);

    protected override void OnLateFrame()
    {
        ShowSign();
        if (!_sign.Active || Camera.Main is not { } camera)
            return;
        var pixel = camera.WorldToScreen(s_crates);
        _sign.Pin = UiRoot.ToUnits(pixel.X, pixel.Y);
    }

    private static void Look()
    {
        if (ShipHandler.Own is not null)
            MarketNew.ReadStall().LogFailure();
    }

    /// <summary>As long as there is gold: whoever has only looked at it still has to fetch it.</summary>
    private void ShowSign()
    {
        int gold = MarketNew.Stall?.gold ?? 0;
        if (gold == _gold)
            return;
        if (gold > 0 && _gold == 0)
            _sign.PopIn();
        (_gold, _sign.Active, _sign.Count) = (gold, gold > 0, gold.Grouped());
    }

    private void OpenSoldItemsPanel() => _hub.Show(static () => new SoldPanel());
}

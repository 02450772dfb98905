using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Ui;

namespace Velmor.Market;

/// <summary>The island's shop. It takes rubies and a little patience, and never money.</summary>
public sealed class ShopPanel : Panel
{
    private readonly Tabs _tabs;
    private readonly Row _line;

    static ShopPanel() => GameLoop.OnReset(() => PacksShown = null);

    public ShopPanel(IReadOnlyList<ShopOfferState> offers) : base(Vars.read_lok("shop_title"))
    {
        (Width, Height) = (860, 580);
        var gold = offers.Where(static state => state.offer.film.Length == 0 && EntityKinds.Of(state.offer.id) != ItemTypeE.TOKEN);
        _tabs = new Tabs
        {
            {
                Vars.read_lok("shop_packs"), $"{TokenIds.TokenPowerPack}",
                Cards(offers.Where(static state => EntityKinds.Of(state.offer.id) == ItemTypeE.TOKEN))
            },
            { Vars.read_lok("shop_gold"), $"{EntityIds.Gold}", Cards(gold) },
            { Vars.read_lok("shop_free"), "play", Films([.. offers.Where(static state => state.offer.film.Length > 0)]) },
            { Vars.read_lok("resource_3002"), $"{EntityIds.Rubies}", new RubySources() },
        };
        _tabs.Changed = page => LookAt((ShopPage)page);
        Add(_tabs);
        Add(_line = new Row
        {
            Pack = Align.Center,
            Gap = 8,
            Children = { new Icon("Shield", 30) { Margin = (0, -4) }, new Label(Vars.read_lok("shop_no_money"), Theme.Small with { Size = 14.5f }) },
        });
    }

    /// <summary>The player looks at the packs.</summary>
    public static event Action? PacksShown;

    public Action<ShopPage>? PageChosen { get; init; }

    public ShopPage Page
    {
        get => (ShopPage)_tabs.Selected;
        set
        {
            // Tabs tell of a change only, and the packs lie open from the start.
            if (Page == value)
                LookAt(value);
            else
                _tabs.Selected = (int)value;
        }
    }

    /// <summary>Says why the shop has opened, or why nothing was bought.</summary>
    public void TellLack()
    {
        _line.DestroyChildren();
        _line.Add(new Icon($"{EntityIds.Rubies}", 30) { Margin = (0, -4) });
        _line.Add(new Label(Vars.read_lok(Refusal.Rubies.TextKey), Theme.Heading) { Grow = 0 });
        _line.PopIn();
    }

    private void LookAt(ShopPage page)
    {
        PageChosen?.Invoke(page);
        if (page == ShopPage.Packages)
            PacksShown?.Invoke();
    }

    /// <summary>Each brings something else, so none stands out.</summary>
    private static Row Films(ShopOfferState[] offers)
    {
        var row = new Row { Gap = 10, Pack = Align.Center };
        foreach (var offer in offers)
            row.Add(new ShopCard(offer) { AlignY = Align.Stretch, Width = offers.Length > 3 ? 192 : 248 });
        return row;
    }

    private static Row Cards(IEnumerable<ShopOfferState> all)
    {
        ShopOfferState[] offers = [.. all];
        var row = new Row { Gap = 14, Pack = Align.Center };
        foreach (var (number, offer) in offers.Index())
            row.Add(new ShopCard(offer, number, offers.Length - 1) { AlignY = Align.Stretch });
        return row;
    }
}

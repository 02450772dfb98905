using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>A building's window: what it does, its next level, and what there is to know about it.</summary>
public sealed class BuildingPanel : Panel
{
    private readonly BuildingPages _pages;
    private bool _hasBuilders;
    private Tabs? _tabs;
    private UpgradePage? _upgrade;

    /// <param name="pages">What other parts of the game add.</param>
    public BuildingPanel(Building building, BuildingPages pages) : base(building.BuildingName)
    {
        _pages = pages;
        Building = building;
        Name = $"Building {building.Location}";
        AlignX = Align.End;
        LeavesView = true;
        (Width, Height) = (700, 564);
        Fill();
        Add(new Ticker(Follow, interval: 0));
    }

    public Building Building { get; }

    private bool HasBuilders => Building.state is Building.State.Upgrading or Building.State.Building;

    /// <summary>Puts a product on the table, if it is made here, or shows a troop that lives here.</summary>
    public void Choose(int thing)
    {
        SelfAndDescendants().OfType<ProductionPage>().FirstOrDefault()?.Choose(thing);
        SelfAndDescendants().OfType<GarrisonPage>().FirstOrDefault()?.Choose(thing);
    }

    private void Fill()
    {
        // Whoever has sent for builders watches them: under the second press of a quick hand there must be no other button.
        bool isWatching = HasBuilders && _upgrade is { Active: true };
        _tabs?.Destroy();
        _hasBuilders = HasBuilders;
        _tabs = new Tabs();
        if (WorkPage() is var (title, icon, page))
            _tabs.Add(Vars.read_lok(title), icon, page);
        if (!_hasBuilders && Building.Id == BuildingIds.SpellKitchen)
            _tabs.Add(Vars.read_lok("tabSpellBook"), $"{EntityIds.SkillPoints}", new SpellBookPage(Building));
        if (!_hasBuilders && Building.Id == BuildingIds.FoodLab && ShardsShop.IsOpen)
            _tabs.Add(Vars.read_lok("tabSecrets"), $"{EntityIds.DonutShards}", new ShardsShop(Building), ShardsShop.Tab);
        if (!_hasBuilders && CraftController.IsOpenIn(Building))
            _tabs.Add(Vars.read_lok("tabSuper"), "6131", new CraftController(Building), CraftController.Tab);
        _tabs.Add(Vars.read_lok("txtUPGRADETitleUpgrade"), "Hammer", _upgrade = new UpgradePage(Building));
        _pages.AddTo(_tabs, Building.Id);
        _tabs.Add(Vars.read_lok("tabAbout"), "info", new InfoPage(Building));
        if (isWatching)
            _tabs.Show(_upgrade);
        Add(_tabs);
    }

    /// <summary>
    /// The page for what the building is there for; the town hall and what works by itself have none. Builders keep
    /// nobody from looking at his goods and troops, only from making more.
    /// </summary>
    private (string Title, string Icon, Widget Page)? WorkPage() => Building switch
    {
        { state: Building.State.Building } => null,
        { TypeId: BuildingTypeE.ResearchBuilding } => ("btnResearch", $"{Building.Id}", new ResearchPage(Building)),
        { Id: BuildingIds.MainStorage } => ("tabGoods", "3601", new StoragePage(Building)),
        { Id: BuildingIds.Garrison } => ("tabTroops", "Swords", new GarrisonPage(Building)),
        { state: Building.State.Upgrading } => null,
        { Id: BuildingIds.SpellKitchen } => ("btnCook", "6005", new SpellProduce(Building)),
        { Id: BuildingIds.Barracks } => ("btnTrain", "Swords", new ProductionPage(Building)),
        { TypeId: BuildingTypeE.ActiveProductionBuilding } => ("btnMake", $"{Building.Id}", new ProductionPage(Building)),
        _ => null,
    };

    /// <summary>Builders that come or go change the tabs; a building that is gone needs no window.</summary>
    private void Follow()
    {
        if (!Building.Exists())
            Close();
        else if (_hasBuilders != HasBuilders)
            Fill();
    }
}

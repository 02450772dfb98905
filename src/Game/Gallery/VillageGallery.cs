/*
 * Registers a scene for each table entry that loads the home village and opens one window in it.
 * The scene sets IsOpening, builds the home and adds an Opener, which waits until the village is
 * loaded, runs the entry's delegate once and clears IsOpening. Delegates that need goods or
 * progress get them through HttpClient, usually followed by Synchronise, before they open the
 * window. At, Produce and Open lead from a slot's number to its building, its work and its window.
 */
using Velmor.Developer;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Fight.Defence;
using Velmor.Island;
using Velmor.Island.Scenery;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Velmor.Rules.World;
using Velmor.Tutorials;
using Velmor.Ui;
using Velmor.World;
using Zurazar;

namespace Velmor.Gallery;

/// <summary>The windows of a real village, as the server has it: "Village Upgrade", "Village Research" and so on.</summary>
public static class VillageGallery
{
    /// <summary>
    /// Slot locations, the keys that At looks up, and not ids of buildings. FreePlot is used to
    /// find a slot and not a building, and KitchenPlot may be empty until OpenKitchen has built
    /// there.
    /// </summary>
    private const int Farm = 5006, Mill = SlotIds.FirstHomePlot, Mixer = 5008, FoodLab = 5014, ArmyLab = 5015, FreePlot = 5018, KitchenPlot = 5019;
    /// <summary>
    /// Positions of the tabs in a building's window. Entries that want a different page at position
    /// 1, such as Crafting, pass the number itself.
    /// </summary>
    private const int WorkPage = 0, UpgradePage = 1, AboutPage = 2;

    /// <summary>
    /// The name gets "Village " in front. The task should end when the window is there, because
    /// IsOpening is cleared right after it.
    /// </summary>
    private static readonly (string Name, Func<CameraClickOnObject, Task> Open)[] s_windows =
    [
        ("Production", island => Open(island, Mill, WorkPage)),
        ("Production of few", island => Open(island, Mixer, WorkPage)),
        ("Harvest", async island =>
        {
            // Prices and amounts of every length beside each other, also where the farm has to grow first.
            await HttpClient.InsertRewards([new(101, 1190), new(102, 611), new(104, 34), new(107, 3), new(110, 41), new(112, 180), new(118, 1250),
                .. At(Farm).Recepies.Select(static recipe => new GameEntity(recipe, 1))]);
            // The goods were given through HttpClient, so the village has to catch up before the
            // window is made from its amounts.
            await BuildingsController.bcc!.Synchronise("gallery");
            await Open(island, Farm, WorkPage);
        }),
        ("Producing", island => Open(island, Mill, WorkPage, Produce)),
        ("Training", island => Open(island, SlotIds.Barracks, WorkPage)),
        ("In training", island => Open(island, SlotIds.Barracks, WorkPage, Produce)),
        ("Research", island => Open(island, FoodLab, WorkPage)),
        ("Researching", island => Open(island, ArmyLab, WorkPage, lab => ResearchOffer.For(lab)[0].StartResearch())),
        ("Storage", island => Open(island, SlotIds.MainStorage, WorkPage)),
        ("Garrison", island => Open(island, SlotIds.Garrison, WorkPage)),
        ("Upgrade", island => Open(island, Mixer, UpgradePage)),
        ("Hall", island => Open(island, SlotIds.Headquarters, WorkPage)),
        ("Upgrading", island => Open(island, Farm, WorkPage, farm => farm.UpgradeThisBuilding(rubies: false))),
        ("About", island => Open(island, Mill, AboutPage)),
        ("Planks", _ => Open(static () => Ways.Show(201))),
        ("Build", island => Open(() => island.BuildingSlot(BuildingsController.bcc!.slots.Single(static slot => slot.locationID == FreePlot)))),
        ("Busy", async _ =>
        {
            // Each order is awaited before the next one, so all three buildings are at work before
            // the farm's upgrade begins and the camera moves.
            foreach (int location in new[] { Mill, SlotIds.Barracks, Mixer })
                await Produce(At(location));
            await At(Farm).UpgradeThisBuilding(rubies: false);
            CameraMover.CM!.ZoomTo(32, default, atOnce: true);
            CameraMover.CM.GoToBuildingWithLocId(Mill);
        }),
        ("Talents", island => Open(() => island.HitSorter(SceneManager.FindComponent<TalentGarden>()!.Node))),
        ("Talents in blossom", async _ =>
        {
            // Learns one talent per round until no open talent at level 0 is left outside the
            // buildings 1031 and 1033. Learning one may open others, so the search starts again
            // from the beginning. A round must raise the level of its talent, or the same one
            // would be found again without end.
            while (Vars.MetaSkillD.Values.FirstOrDefault(static talent => talent.building_id is not (1031 or 1033)
                && PlayerData.LevelOfSkill(talent.id) == 0 && SkillTree.IsOpen(talent, PlayerData.LevelOfSkill)) is { } next)
            {
                // Just the missing points are needed: with 10 to learn the talent and 4 already
                // spent on it, 6 remain.
                int points = SkillTree.PointsToLearn(next.id) - PlayerData.UserSkills.GetValueOrDefault(next.id).points;
                // The points are given first because UserAddSkillPoints then spends the same
                // number.
                await HttpClient.InsertReward(EntityIds.SkillPoints, points);
                await HttpClient.UserAddSkill(next.id, 0);
                await HttpClient.UserAddSkillPoints(next.id, points);
                // Has to be inside the loop, since its condition reads the levels from the
                // player's data.
                await BuildingsController.bcc!.Synchronise("gallery");
            }
            UIController.uic!.SkillTreePanOn();
        }),
        ("Crafting", async island =>
        {
            await HttpClient.InsertRewards([new(6101, 62), new(222, 14)]);
            await BuildingsController.bcc!.Synchronise("gallery");
            await Open(island, SlotIds.Barracks, page: 1);
        }),
        ("Secrets", async island =>
        {
            await HttpClient.InsertReward(3010, 172);
            await HttpClient.InsertRecipe(2121);
            await BuildingsController.bcc!.Synchronise("gallery");
            await Open(island, FoodLab, page: 1);
        }),
        .. MarketGallery.Windows,
        .. HarbourGallery.Windows,
        .. EventGallery.Windows,
        .. SocialGallery.Windows,
        .. DeckGallery.Windows,
        ("Kitchen", island => OpenKitchen(island, WorkPage)),
        ("Kitchen locked", async island =>
        {
            // This first pass makes sure that the kitchen is built and synchronised. Its window is
            // closed, the amount of DrowsyDill is set to 0 locally, and the building is opened
            // again with no synchronisation in between.
            await OpenKitchen(island, WorkPage);
            Modals.CloseAll();
            PlayerData.ReplaceGameEntityWithNewAmount(EntityIds.DrowsyDill, 0);
            await Open(() => island.BuildingObj(At(KitchenPlot)));
        }),
        ("Cooking", async island =>
        {
            await OpenKitchen(island, WorkPage);
            // Modals.Top is read again for each spice. Single throws if a card is missing, so both
            // spices have to be in the window; OpenKitchen gives them when it builds the kitchen.
            foreach (int spice in (int[])[250, 273])
                Modals.Top!.SelfAndDescendants().OfType<SpiceCard>().Single(card => card.ID == spice).Click();
        }),
        ("Spells", island => OpenKitchen(island, page: 1)),
        ("Thing Good", _ => Open(() => Ways.Explain(211))),
        ("Thing Spice", _ => Open(() => Ways.Explain(250))),
        ("Thing Troop", _ => Open(() => Ways.Explain(6101))),
        ("Thing Spell", _ => Open(() => Ways.Explain(6005))),
        ("Thing Building", _ => Open(() => Ways.Explain(1006))),
        ("Thing Collectable", _ => Open(() => Ways.Explain(405))),
        ("Thing Research", _ => Open(() => Ways.Explain(7005))),
        ("Thing Area", _ => Open(() => Ways.Explain(AreaIds.SouffleSummit))),
        ("Shop", _ => OpenShop(ShopPage.Packages)),
        ("Shop Gold", _ => OpenShop(ShopPage.Gold)),
        ("Shop Films", _ => OpenShop(ShopPage.FreeRubies)),
        ("Shop Rubies", _ => OpenShop(ShopPage.Rubies)),
        ("Without rubies", async _ =>
        {
            // Raise returns nothing to await, so UntilOpen watches for the window instead.
            Refusal.Raise(Refusal.Rubies);
            await UntilOpen();
        }),
        ("Full bank", async island =>
        {
            var bank = BuildingsController.bcc!.buildingsOnSlots.Values.Single(static building => building.Id == BuildingIds.Bank);
            // Gives exactly as much gold as the bank has room for: with 300 free, 300 are added.
            await HttpClient.InsertReward(EntityIds.Gold, Store.FreeRoom(bank));
            await BuildingsController.bcc!.Synchronise("gallery");
            await Open(() => island.BuildingObj(bank));
        }),
        ("Starter pack", async _ =>
        {
            UIController.uic!.Checkpack();
            await UntilOpen();
        }),
        ("Fight editor", _ => Open(static () => new FightEditor().Open())),
        ("After attack", _ =>
            Open(static () => new AfterAttack(isWon: true, 12, [new(6101, 1), new(6104, 1)], [new(211, 15), new(221, 8), new(3001, 240)]).Open())),
        ("Enemy Invented", _ => Open(static () => MapTools.Open(isMonster: true, isScouted: true))),
        ("Pirates", static async _ =>
        {
            // The story is silenced before the token is bought and the pirates are scheduled. No
            // window is opened here, so the entry ends with the schedule.
            Hush();
            await HttpClient.BuyToken(TokenIds.TokenDefence, 1);
            await PirateSchedule.SchedulePirateTimeOffset(-1, RaidRules.VisitSeconds);
        }),
        ("Defence", static _ => Defend(null)),
        ("Defence Guarded", static _ => Defend([(13031, 6104), (13008, 6101), (13010, 6101), (13003, 6110), (13049, 6005)])),
        ("Defence Ship", static async _ =>
        {
            // A player who has a ship keeps it, so the scene can be shown repeatedly; the goods
            // are given just when a ship has to be made.
            if (ShipHandler.Own is null)
            {
                await HttpClient.InsertReward(3002, 50);
                await ShipHandler.CreateShip();
            }
            await Defend(null, DefenceScene.Ship);
        }),
        ("Most rubies", async _ =>
        {
            // Work, and with it the price in rubies, exists only once the upgrade has begun.
            await At(Farm).UpgradeThisBuilding(rubies: false);
            // Brings the player to one ruby more than the price: with a price of 40 and 15 in
            // hand, 26 are added to make 41. The amount is negative if the player has more than
            // that.
            await HttpClient.InsertReward(EntityIds.Rubies, At(Farm).Work!.RubyPrice + 1 - PlayerData.GetValueForID(EntityIds.Rubies));
            await BuildingsController.bcc!.Synchronise("gallery");
            SpeedUpPanel.OpenFor(At(Farm));
            UiRoot.Find("Finish")!.Click();
        }),
        ("SpeedUp", async _ =>
        {
            await Produce(At(Mill));
            SpeedUpPanel.OpenFor(At(Mill));
        }),
    ];

    /// <summary>The window isn't there yet: something has to be asked of the server first.</summary>
    public static bool IsOpening { get; private set; }

    public static void Register()
    {
        foreach (var (name, open) in s_windows)
        {
            SceneManager.Register($"Village {name}", scene =>
            {
                // Set when the scene is built, not at registration, and before the home is built,
                // so there is no moment at which the scene seems ready too early.
                IsOpening = true;
                GameScenes.BuildHome(scene);
                scene.Add(new Node("Opener") { Components = { new Opener(open) } });
            }, BaseScene.Prepare);
        }
    }

    /// <summary>
    /// The prefix must stay the same as in Register, or Has would deny scenes that exist.
    /// </summary>
    public static IEnumerable<string> Names => s_windows.Select(static window => $"Village {window.Name}");

    public static bool Has(string scene) => Names.Contains(scene, StringComparer.OrdinalIgnoreCase);

    /// <summary>Has the story wait: its characters would speak first.</summary>
    private static void Hush()
    {
        // The controller is stopped before the open speech is closed, so that it doesn't follow up
        // with the next one.
        QuestControllerNew.controller!.Enabled = false;
        UIController.uic!.NpcClose();
    }

    /// <summary>
    /// Troops are given before the guards are placed, since the guards are taken from them. Null
    /// for guards places nobody and skips the click at the end; an empty array would place nobody
    /// but still click.
    /// </summary>
    private static async Task Defend((int Location, int Item)[]? guards, string scene = DefenceScene.Village)
    {
        await HttpClient.InsertRewards([new(6101, 12), new(6104, 5), new(6110, 4), new(6121, 7), new(6102, 3), new(6105, 2), new(6005, 3), new(6001, 2)]);
        foreach (var (location, item) in guards ?? [])
            await HttpClient.UnitSlotAddItem(location, item, 1);
        await BuildingsController.bcc!.Synchronise("gallery");
        Hush();
        if (scene == DefenceScene.Ship)
            DefenceScene.OpenShip(1);
        else
            DefenceScene.OpenVillage();
        // The scene is opened without a task to await, so its Back button serves as the sign that
        // it is there.
        while (UiRoot.Find("Back") is null)
            await Time.RealDelay(0.05);
        await Time.RealDelay(0.5);
        // This location isn't among those that the table gives a guard.
        if (guards is not null)
            UiRoot.Find("Slot 13035")!.Click();
    }

    /// <summary>
    /// The location must hold a building. Callers look it up again rather than keep it, as a
    /// synchronisation may lie between two uses.
    /// </summary>
    private static Building At(int location) => BuildingsController.bcc!.buildingsOnSlots[location];

    /// <summary>
    /// A building that is already at work is left alone and counts as success, so an entry can be
    /// opened again. Otherwise three of its first recipe are started without rubies.
    /// </summary>
    private static Task<bool> Produce(Building building) => building.Work is not null
        ? Task.FromResult(true)
        : building.ProductionFromResourcesClick(3, building.Recepies.First(), rubies: false);

    /// <summary>
    /// Lets an action without a task stand in the table. Since it isn't async, an exception leaves
    /// it directly and not through the task.
    /// </summary>
    internal static Task Open(Action open)
    {
        open();
        return Task.CompletedTask;
    }

    /// <param name="work">What the building is told to do first.</param>
    private static async Task Open(CameraClickOnObject island, int location, int page, Func<Building, Task>? work = null)
    {
        // The work is finished before the window opens, and the building is then looked up a
        // second time, so the window shows the state after the work.
        if (work is not null)
            await work(At(location));
        island.OpenPopUp(At(location));
        // A window without tabs stays as it opened, and page is ignored.
        if (Modals.Top?.SelfAndDescendants().OfType<Tabs>().FirstOrDefault() is { } tabs)
            tabs.Selected = page;
    }

    /// <summary>The spell kitchen has to be built first, and needs some spices.</summary>
    private static async Task OpenKitchen(CameraClickOnObject island, int page)
    {
        // Built on the first use alone. The plot is unlocked before the building is created, and
        // FinishWork ends the construction so that the kitchen's own pages can open.
        if (!BuildingsController.bcc!.buildingsOnSlots.ContainsKey(KitchenPlot))
        {
            await PlayerData.UnlockSlots([KitchenPlot]);
            await HttpClient.InsertRewards([new(250, 12), new(251, 3), new(270, 5), new(273, 9), new(6005, 4)]);
            await BuildingsController.bcc!.CreateBuilding(BuildingIds.SpellKitchen, KitchenPlot);
            await At(KitchenPlot).FinishWork();
        }
        await BuildingsController.bcc!.Synchronise("gallery");
        await Open(island, KitchenPlot, page);
    }

    private static async Task OpenShop(ShopPage page)
    {
        UIController.uic!.OpenShop!(page);
        await UntilOpen();
    }

    /// <summary>
    /// Polls every 0.05 seconds and returns at once if any window is open, so callers shouldn't
    /// have an older one open.
    /// </summary>
    internal static async Task UntilOpen()
    {
        while (Modals.Count == 0)
            await Time.RealDelay(0.05);
    }

    private sealed class Opener(Func<CameraClickOnObject, Task> open) : Component
    {
        protected override void OnFrame()
        {
            if (!BuildingsController.BuildingControlerLoadedVillage)
                return;
            // Switched off before the delegate starts: it runs over several frames, and OnFrame
            // would otherwise start it again in each of them.
            Enabled = false;
            // A merchant's welcome would keep the window waiting.
            MiniNPCcharacter.instance?.Node.Active = false;
            CameraClickOnObject.cameraClickOnObject!.block = false;
            // OnFrame can't await, so the task runs on by itself and LogFailure takes care of its
            // exceptions.
            Open().LogFailure();
        }

        private async Task Open()
        {
            try
            {
                await open(CameraClickOnObject.cameraClickOnObject!);
            }
            finally
            {
                // Cleared after a failure too, so that whoever waits for IsOpening to end doesn't
                // wait forever.
                IsOpening = false;
            }
        }
    }
}

using System.Globalization;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Island;

/// <summary>What a tap on a building or a free slot does.</summary>
public sealed partial class CameraClickOnObject
{
    private const string GreetedUnitsKey = "prefsUnitsFirst";

    private const string ToldTechsKey = "toldTechs";

    /// <summary>The techs that the player has been told of, also those of earlier days.</summary>
    private HashSet<int>? _toldTechs;

    /// <summary>What a lab has found out and the player hasn't seen yet; 0 for nothing new.</summary>
    public int DiscoveryOf(Building lab)
    {
        _toldTechs ??= ReadToldTechs();
        return lab.Techs.FirstOrDefault(tech => PlayerData.GetValueForID(tech) > 0 && !_toldTechs.Contains(tech));
    }

    /// <summary>A tapped building jumps, hands over what is ready, and opens its window.</summary>
    public void BuildingObj(Building building)
    {
        AudioContorller.PlayBuildingClickSound();
        building.Slot.Node.Get<Bounce>()?.Start();
        OpenPopUp(building);
        // After the window, which would cover the notice that there is no room.
        if (building.QueueBalance > 0 && !IsLocked(building))
            Collect(building);
    }

    /// <summary>Opens a building's window; a lab with news tells these first.</summary>
    public void OpenPopUp(Building building)
    {
        if (IsLocked(building))
        {
            Refusal.Raise(new("txtReminderMissing_1"));
            return;
        }
        if (DiscoveryOf(building) is not 0 and var tech)
        {
            _toldTechs!.Add(tech);
            StoredSettings.Set(ToldTechsKey, string.Join(',', _toldTechs));
            ShowDiscovery(tech);
            return;
        }
        Show(building.Node, new BuildingPanel(building, Pages));
    }

    /// <summary>Opens the build menu of a free slot.</summary>
    public void BuildingSlot(BuildingSlot slot)
    {
        AudioContorller.PlaySlotSound();
        Show(slot.Node, new BuildMenu(slot));
    }

    /// <summary>Takes what a building has ready, if there is room for it.</summary>
    public void Collect(Building building) => CollectAndShow(building).LogFailure();

    /// <summary>Nobody cooks spells before he knows the spices below the island.</summary>
    internal static bool IsLocked(Building building) => building.Id == BuildingIds.SpellKitchen
        && !BuildingRules.IsKitchenOpen(PlayerHoldings.Now, PlayerQuests.StatusOf(QuestIds.EmberGate) >= QuestStatusE.inprogres);

    private async Task CollectAndShow(Building building)
    {
        if (await building.Collect() is not { } goods || !this.Exists())
            return;
        if (Signs is { } signs && building.Exists())
            signs.ShowCollected(building, goods);
        if (EntityKinds.Of(goods.id) == ItemTypeE.UNIT)
            GreetFirst(goods.id);
    }

    private void Show(Node place, Panel panel)
    {
        panel.Open();
        if (CameraMover.CM is not { } camera)
            return;
        UiRoot.LayOut();
        var before = camera.Goal;
        camera.Covered = Math.Clamp(panel.Size.Width / UiRoot.ScreenSize.Width, 0, 0.7f) * (UiDirection.IsRightToLeft ? -1 : 1);
        if (!camera.ShowsBeside(place.WorldPosition))
            camera.GoToDestination(place.WorldPosition);
        var beside = camera.Goal;
        panel.Closed = () =>
        {
            // Back to where the player was, unless something else is to be seen by now.
            bool isStill = camera.Goal == beside;
            camera.Covered = 0;
            if (isStill)
                camera.Goal = before;
        };
    }

    private static HashSet<int> ReadToldTechs()
    {
        if (StoredSettings.Has(ToldTechsKey))
            return [.. StoredSettings.GetText(ToldTechsKey).Split(',', StringSplitOptions.RemoveEmptyEntries)
                .Select(static id => int.Parse(id, CultureInfo.InvariantCulture))];
        // Whoever comes here for the first time knows what the village brought along.
        var known = GameEntityStorage.Instance.Get().Where(static held => held.Amount > 0 && EntityKinds.Of(held.ID) == ItemTypeE.TECH)
            .Select(static held => held.ID).ToHashSet();
        StoredSettings.Set(ToldTechsKey, string.Join(',', known));
        return known;
    }

    private static void ShowDiscovery(int tech)
    {
        var output = TechDataHelper.GetTechByID(tech)?.level_output.ElementAtOrDefault(1);
        if (output is null)
            return;
        ProductionPage.Announce(output.recipes.Select(static recipe => recipe.id));
        var found = output.recipes.Select(recipe => RecepiesDataHelper.GetIDProductByRecipeID(recipe.id))
            .Concat(output.items.Select(item => item.id).Where(id => EntityKinds.Of(id) != ItemTypeE.TOKEN))
            .Where(id => id != 0).Select(id => new GameEntity(id, 1)).ToList();
        RewardPanelLogic.MakeRewards(EntityNames.Of(tech), found, RewardPanelLogic.panelType.discovery);
    }

    /// <summary>The first trooper of each kind gets a welcome.</summary>
    private static void GreetFirst(int unit)
    {
        string greeted = StoredSettings.GetText(GreetedUnitsKey), id = unit.ToString(CultureInfo.InvariantCulture);
        if (greeted.Split(", ").Contains(id))
            return;
        StoredSettings.Set(GreetedUnitsKey, $"{greeted}{id}, ");
        UIController.uic?.SuperCraftOn(unit);
    }
}

using System.Collections;
using System.Globalization;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Island;

/// <summary>What a tap on a building or a free slot does.</summary>
public sealed partial class CameraClickOnObject
{
    private const int SpiceQuest = 10205, FirstSpice = 250, SecondSpice = 273;
    private const string GreetedUnitsKey = "prefsUnitsFirst";

    /// <summary>What the labs have found out and the player hasn't seen yet, by lab.</summary>
    private readonly Dictionary<int, int> _discoveries = [];

    /// <summary>What a lab has found out lately; 0 for nothing new.</summary>
    public int DiscoveryOf(Building lab) => _discoveries.GetValueOrDefault(lab.Id);

    /// <summary>A tapped building jumps, hands over what is ready, and opens its window.</summary>
    public void BuildingObj(Building building)
    {
        AudioContorller.PlayBuildingClickSound();
        building.Slot.Node.Get<Bounce>()?.Start();
        if (building.QueueBalance > 0)
            Collect(building);
        OpenPopUp(building);
    }

    /// <summary>Opens a building's window; a lab with news tells these first.</summary>
    public void OpenPopUp(Building building)
    {
        if (building.Id == Store.SpellKitchen && IsSpellKitchenLocked())
        {
            BuildingsController.Refuse(new("txtReminderMissing_1"));
            return;
        }
        if (_discoveries.Remove(building.Id, out int tech))
        {
            ShowDiscovery(tech);
            return;
        }
        Show(building.Node, new BuildingPanel(building));
    }

    /// <summary>Opens the build menu of a free slot.</summary>
    public void BuildingSlot(BuildingSlot slot)
    {
        AudioContorller.PlaySlotSound();
        Show(slot.Node, new BuildMenu(slot));
    }

    /// <summary>Takes what a building has ready, if there is room for it.</summary>
    public void Collect(Building building) => CollectAndShow(building).LogFailure();

    private async Task CollectAndShow(Building building)
    {
        if (await building.Collect() is not { } goods || !this.Exists())
            return;
        AudioContorller.PlayCollectSound(building.Id);
        if (Signs is { } signs && building.Exists())
            signs.ShowCollected(building, goods);
        if (EntityKinds.Of(goods.id) == ItemTypeE.UNIT)
            Run(GreetFirst(goods.id));
    }

    private void Show(Node place, Panel panel)
    {
        panel.Open();
        if (CameraMover.CM is not { } camera)
            return;
        UiRoot.LayOut();
        var (before, covered) = (camera.Goal, panel.Size.Width / UiRoot.ScreenSize.Width);
        camera.GoToDestination(place.WorldPosition, Math.Clamp(covered, 0, 0.7f) * (UiDirection.IsRightToLeft ? -1 : 1));
        var beside = camera.Goal;
        panel.Closed = () =>
        {
            // Back to where the player was, unless something else is to be seen by now.
            if (camera.Goal == beside)
                camera.Goal = before;
        };
    }

    private static bool IsSpellKitchenLocked() =>
        !(QuestControllerNew.controller?.GetQuestStatus(SpiceQuest) >= QuestStatusE.inprogres)
        && (PlayerData.GetValueForID(FirstSpice) < 1 || PlayerData.GetValueForID(SecondSpice) < 1);

    private void Remember(FinishedWork work)
    {
        if (work.Kind == WorkKind.Research)
            _discoveries[work.Building.Id] = work.Subject;
    }

    private static void ShowDiscovery(int tech)
    {
        var output = TechDataHelper.GetTechByID(tech)?.level_output.ElementAtOrDefault(1);
        if (output is null)
            return;
        var found = output.recipes.Select(recipe => RecepiesDataHelper.GetIDProductByRecipeID(recipe.id))
            .Concat(output.items.Select(item => item.id).Where(id => EntityKinds.Of(id) != ItemTypeE.TOKEN))
            .Where(id => id != 0).Select(id => new GameEntity(id, 1)).ToList();
        RewardPanelLogic.MakeRewards(EntityNames.Of(tech), found, RewardPanelLogic.panelType.discovery);
    }

    /// <summary>The first trooper of each kind gets a welcome.</summary>
    private static IEnumerator GreetFirst(int unit)
    {
        string greeted = StoredSettings.GetText(GreetedUnitsKey), id = unit.ToString(CultureInfo.InvariantCulture);
        if (greeted.Split(", ").Contains(id))
            yield break;
        StoredSettings.Set(GreetedUnitsKey, $"{greeted}{id}, ");
        yield return new WaitForUIPanelDisappear();
        RewardPanelLogic.MakeRewards(Vars.read_lok("txtCongratsUnitFirst"), [new GameEntity(unit, 1)], RewardPanelLogic.panelType.discovery);
    }
}

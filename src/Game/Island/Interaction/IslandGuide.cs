using System.Numerics;
using SkiaSharp;
using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island.Scenery;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Underground;
using Velmor.Rules.Village;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>Leads the player to where something is made, researched or built.</summary>
public sealed class IslandGuide(CameraClickOnObject island) : Component, IWays
{
    static IslandGuide() => GameLoop.OnReset(() => RubyShop = null);

    /// <summary>Opens the shop for rubies.</summary>
    public static Action? RubyShop { get; set; }

    /// <summary>Whether there is a way to something.</summary>
    public bool Knows(int entity) => entity == EntityIds.Rubies ? RubyShop is not null
        : Connections.PlaceOf(entity) != 0 || PlaceOf(entity) is not null || WayToReward(entity) is not null;

    /// <summary>Goes to the building behind a thing and opens it; where it is missing, to a slot for it. False: there is no way.</summary>
    public bool Show(int entity)
    {
        if (entity == EntityIds.Rubies && RubyShop is { } shop)
        {
            shop();
            return true;
        }
        if (WayToReward(entity) is { } way)
        {
            Modals.CloseAll();
            way();
            return true;
        }
        if (PlaceOf(entity) is { } place)
        {
            SetOut();
            CameraMover.CM?.GoToDestination(place.WorldPosition);
            return true;
        }
        // A building lists only the recipes that are known: the way to any other leads through a lab.
        if (Connections.MissingTech(entity) is not 0 and var tech)
        {
            Notices.Show(string.Format(Vars.read_lok("thing_research_first"), EntityNames.Of(tech)), $"{entity}");
            Explain(tech);
            return true;
        }
        if (Connections.IsSecret(entity))
        {
            Notices.Show(Vars.read_lok("thing_secret"), $"{entity}");
            if (!Show(BuildingIds.FoodLab))
                return false;
            UiRoot.Find(ShardsShop.Tab)?.Click();
            return true;
        }
        if (Connections.PlaceOf(entity) is not (> 0 and var building))
            return false;
        if (BestOf(building, entity) is { } found)
        {
            // Whoever looks at the building already is shown how it grows.
            if (entity == found.Id && Modals.Top is BuildingPanel open && open.Building == found)
            {
                UiRoot.Find($"Tab {nameof(UpgradePage)}")?.Click();
                return true;
            }
            SetOut();
            island.OpenPopUp(found);
            (Modals.Top as BuildingPanel)?.Choose(entity);
            (Modals.Top as BuildingPanel)?.SelfAndDescendants().OfType<CraftController>().FirstOrDefault()?.Choose(entity);
            // What comes by itself cannot be ordered: how fast it comes stands among the facts.
            if (entity != found.Id && found.Definition.IsPassive())
                UiRoot.Find($"Tab {nameof(InfoPage)}")?.Click();
            return true;
        }
        if (BuildingsController.bcc?.slots.FirstOrDefault(slot =>
            slot is { IsUnlocked: true, hasBuilding: false } && slot.AllowedBuildings.Contains(building)) is not { } slot)
            return Refusal.Raise(new("missingUpgrade_6"));
        Modals.CloseAll();
        island.BuildingSlot(slot);
        return true;
    }

    public bool Raise(int building)
    {
        if (!Show(building))
            return false;
        UiRoot.Find($"Tab {nameof(UpgradePage)}")?.Click();
        return true;
    }

    /// <summary>Opens the chests below the island; nothing out at sea, nor for whoever has won no star there.</summary>
    public static Action? WayBelow(UndergroundSeries series) =>
        PlayerData.GetValueForID(series.FirstFight) > 0 && Ways.Here is IslandGuide guide
            && SceneManager.FindByTag(series == UndergroundSeries.One ? IslandEntries.Cellar : IslandEntries.DeepCellar)
            .FirstOrDefault() is { } door ? () => guide.GoBelow(door) : null;

    /// <summary>Opens the quests if one of them pays the thing. A list in which nobody would find it stays shut.</summary>
    public static Action? WayToQuests(int thing) =>
        Connections.IsPaidSoon(thing) ? UIController.uic?.OpenQuests : static () => RefusalPanel.Tell(Vars.read_lok("thing_quests_later"));

    private static void SetOut()
    {
        Modals.CloseAll();
        UiRoot.Sound?.Invoke("gotobuilding");
    }

    private void GoBelow(Node door)
    {
        SetOut();
        island.Entries.Open(door);
    }

    /// <summary>To the nearest deed that brings what nobody makes: a quest under way, a star chest or a task of the day.</summary>
    private static Action? WayToReward(int entity) => !Connections.IsOnlyReward(entity) || UIController.uic is not { } hub ? null
        : Connections.IsPaidSoon(entity) && hub.OpenQuests is { } quests ? quests
        : Connections.StarChestsWith(entity) is { } series && WayBelow(series) is { } below ? below
        : Connections.IsDailyReward(entity) && hub.OpenDaily is { } daily ? daily
        : Connections.IsQuestReward(entity) ? WayToQuests(entity)
        : null;

    /// <summary>Of several alike the one that has the thing ready, or can begin with it now. For a building itself: the first.</summary>
    private static Building? BestOf(int building, int thing) => BuildingsController.spawnedBuildings.Where(standing => standing.Id == building)
        .OrderBy(standing => thing == building || standing.currentProductID == thing && standing.QueueBalance > 0 ? 0 : standing.Work is null ? 1 : 2)
        .FirstOrDefault();

    /// <summary>A key's area, which no building makes.</summary>
    private static Node? PlaceOf(int entity) =>
        AreaInfoPanel.Knows(entity) ? SceneManager.Current?.Root.GetAllInChildren<AreaClouds>().FirstOrDefault(clouds => clouds.Area.Key == entity)?.Node
        : null;

    public void Explain(int entity) => ThingPanel.Open(entity);

    public SKPoint? StoreOf(int entity)
    {
        int keeper = StoreRules.IsGarrisoned(entity) ? BuildingIds.Garrison : BuildingIds.MainStorage;
        if (BuildingsController.spawnedBuildings.FirstOrDefault(standing => standing.Id == keeper) is not { } store || Camera.Main is not { } camera)
            return null;
        var pixel = camera.WorldToScreen(store.Node.WorldPosition + Vector3.UnitY);
        var place = UiRoot.ToUnits(pixel.X, pixel.Y);
        return SKRect.Create(UiRoot.ScreenSize).Contains(place) ? place : null;
    }

    protected override void OnShown() => Ways.Here = this;

    protected override void OnHidden()
    {
        if (Ways.Here == this)
            Ways.Here = null;
    }
}

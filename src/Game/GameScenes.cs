using Velmor.Developer;
using Velmor.Engine.Scenes;
using Velmor.Events;
using Velmor.Fight;
using Velmor.Fight.Defence;
using Velmor.Fight.Scenery;
using Velmor.Gallery;
using Velmor.Island;
using Velmor.Island.Scenery;
using Velmor.LaneFight;
using Velmor.Market;
using Velmor.Quests;
using Velmor.Social;
using Velmor.Startup;
using Velmor.Tutorials;
using Velmor.World;

namespace Velmor;

/// <summary>All scenes by name.</summary>
public static class GameScenes
{
    public const string First = "Start";

    /// <summary>The player's island with the ways into everything else.</summary>
    public static void BuildHome(Scene scene) => BaseScene.Build(scene, FightEntries.AddTo, MapEntries.AddTo,
        UndergroundEntries.AddTo, IslandShop.AddTo, IslandMarket.AddTo, IslandHarbour.AddTo, IslandPrizes.AddTo,
        SocialEntries.AddTo, QuestScreens.AddTo, DailyEventGraphicController.AddTo, IslandLessons.AddTo, DeveloperScreen.AddTo);

    /// <summary>A fight, with whoever teaches it to a new player.</summary>
    public static void BuildFight(Scene scene)
    {
        FightScene.Build(scene);
        FightLessons.AddTo(scene);
    }

    /// <summary>The second at which a scene shows what it is about.</summary>
    public static double MomentOf(string scene) => scene switch
    {
        First => 3,
        // The missions come from the server, and that there is no quest shows after a moment without one.
        "Map Missions" => 4,
        "Quests Hint None" => 6,
        "FightDemoStart" or "FightDemoLoading" => 1,
        "FightDemoWon" or "FightDemoGeneral" or "FightDemoLost" => 9,
        "FightDemoSpells" => 3,
        "LaneDemoFirst" => 9,
        _ when scene.StartsWith("LaneDemo", StringComparison.OrdinalIgnoreCase) => 24,
        // It is reached by way of the loading panel.
        "Lesson Step by step" => 18,
        _ when scene.StartsWith("FightDemo", StringComparison.OrdinalIgnoreCase) || scene.StartsWith("Lesson ", StringComparison.OrdinalIgnoreCase) => 6,
        _ when scene.StartsWith("Island ", StringComparison.OrdinalIgnoreCase) => 5,
        _ => 1,
    };

    public static void Register()
    {
        PirateTools.Offer();
        FightTools.Offer();
        MapTools.Offer();
        LaneFightTools.Offer();
        MarketTools.Offer();
        PlayerTools.Offer();
        HoldingTools.Offer();
        CallTools.Offer();
        SkillTools.Offer();
        ClanTools.Offer();
        SocialNetworkTools.Offer();
        UnitSlotTools.Offer();
        DefinitionTools.Offer();
        QuestTools.Offer();
        LanguageTools.Offer();
        SceneTools.Offer();
        LogTools.Offer();
        ViewTools.Offer();
        CameraTools.Offer();
        PointerTools.Offer();
        SpareTools.Offer();
        LaneTrials.Offer();
        (FightEntries.InLanes, FightEntries.LaneDoor, FightEntries.TellMatch) = (LobbyScene.Open, LaneDoor.Enter, MatchWord.Repeat);
        FightEntries.TestLanes = LaneReach.Test;
        LoginFlow.FindDetour = UnfinishedDuel.FindWay;
        AttackTools.Offer();
        SceneManager.Register("Start", StartScene.Build);
        SceneManager.Register("LoginNew", LoginScene.Build);
        SceneManager.Register("Base", BuildHome, BaseScene.Prepare);
        SceneManager.Register(WorldMapScene.Name, BuildMap, WorldMapScene.Prepare);
        SceneManager.Register(FightScene.Name, BuildFight, FightScene.Prepare);
        SceneManager.Register(OpponentScene.Name, scene => BuildOpponent(scene, OpponentScene.Build));
        SceneManager.Register(PhUIController.Scene, scene => BuildOpponent(scene, PhUIController.Build));
        SceneManager.Register(LobbyScene.Name, LobbyScene.Build);
        SceneManager.Register(OpponentController.Scene, scene => BuildOpponent(scene, OpponentController.Build));
        SceneManager.Register(LaneFightScene.Name, LaneFightScene.Build, LaneFightScene.Prepare);
        SceneManager.Register("Island", IslandSketch.Build);
        SceneManager.Register("IslandYoung", IslandSketch.BuildYoung);
        SceneManager.Register("IslandLocked", IslandSketch.BuildLocked);
        SceneManager.Register("IslandGrown", IslandSketch.BuildAll);
        DefenceScene.Register();
        FightSketch.Register();
        ModelGallery.Register();
        PictureGallery.Register();
        SpeakerGallery.Register();
        SoundGallery.Register();
        WidgetGallery.Register();
        HomeGallery.Register();
        QuestGallery.Register();
        StartGallery.Register();
        FightGallery.Register();
        LaneGallery.Register();
        LessonGallery.Register();
        IslandLessonGallery.Register();
        PreparationGallery.Register();
        VillageGallery.Register();
        MapGallery.Register();
    }

    private static void BuildMap(Scene scene)
    {
        WorldMapScene.Build(scene, MapEntries.Ways);
        MapKeys.AddTo(scene);
    }

    /// <summary>Who waits for an opponent sees the ship sail.</summary>
    private static void BuildOpponent(Scene scene, Action<Scene> build)
    {
        Voyage.Show();
        build(scene);
    }
}

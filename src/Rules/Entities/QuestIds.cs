namespace Velmor.Rules.Entities;

/// <summary>Quests that open something, or that end by more than their conditions.</summary>
public static class QuestIds
{
    public const int Welcome = 10001;

    /// <summary>The piggy bank is emptied for the first time.</summary>
    public const int FirstGold = 10002;
    public const int FirstVictory = 10004;
    public const int FirstRecruits = 10007;

    /// <summary>From its end on the home screen lists all quests.</summary>
    public const int QuestList = 10010;

    /// <summary>Brings Samuel's ship.</summary>
    public const int SamuelComes = 10012;
    public const int LicoriceGrove = 10013;
    public const int questForAiTraderSam = 10016;
    public const int ThreeSquads = 10035;
    public const int Naming = 10036;
    public const int questForBosFight3_2 = 10037;
    public const int questForAiTraderMike = 10044;

    /// <summary>The last battle for land: no cloud is left over the island.</summary>
    public const int LastLand = 10049;
    public const int FirstFight = 10045;

    /// <summary>The player's first own spell. From its start on he chooses which one he takes along.</summary>
    public const int questForSpellCraft = 10055;
    public const int DailyTasks = 10056;

    /// <summary>Brings Karlos's ship.</summary>
    public const int KarlosComes = 10058;
    public const int questForAiTraderKarlos = 10060;
    public const int WorldMap = 10079;
    public const int Defence = 10089;
    public const int Harbour = 10091;
    public const int OwnShip = 10104;
    public const int questRobTheShip = 10106;
    public const int Wheel = 10148;
    public const int FirstGeneral = 10156;
    public const int HurryTroops = 10161;
    public const int HurryResearch = 10162;
    public const int OrderBoard = 10198;
    public const int Packs = 10199;

    /// <summary>The fifth cellar, with the first mine behind it.</summary>
    public const int EmberGate = 10205;
    public const int FirstCave = 10301;
    public const int Cutlery = 10404;
    public const int Shards = 10406;
    public const int SuperTroopers = 10407;
    public const int Statues = 10412;
    public const int Notices = 10418;
    public const int Pirates = 10436;

    /// <summary>Everything follows from it.</summary>
    public const int Landing = 10468;
}

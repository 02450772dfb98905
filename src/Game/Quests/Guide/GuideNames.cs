using Velmor.Island;

namespace Velmor.Quests;

/// <summary>
/// Names by which the guide finds what stands outside a building's window. A place on the island has its name as the
/// tag of its node, a button as its own name. Whoever adds such a place uses the name, and the guide leads there; until
/// then it points at nothing.
/// </summary>
public static class GuideNames
{
    // On the island.
    public const string Port = "Dock", BuyShipSign = "BuyRubyShip", OwnShip = "ShipGlobal", WorldMap = IslandEntries.Airship;
    public const string Samuel = "TraderSamuel", Karlos = "TraderKarlos", Mike = "TraderMike";
    public const string PirateShip = "PirateShip", Defence = "Defence", Balloon = "Balloon", Daily = "Daily";
    public const string Underground = IslandEntries.Cellar, DeepUnderground = IslandEntries.DeepCellar;

    // On the home screen.
    public const string Go = "Go", Profile = "Avatar", Arena = "Swords", Items = "Items",
        Wheel = "Wheel", Invite = "Invite", Shop = "Rubies", DailyMenu = "Slate";
    public const string FirstQuest = "First quest", Chests = "Chests";

    // In windows.
    public const string FirstChest = "First chest", Trade = "Trade", SellPage = "Tab Sell", Sell = "Sell";
    public const string BuyShip = "Buy ship", UnloadShip = "Unload all", EnterMarket = "Enter market",
        FirstGoods = "First goods", PlaceOnMarket = "Place on market";
    public const string Talents = "Talents", FirstTalent = "First talent", LearnTalent = "Learn";
    public const string UnitInfo = "Unit info", CloseUnitInfo = "Close unit info";
    public const string SuperTroopers = Island.CraftController.Tab, Shards = Island.ShardsShop.Tab, SecretShards = "Secret shards", ItemInfo = "Item info";
    public const string FirstDefender = "First defender", DefenceReady = "Ready";
    public const string Battle = "Fight", OwnUnits = "Own units";
    public const string OrderBoard = "OrderBoard";

    public static string Spice(int id) => $"Spice {id}";

    /// <summary>A place for a guard.</summary>
    public static string DefenceSlot(int location) => $"Slot {location}";

    /// <summary>The button that crafts a super trooper.</summary>
    public static string Craft(int unit) => $"Craft {unit}";

    /// <summary>A fight in the list of an underground.</summary>
    public static string Fight(int id) => $"Fight {id}";

    /// <summary>The button that leads into a fight once it is chosen.</summary>
    public static string Attack(int id) => $"Attack {id}";
}

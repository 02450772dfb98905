using Velmor.Rules.Definitions;
using Velmor.Rules.Records;

namespace Velmor.Server.Domain;

/// <summary>
/// All that the server keeps of one player, stored as one record. The names of its members, and the names and numbers
/// of its enumerations, stand in players' files: whoever adds or changes one adds a step to <see cref="Storage.FileVersions"/>.
/// </summary>
public sealed class PlayerState
{
    public int Id { get; set; }
    public string Uuid { get; set; } = "";
    public string Name { get; set; } = "";
    public string FriendCode { get; set; } = "";

    /// <summary>0 while the player has no village.</summary>
    public int VillageId { get; set; }
    public int VillagesFounded { get; set; }

    /// <summary>The level that the player sees, from 1.</summary>
    public int Level { get; set; } = 1;
    public int Xp { get; set; }
    public int Rubies { get; set; }
    public int SkillPoints { get; set; }

    /// <summary>The program with which the player has changed something last; none if it had missed what another one did.</summary>
    public Guid Program { get; set; }

    /// <summary>The number of that change: whoever has read a record with a lower one has missed it.</summary>
    public long Changed { get; set; }

    /// <summary>Everything that lies in a storage: goods, units, spells, gold, tokens, speed-ups, icons and the like.</summary>
    public Dictionary<int, int> Items { get; set; } = [];
    public SortedSet<int> Slots { get; set; } = [];

    /// <summary>By location.</summary>
    public SortedDictionary<int, Building> Buildings { get; set; } = [];
    public SortedDictionary<int, Guard> Guards { get; set; } = [];

    public Dictionary<int, int> Techs { get; set; } = [];
    public Dictionary<int, Skill> Skills { get; set; } = [];
    public SortedSet<int> Recipes { get; set; } = [];
    public Dictionary<int, Quest> Quests { get; set; } = [];
    public Dictionary<int, Fight> Fights { get; set; } = [];

    /// <summary>The fights whose mine has been built.</summary>
    public SortedSet<int> Mines { get; set; } = [];
    public Dictionary<int, int> Counters { get; set; } = [];
    public Dictionary<string, Deck> Decks { get; set; } = [];
    public Statistics Statistics { get; set; } = new();

    /// <summary>By dock.</summary>
    public SortedDictionary<int, Ship> Ships { get; set; } = [];
    public Stall Stall { get; set; } = new();
    public TraderVisit Trader { get; set; } = new();

    /// <summary>Of the merchants who know the way here.</summary>
    public SortedDictionary<TraderType, TradeShip> TradeShips { get; set; } = [];
    public DailyTasks Tasks { get; set; } = new();

    /// <summary>Oldest first.</summary>
    public List<Claim> Claims { get; set; } = [];
    public FilmDay? Films { get; set; }

    /// <summary>The latest film ended no earlier than this.</summary>
    public int FilmEnd { get; set; }

    /// <summary>Attacks on the world map that are paid for and have not begun yet.</summary>
    public int MapAttacks { get; set; }

    /// <summary>The stars of the strongest monster that was beaten on the world map.</summary>
    public int MonsterStars { get; set; }

    /// <summary>The latest fights against the computer, oldest first.</summary>
    public List<Sortie> Sorties { get; set; } = [];

    /// <summary>When the last of them counted; in a new village, when it was founded.</summary>
    public int LastFight { get; set; }

    /// <summary>The ship that is here, or expected; null until pirates hear of the village.</summary>
    public Visit? Pirates { get; set; }

    /// <summary>What raiders took last.</summary>
    public RaidResult? LastRaid { get; set; }

    public SortedSet<int> Friends { get; set; } = [];

    /// <summary>Those whom the player would like as friends, and since when.</summary>
    public Dictionary<int, int> Asked { get; set; } = [];

    /// <summary>With whom the player is no longer friends, and since when.</summary>
    public Dictionary<int, int> Partings { get; set; } = [];

    /// <summary>Records of older servers name them alone.</summary>
    public IEnumerable<int> Parted { set => Partings = value.ToDictionary(static player => player, static _ => 0); }

    /// <summary>Oldest first.</summary>
    public List<Letter> Letters { get; set; } = [];
    public long LettersWritten { get; set; }
    public int NeighboursMet { get; set; }

    /// <summary>When the next neighbour may come by.</summary>
    public int NextNeighbour { get; set; }

    /// <summary>The attack on somebody else that has begun last.</summary>
    public Assault? Assault { get; set; }

    /// <summary>When the balloon brings its next prize.</summary>
    public int NextBalloon { get; set; }

    /// <summary>When the wheel has a free spin again.</summary>
    public int NextSpin { get; set; }
    public bool HasSpun { get; set; }

    /// <summary>When each film of the shop can be watched again.</summary>
    public Dictionary<int, int> NextFilms { get; set; } = [];
}

public enum BuildingStatus
{
    Idle = 0,
    /// <summary>Makes what the player ordered.</summary>
    Producing = 1,
    /// <summary>Makes goods by itself.</summary>
    Working = 2,
    /// <summary>Under construction while the level is 0.</summary>
    Upgrading = 3,
    Researching = 4,
}

public sealed class Building
{
    public int Id { get; set; }
    public int Location { get; set; }

    /// <summary>From 0, as the definitions' lists count. An upgrade raises it at its start.</summary>
    public int Level { get; set; }
    public BuildingStatus Status { get; set; }

    /// <summary>End of the construction or upgrade; start of the cycle while <see cref="BuildingStatus.Working"/>.</summary>
    public int Time { get; set; }

    /// <summary>In the order in which they end.</summary>
    public List<Job> Jobs { get; set; } = [];

    public int FinishedLevels => Status == BuildingStatus.Upgrading ? Level : Level + 1;
}

/// <summary>One ordered piece, or a research.</summary>
public sealed record Job(int Id, int Amount, int End);

/// <summary>What guards the village at one place, or the player's avatar.</summary>
public sealed record Guard(int Item, int Amount);

public sealed class Skill
{
    public int Level { get; set; }
    public int Points { get; set; }
}

public sealed class Quest
{
    public bool Collected { get; set; }
    public int Progress { get; set; }
    public GeneralMeta? Start { get; set; }
}

public sealed record Fight(int Amount, int Type);

public sealed class Deck
{
    /// <summary>Unit to level.</summary>
    public Dictionary<int, int> Units { get; set; } = [];
    public int Spell { get; set; }
}

public sealed class Statistics
{
    public int Won { get; set; }
    public int Lost { get; set; }
    public int Drawn { get; set; }

    /// <summary>The standing in the league.</summary>
    public int Points { get; set; }

    /// <summary>What the units of each kind did in all fights.</summary>
    public Dictionary<int, BulkUnitStats> Units { get; set; } = [];
}

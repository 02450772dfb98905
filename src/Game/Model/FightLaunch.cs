using System.Numerics;
using Velmor.Engine.Scenes;
using Velmor.Rules.Fight;
using Zurazar;

namespace Velmor.Model;

/// <summary>
/// The fight that the player prepares for or is in, from its choice until the way home. What launches a fight fills it in;
/// between fights it names none.
/// </summary>
public sealed class FightLaunch
{
    public const int NoFight = -1;

    static FightLaunch() => GameLoop.OnReset(Clear);

    private FightLaunch()
    {
    }

    public static FightLaunch Current { get; private set; } = new();

    public FightTypeEnum Type { get; set; } = FightTypeEnum.Arena;

    /// <summary>As the fight itself numbers it; the island has numbers of its own, see <see cref="FightIds.OfIsland"/>.</summary>
    public int FightId { get; set; } = NoFight;

    /// <summary>What the server and the other player call the fight.</summary>
    public string Action { get => field ?? Type.ToString(); set; }

    /// <summary>It has begun, against the computer on this machine.</summary>
    public bool IsLocal { get; set; }

    /// <summary>Names this fight, once it has begun, in everything that the server is told of it.</summary>
    public string Key { get; set; } = "";

    /// <summary>When it began, as <see cref="GameTime"/> counts.</summary>
    public int Began { get; set; }

    /// <summary>Ends with whether the server knows that it has begun.</summary>
    public Task<bool> Announced { get; set; } = Task.FromResult(false);

    /// <summary>Fought by the rules of lanes: troops obey, and each card is played once.</summary>
    public bool IsInLanes { get; set; }

    /// <summary>A script teaches in this fight: it deals the cards and brings the enemies.</summary>
    public bool IsLed { get; set; }

    /// <summary>The player's units in the order of the garrison's slots.</summary>
    public List<int> Cards { get; set; } = [];

    /// <summary>Null takes the player's own levels.</summary>
    public List<int>? CardLevels { get; set; }

    public int Spell { get; set; } = -1;

    /// <summary>The opponent of a custom fight.</summary>
    public CustomFight? Custom { get; set; }

    /// <summary>The enemy that the world map or the pirates bring along.</summary>
    public List<(int Kind, int Level)> EnemyUnits { get; set; } = [];

    /// <summary>The spell of that enemy; -1 for none.</summary>
    public int EnemySpell { get; set; } = -1;

    /// <summary>How many units of a kind the pirates have.</summary>
    public Dictionary<int, int> EnemyLimits { get; set; } = [];

    /// <summary>Empty for an opponent who is known by the kind of the fight.</summary>
    public string OpponentName { get; set; } = "";

    public int OpponentAvatar { get; set; }

    /// <summary>The player who has agreed on a friendly fight; 0 for somebody whom the computer plays.</summary>
    public int Friend { get; set; }

    /// <summary>What a win brings.</summary>
    public List<GameEntity> Rewards { get; set; } = [];

    /// <summary>What quests know a win by.</summary>
    public int[] Tokens { get; set; } = [];

    /// <summary>Called once the fight is won, before anybody is told.</summary>
    public Action? Won { get; set; }

    /// <summary>Called with whether the fight was won, as soon as it is decided.</summary>
    public Action<bool>? Decided { get; set; }

    /// <summary>Where the player looked on the island when the fight began.</summary>
    public Vector2? ViewBefore { get; set; }

    /// <summary>Chooses a fight. Nothing is left of the one before.</summary>
    public static FightLaunch Begin(FightTypeEnum type, int fightId) => Current = new() { Type = type, FightId = fightId };

    public static void Clear() => Current = new();
}

using System.Globalization;
using System.Text.Json.Serialization;

namespace Velmor.Rules.Definitions;

/// <summary>
/// A unit. The plain statistics hold at level 0, the lvl_ ones at level <see cref="maxlevel"/>; the capitalised
/// properties compute what holds at <see cref="current_level"/>.
/// </summary>
public sealed class Unit_Conf
{
    /// <summary>The level a record stands for when it names none: the one its owner has reached.</summary>
    public const int OwnersLevel = -1;

    /// <summary>
    /// Tells the player's level of a unit id. The client sets it; whoever has no single player, such as the server,
    /// asks <see cref="AtLevel"/> instead.
    /// </summary>
    public static Func<int, int> LevelOfPlayer { get; set; } = _ => 0;

    private string _typeText = "";

    public bool super { get; set; }
    public bool flying { get; set; }
    public bool alternating_attacks { get; set; }
    public bool dieonattack { get; set; }
    public bool ignore_flying { get; set; }
    public bool ignore_ground { get; set; }
    public bool ignore_gate { get; set; }
    public int id { get; set; }
    [NotAuthored] public int current_level { get; set; } = OwnersLevel;
    public int maxhp { get; set; }
    public int energy { get; set; }
    [NotAuthored] public int typeid { get; set; }
    public int maxlevel { get; set; }
    public int numberofunits { get; set; }
    [NotAuthored] public int[] counters { get; set; } = [];
    public float spawn_time { get; set; }
    public float aoe { get; set; }
    public float damage { get; set; }
    public float agrorange { get; set; }
    public float movespeed { get; set; }

    /// <summary>Lifetime in seconds of a unit that ends itself; 0 is unlimited.</summary>
    public float timealive { get; set; }
    public float attackrange { get; set; }
    public float attackspeed { get; set; }
    public float projectilespeed { get; set; }
    [NotAuthored] public float[] countersCoefs { get; set; } = [];
    public string name { get; set; } = "";

    /// <summary>"MultyUseCard", "Healer", "Boss", "Bomber", "Kamikaze", "Spawner", "TwoRanges", "Burst", "Comrade" or nothing.</summary>
    public string special { get; set; } = "";
    public string attacktype { get; set; } = "";
    public float lvl_aoe { get; set; }
    public float lvl_maxhp { get; set; }
    public float lvl_damage { get; set; }
    public float lvl_agrorange { get; set; }
    public float lvl_movespeed { get; set; }
    public float lvl_attackrange { get; set; }
    public float lvl_attackspeed { get; set; }
    public float lvl_numberofunits { get; set; }
    [NotAuthored] public float lvl_energy { get; set; }
    public UnitMetaDataAlternateAttack alternateattack { get; set; } = new();
    public UnitMetaDataSpawnData spawndata { get; set; } = new();

    /// <summary>The class by name. Setting it also sets <see cref="typeE"/>.</summary>
    public string type
    {
        get => _typeText;
        set
        {
            _typeText = value;
            typeE = Enum.TryParse(value, out UnitTypeE parsed) ? parsed : UnitTypeE.None;
        }
    }

    [JsonIgnore] public UnitTypeE typeE { get; set; }
    [NotAuthored] public bool levelSet { get; set; }

    [JsonIgnore] public int Maxhp { get => (int)AtCurrentLevel(maxhp, lvl_maxhp); set => maxhp = value; }
    [JsonIgnore] public int Numberofunits { get => (int)AtCurrentLevel(numberofunits, lvl_numberofunits); set => numberofunits = value; }
    [JsonIgnore] public float Aoe { get => AtCurrentLevel(aoe, lvl_aoe); set => aoe = value; }
    [JsonIgnore] public float Damage => AtCurrentLevel(damage, lvl_damage);
    [JsonIgnore] public float Agrorange { get => AtCurrentLevel(agrorange, lvl_agrorange); set => agrorange = value; }
    [JsonIgnore] public float Movespeed { get => AtCurrentLevel(movespeed, lvl_movespeed); set => movespeed = value; }
    [JsonIgnore] public float Attackrange { get => AtCurrentLevel(attackrange, lvl_attackrange); set => attackrange = value; }
    [JsonIgnore] public float Attackspeed { get => AtCurrentLevel(attackspeed, lvl_attackspeed); set => attackspeed = value; }

    /// <summary>A copy of its own, fixed at a level.</summary>
    public Unit_Conf AtLevel(int level)
    {
        var copy = (Unit_Conf)MemberwiseClone();
        copy.counters = [.. counters];
        copy.countersCoefs = [.. countersCoefs];
        copy.alternateattack = alternateattack.Copy();
        copy.spawndata = spawndata.Copy();
        copy.current_level = level;
        return copy;
    }

    /// <summary>The value between two ends for a level, in single precision: rounding shows in the truncated figures.</summary>
    public float CalculateValue(float minValue, float maxValue, float level)
    {
        if (level == OwnersLevel)
            level = LevelOfPlayer(id);
        if (maxlevel == 0)
            return minValue;
        float share = level / maxlevel;
        float span = maxValue - minValue;
        return span * share + minValue;
    }

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"unit {id} {name}");

    private float AtCurrentLevel(float bottom, float top) => CalculateValue(bottom, top, current_level);
}

using Velmor.Engine;
using Zurazar;

namespace Velmor.Developer;

/// <summary>The opponent of a village or ship attack.</summary>
public sealed class EnemyBOT
{
    private int _enemyId;

    /// <summary>For a village attack the village's id.</summary>
    public int EnemyID
    {
        get => _enemyId;
        set
        {
            _enemyId = value;
            Log.Info($"EnemyID is now {value}");
        }
    }

    public int EnemyLvl { get; set; }
    public string EnemyName { get; set; } = "";
    public List<DeckDataUnit> enemyUnits { get; set; } = [];
    public List<DeckDataUnit> enemySpells { get; set; } = [];
    public int EnemyGold { get; set; }
    public int EnemyRubies { get; set; }

    /// <summary>What a win grants.</summary>
    public List<GameEntity> Loot { get; set; } = [];
    public bool scouted { get; set; }
}

/*
 * Shows one enemy in a panel whose content depends on whether it has been scouted. The constructor
 * builds the fixed widgets, and GenerateUI fills in what varies: the scout button's text, both
 * prices and either a question mark or the tiles for defenders and loot. Scout runs a timed bar,
 * sets the flag on the enemy and calls GenerateUI again. The flag lives on the EnemyBOT handed in,
 * so another panel for the same object opens already scouted. Fighting is left to the callback
 * given to the constructor.
 */
using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.World;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Developer;

/// <summary>
/// An enemy whom somebody else describes, with units, spells and loot of any kind. Scouts take their time here, and whoever
/// attacks without them pays more.
/// </summary>
public sealed class IslandControler : Panel
{
    private const float ScoutingSeconds = 2;
    private const int BlindAttack = 3;

    /// <summary>
    /// Loot ids that LootTile draws as a plain grey tile: the first list for every enemy, the
    /// second only for enemies that are not monsters.
    /// </summary>
    private static readonly int[] s_withoutPicture = [6100, 6200], s_bosses = [6118, 6123, 6127];

    private readonly EnemyBOT _enemy;
    private readonly bool _isMonster;
    private readonly Column _findings = new() { Gap = 8, Grow = 1 };
    private readonly Label _hint = new(Vars.read_lok("map_unknown"), Theme.Small) { Active = false, Wraps = true, TextAlign = Align.Center };
    private readonly ProgressBar _bar = new(0, Theme.Teal) { Height = 22, Active = false };
    private readonly Button _scout;
    private readonly Button _attack;

    /// <param name="isMonster">Monsters show no gold and rubies, but bosses among their loot.</param>
    /// <param name="attack">Called when the player wants to fight.</param>
    public IslandControler(EnemyBOT enemy, bool isMonster, Action attack) : base(enemy.EnemyName)
    {
        (_enemy, _isMonster) = (enemy, isMonster);
        (Width, Height) = (640, 470);
        _scout = new Button { Name = "Scout", MinWidth = 170, MinHeight = 56, Kind = ButtonKind.Lead, PriceIcon = $"{KingSoup.Id}", Clicked = Scout };
        _attack = new Button(Vars.read_lok("map_attack"), ButtonKind.Fight)
        {
            Name = "Attack",
            Sound = "NewAttackAudio",
            MinWidth = 170,
            MinHeight = 56,
            PriceIcon = $"{KingSoup.Id}",
            Clicked = attack,
        };
        var head = new Row { Gap = 14, Pack = Align.Center, Children = { new NameTag("", enemy.EnemyLvl) } };
        if (!isMonster)
        {
            head.Add(new CounterPill($"{PlayerData.rubinID}", enemy.EnemyRubies));
            head.Add(new CounterPill($"{PlayerData.goldID}", enemy.EnemyGold));
        }
        Add(head);
        Add(_findings);
        Add(_hint);
        Add(_bar);
        Add(new Row { Gap = 14, Pack = Align.Center, Children = { _scout, _attack } });
        GenerateUI();
    }

    /// <summary>
    /// Runs once from the constructor and again after scouting, so it sets both buttons anew and
    /// clears the old findings before adding any. Without the clearing, the question mark would
    /// stay above the tiles.
    /// </summary>
    private void GenerateUI()
    {
        bool isScouted = _enemy.scouted;
        (_scout.Enabled, _scout.Text, _scout.Price) = (!isScouted, Vars.read_lok(isScouted ? "map_scouted" : "map_scout"), isScouted ? null : KingSoup.ToScout);
        _attack.Price = isScouted ? KingSoup.ToAttack : BlindAttack;
        _findings.DestroyChildren();
        if (!isScouted)
        {
            _findings.Add(new ItemTile("question", Theme.Rgb(0xB9A88C), 110) { AlignX = Align.Center });
            return;
        }
        // An id of 0 marks an empty place and gets no tile. Units come first and spells follow in
        // the same grid.
        AddTiles("map_defenders", _enemy.enemyUnits.Concat(_enemy.enemySpells).Where(unit => unit.id != 0).Select(unit => Tiles.Explained(unit.id, 62)));
        AddTiles("map_loot", _enemy.Loot.Where(loot => loot.ID != 0).Select(LootTile));
    }

    private void AddTiles(string title, IEnumerable<ItemTile> tiles)
    {
        var grid = new Grid(8) { Gap = 8 };
        foreach (var tile in tiles)
            grid.Add(tile);
        _findings.Add(new Label(Vars.read_lok(title), Theme.Heading));
        _findings.Add(grid);
    }

    /// <summary>
    /// Loot 6118 shows as a grey tile on a ship, but with its picture and amount on a monster; 6100
    /// is grey on both.
    /// </summary>
    private ItemTile LootTile(GameEntity loot) => s_withoutPicture.Contains(loot.ID) || !_isMonster && s_bosses.Contains(loot.ID)
        ? new ItemTile("", SKColors.Gray, 62)
        : Tiles.Explained(loot.ID, 62, loot.Amount.Grouped());

    private void Scout()
    {
        // Disabled at once, so that a second press cannot start another run while the bar fills.
        // GenerateUI keeps it disabled afterwards, because the enemy then counts as scouted.
        _scout.Enabled = false;
        _bar.Active = true;
        AudioContorller.PlayScoutSound();
        Motion.Run(_bar, ScoutingSeconds, share =>
        {
            _bar.Value = share;
            // With linear easing over two seconds, the hint appears after about one second and
            // stays until the bar is full.
            _hint.Active = share > 0.5f;
        }, () =>
        {
            _hint.Active = _bar.Active = false;
            // Has to be set before GenerateUI, which reads it to choose between the question mark
            // and the tiles.
            _enemy.scouted = true;
            GenerateUI();
            Confetti.Burst(this, new(Size.Width / 2, Size.Height / 2));
        }, Eases.Linear);
    }
}

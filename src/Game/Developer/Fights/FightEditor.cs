/*
 * Lets a developer compose both sides of a fight and start it or copy it as a definition. Tiles
 * add units to the list of the side chosen last, and each change to the lists ends in Refresh,
 * which rebuilds both rows from them. The typed fields stay plain text until a button is pressed:
 * Read then parses them into CustomFightData and hands it on with a copy of the enemies. Run
 * builds on Read for the two buttons that begin a fight, and saves the data first, so that Load
 * can fill the form from it later.
 */
using System.Globalization;
using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Developer;

/// <summary>Puts any fight together: both sides' units, levels and spells, the arena and the computer's pace.</summary>
internal sealed class FightEditor : Panel
{
    /// <summary>
    /// Deck limits one's own side and an enemy with a deck, LongestSequence an enemy in sequence.
    /// Unlimited has to equal the 999 that CustomFightData gives to loaded units, because Show
    /// compares with it to hide the amount.
    /// </summary>
    private const int Deck = 8, LongestSequence = 16, Unlimited = 999, UnitsInRow = 14;
    private const float Tile = 54;

    /// <summary>
    /// Range takes a start and a count, so these are 6101 to 6116, 6118 to 6123 and 6125 to 6130;
    /// 6117 and 6124 are left out.
    /// </summary>
    private static readonly int[] s_units = [.. Enumerable.Range(6101, 16), .. Enumerable.Range(6118, 6), .. Enumerable.Range(6125, 6)];

    private readonly List<EditedUnit> _own = [], _enemies = [];
    private readonly Row _ownRow = new() { Gap = 8, MinHeight = Tile }, _enemyRow = new() { Gap = 8, MinHeight = Tile };
    private readonly Button _ownSide, _enemySide, _kind;
    private readonly TextInput _level = Number("Level", "0"), _amount = Number("Amount", "");
    /// <summary>
    /// Keyed by the names that CustomFightData reads and writes. Only the arena starts with a
    /// value; a blank field means that nothing was chosen.
    /// </summary>
    private readonly Dictionary<string, TextInput> _fields =
        FightField.All.ToDictionary(static name => name, static name => Number(name, name == FightField.Arena ? "0" : ""));
    /// <summary>
    /// Tells why a press on a button did not go through; Read empties it before each new attempt.
    /// </summary>
    private readonly Label _refusal = new("", Theme.Small with { Color = Theme.Missing }) { Grow = 1 };

    private bool _isForEnemy;
    private bool _isDeck = true;

    public FightEditor() : base("Fight")
    {
        Width = 1060;
        _ownSide = new Button("You") { Width = 120, Clicked = () => ChooseSide(isForEnemy: false) };
        _enemySide = new Button("Enemy") { Width = 120, Clicked = () => ChooseSide(isForEnemy: true) };
        _kind = new Button("", ButtonKind.Quiet) { Name = "Kind", Width = 130, FontSize = 14, Clicked = () => ChooseKind(!_isDeck) };
        var units = new Grid(UnitsInRow) { Gap = 10 };
        // Only units with a definition get a tile, so AddUnit is not offered an unknown kind.
        foreach (int unit in s_units.Where(Vars.MetaUnitsD.ContainsKey))
            units.Add(new ItemTile($"{unit}", size: Tile) { Name = $"Unit {unit}", Clicked = () => AddUnit(unit) });
        Add(new Row { Gap = 12, Children = { _ownSide, _ownRow } });
        Add(new Row { Gap = 12, Children = { _enemySide, _enemyRow } });
        Add(new Box(BoxLook.Inset)
        {
            Padding = 10,
            Gap = 10,
            Children = { units, new Row { Gap = 10, Children = { Label("Level"), _level, Label("Amount"), _amount, _kind } } },
        });
        var fields = new Grid(4) { Gap = 10 };
        foreach (var (name, field) in _fields)
            fields.Add(new Row { Gap = 8, Children = { Label(name), field } });
        Add(fields);
        Confirm = new Button("Fight", ButtonKind.Fight) { Name = "Fight", Clicked = () => Run((data, enemies) => FightTrial.Begin(data, enemies)) };
        Add(new Row
        {
            Gap = 10,
            Children =
            {
                _refusal,
                new Button("The last one", ButtonKind.Quiet) { Clicked = Load },
                new Button("Copy as a definition", ButtonKind.Quiet)
                {
                    Clicked = () => Read(static (data, enemies) => Findings.Copy(data.Definition(enemies))),
                },
                new Button("Lane fight", ButtonKind.Fight)
                {
                    Name = "Lane fight",
                    Clicked = () => Run((data, enemies) => FightTrial.BeginLanes(data, enemies).LogFailure()),
                },
                Confirm,
            },
        });
        // These set the look of the side buttons and the text of the kind button, which were made
        // without them, so they have to come after the widgets exist.
        ChooseSide(isForEnemy: false);
        ChooseKind(isDeck: true);
    }

    private static TextInput Number(string name, string text) => new() { Name = name, Text = text, Width = 90, MinWidth = 60, Height = 36 };

    private static Label Label(string text) => new(text, Theme.Small with { Size = 14 }) { Width = 104 };

    /// <summary>
    /// Moves no units; it only decides which list the next tile adds to, and highlights that side.
    /// </summary>
    private void ChooseSide(bool isForEnemy)
    {
        _isForEnemy = isForEnemy;
        _ownSide.Kind = isForEnemy ? ButtonKind.Quiet : ButtonKind.Chosen;
        _enemySide.Kind = isForEnemy ? ButtonKind.Chosen : ButtonKind.Quiet;
    }

    /// <summary>
    /// A deck has no amounts and holds 8 units, so a sequence of 12 loses its last 4 here.
    /// Switching back does not return them.
    /// </summary>
    private void ChooseKind(bool isDeck)
    {
        _isDeck = isDeck;
        _kind.Text = isDeck ? "Plays a deck" : "In sequence";
        _amount.Enabled = !isDeck;
        if (isDeck && _enemies.Count > Deck)
            _enemies.RemoveRange(Deck, _enemies.Count - Deck);
        Refresh();
    }

    private void AddUnit(int unit)
    {
        var side = _isForEnemy ? _enemies : _own;
        int room = _isForEnemy && !_isDeck ? LongestSequence : Deck;
        // A room of Deck size also tells that the side plays a deck, where each kind may come only
        // once. In a sequence the same kind can be added again, up to 16 entries in all.
        if (side.Count >= room || (room == Deck && side.Exists(each => each.Kind == unit)))
            return;
        // A level that can't be read counts as 0, an amount as unlimited.
        side.Add(new(unit, ReadOr(_level, 0), ReadOr(_amount, Unlimited)));
        Refresh();
    }

    private void Refresh()
    {
        Show(_ownRow, _own);
        Show(_enemyRow, _enemies);
    }

    /// <summary>A press takes a unit out again.</summary>
    private void Show(Row row, List<EditedUnit> side)
    {
        // The row is built anew from the list, so the old tiles have to go first or they would
        // show twice.
        row.DestroyChildren();
        foreach (var unit in side)
        {
            // Tiles shrink to 0.8 of their size above 8 units, which only a sequence reaches. A
            // unit of level 3 that comes twice reads "3 x2"; in a deck, on one's own side or
            // without a limit, the level stands alone.
            row.Add(new ItemTile($"{unit.Kind}", size: side.Count > Deck ? Tile * 0.8f : Tile)
            {
                Count = _isDeck || side == _own || unit.Amount == Unlimited ? $"{unit.Level}" : $"{unit.Level} x{unit.Amount}",
                Clicked = () =>
                {
                    side.Remove(unit);
                    Refresh();
                },
            });
        }
    }

    private void Load()
    {
        // With nothing readable stored, the form stays as it is.
        if (CustomFightData.Load() is not { } data)
            return;
        _own.Clear();
        _own.AddRange(data.OwnUnits());
        _enemies.Clear();
        _enemies.AddRange(data.EnemyUnits());
        foreach (var (name, text) in data.Fields())
            _fields[name].Text = text;
        // Comes last, since it cuts the new list to size if need be and draws both rows from what
        // was just loaded.
        ChooseKind(data.isDeck);
    }

    /// <summary>
    /// The check for an empty side runs inside Read, so a mistyped number is reported before it.
    /// Saving precedes the start, so the choice can be loaded again even if the fight fails to
    /// begin.
    /// </summary>
    private void Run(Action<CustomFightData, IReadOnlyList<EditedUnit>> begin) => Read((data, enemies) =>
    {
        if (_own.Count == 0)
        {
            _refusal.Text = "Nobody fights for you.";
            return;
        }
        data.Save();
        Close();
        begin(data, enemies);
    });

    private void Read(Action<CustomFightData, IReadOnlyList<EditedUnit>> use)
    {
        try
        {
            _refusal.Text = "";
            // The enemies are copied because fights and their buttons keep the list, while the
            // editor goes on changing its own. The action runs inside the try as well, so a format
            // error it throws at once is shown here, too.
            use(CustomFightData.Read(_isDeck, _own, _enemies, _fields.ToDictionary(static field => field.Key, static field => field.Value.Text)),
                [.. _enemies]);
        }
        catch (Exception error) when (error is FormatException or OverflowException)
        {
            _refusal.Text = error.Message;
        }
    }

    /// <summary>
    /// Unlike the fields that Read parses, these never refuse: "", "x" and "-1" all give the
    /// fallback.
    /// </summary>
    private static int ReadOr(TextInput field, int otherwise) =>
        int.TryParse(field.Text, CultureInfo.InvariantCulture, out int number) && number >= 0 ? number : otherwise;
}

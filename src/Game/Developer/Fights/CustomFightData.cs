/*
 * Carries the fight editor's choices between the form, the stored settings and the fights begun
 * from them. Read turns typed text and unit lists into a record, Save and Load pass it through
 * JSON under one key, and Fields, OwnUnits and EnemyUnits turn it back into what the form shows.
 * Opponent and Definition describe the enemy's side for a fight and for the clipboard; both take
 * the enemies as an argument, because the record holds only those of a deck. An optional number is
 * kept beside a flag that tells whether it was typed, so a zero is not mistaken for a blank field.
 */
using System.Globalization;
using System.Text.Json;
using Velmor.Engine;
using Velmor.Rules;
using Velmor.Rules.Definitions;
using Velmor.Rules.Fight;

namespace Velmor.Developer;

/// <summary>What the fight editor remembers of the last fight. The enemies of a sequence are not among it.</summary>
internal sealed record CustomFightData
{
    /// <summary>
    /// The one slot for the last fight: a save replaces what the save before it left.
    /// </summary>
    private const string Key = "customFightSettings";

    /// <summary>The amount of a unit that comes as often as it likes.</summary>
    private const int Unlimited = 999;

    /// <summary>
    /// Seconds written into a definition when none were typed. Opponent passes null in that case
    /// instead.
    /// </summary>
    private const int DefinitionDuration = 180;

    public bool isDeck { get; init; } = true;
    /// <summary>
    /// -1 stands for no spell. Fields shows a spell only above 0, so -1 comes back as a blank
    /// field, which Read turns into -1 again.
    /// </summary>
    public int CustomEnemySpell { get; init; } = -1;
    public int CustomPlayerSpell { get; init; } = -1;
    /// <summary>
    /// Null when the enemy plays a sequence; Read fills it, and the levels beside it, only for a
    /// deck.
    /// </summary>
    public int[]? CustomDeckEnemyIds { get; init; }
    public int[] CustomPlayerUnitIds { get; init; } = [];
    public int[]? CustomPlayerEnemyAmounts { get; init; }
    public int[] CustomPlayerLevels { get; init; } = [];
    public int[]? CustomDeckEnemyLevels { get; init; }
    public bool UsesCustomFightDuration { get; init; }
    public bool UsesCustomEnergyIncrease { get; init; }
    public bool usesCustomReactionTime { get; init; }
    public int AiType { get; init; }
    /// <summary>
    /// Milliseconds: FightTrial.BeginLanes divides the sum of both bounds by 2000 to get their mean
    /// in seconds. Both are -1 while no reaction time is set.
    /// </summary>
    public int customMinReactionTime { get; init; }
    public int customMaxReactionTime { get; init; }
    public int CustomFightDuration { get; init; }
    public float CustomEnergyIncrease { get; init; }
    public float CustomEnemyHP { get; init; }
    public bool UsesCustomHP { get; init; }
    public int fId { get; init; }

    /// <summary>Nothing where nothing readable is stored.</summary>
    public static CustomFightData? Load()
    {
        // A missing or empty text gives null silently, while text that is no valid JSON gives null
        // and a warning. The editor therefore needs only one check for null before it fills its
        // form.
        try
        {
            return StoredSettings.GetText(Key) is { Length: > 0 } text ? GameJson.Read<CustomFightData>(text) : null;
        }
        catch (JsonException error)
        {
            Log.Warning($"The last custom fight is unreadable: {error.Message}");
            return null;
        }
    }

    public void Save() => StoredSettings.Set(Key, GameJson.Write(this));

    /// <summary>
    /// A null reaction, duration or gate strength says that nothing was typed, so each flag has to
    /// be tested before its value is used. The type is written with its namespace because the
    /// property AiType hides the short name here.
    /// </summary>
    public CustomFight Opponent(IEnumerable<EditedUnit> enemies) => new()
    {
        Type = isDeck ? Rules.Fight.AiType.Deck : Rules.Fight.AiType.CyclicSequence,
        Enemies = [.. enemies.Select(static enemy => (enemy.Kind, enemy.Level, enemy.Amount))],
        EnemySpell = CustomEnemySpell,
        Reaction = usesCustomReactionTime ? (customMinReactionTime, customMaxReactionTime) : null,
        Duration = UsesCustomFightDuration ? CustomFightDuration : null,
        EnemyHp = UsesCustomHP ? CustomEnemyHP : null,
    };

    /// <summary>The enemy's side as the game's definitions have it.</summary>
    public string Definition(IEnumerable<EditedUnit> enemies) => GameJson.Write(new Fight_Conf
    {
        id = -1,
        ai_type = isDeck ? "deck" : "sequence",
        duration = UsesCustomFightDuration ? CustomFightDuration : DefinitionDuration,
        units = [.. enemies.Select(enemy => new ConfigUnit { id = enemy.Kind, level = enemy.Level, amount = isDeck ? 0 : enemy.Amount })],
        enemyHp = UsesCustomHP ? CustomEnemyHP : 0,
    });

    /// <summary>Reads the fields of the editor.</summary>
    /// <exception cref="FormatException">One of them is no number.</exception>
    public static CustomFightData Read(bool isDeck, IReadOnlyList<EditedUnit> own,
        IReadOnlyList<EditedUnit> enemies, IReadOnlyDictionary<string, string> fields)
    {
        // Null means a blank field from here on. The fields are looked up by name, so the
        // dictionary must hold each FightField that is read, even where its text is empty. A
        // number too large for an int throws OverflowException, which callers have to expect
        // beside FormatException.
        int? from = Whole(FightField.ReactionFrom), to = Whole(FightField.ReactionTo), duration = Whole(FightField.Duration);
        float? energy = Real(FightField.EnergyTime), gate = Real(FightField.EnemyGate);
        // A reaction time needs both bounds; with only one typed, neither counts.
        bool reacts = from is not null && to is not null;
        // The upper bound is raised to the lower one where it lies below: 3000 and 1000 become
        // 3000 to 3000. Enemies of a sequence are left out as null, and so is their spell, as -1.
        return new()
        {
            isDeck = isDeck,
            CustomPlayerUnitIds = [.. own.Select(static unit => unit.Kind)],
            CustomPlayerLevels = [.. own.Select(static unit => unit.Level)],
            CustomPlayerSpell = Whole(FightField.OwnSpell) ?? -1,
            CustomDeckEnemyIds = isDeck ? [.. enemies.Select(static unit => unit.Kind)] : null,
            CustomDeckEnemyLevels = isDeck ? [.. enemies.Select(static unit => unit.Level)] : null,
            CustomEnemySpell = isDeck ? Whole(FightField.EnemySpell) ?? -1 : -1,
            usesCustomReactionTime = reacts,
            customMinReactionTime = reacts ? from!.Value : -1,
            customMaxReactionTime = reacts ? Math.Max(from!.Value, to!.Value) : -1,
            UsesCustomFightDuration = duration is not null,
            CustomFightDuration = duration ?? 0,
            UsesCustomEnergyIncrease = energy is not null,
            CustomEnergyIncrease = energy ?? 0,
            UsesCustomHP = gate is not null,
            CustomEnemyHP = gate ?? 0,
            fId = Whole(FightField.Arena) ?? 0,
        };

        // Blank or only spaces gives null, " 12 " gives 12, and "abc" throws.
        int? Whole(string field) => fields[field].Trim() is { Length: > 0 } text ? int.Parse(text, CultureInfo.InvariantCulture) : null;

        // Takes a decimal comma as well as a point: "1,5" reads as 1.5. A comma is thus no
        // thousands separator, and "1,000" reads as 1.
        float? Real(string field) => fields[field].Trim() is { Length: > 0 } text ? float.Parse(text.Replace(',', '.'), CultureInfo.InvariantCulture) : null;
    }

    /// <summary>
    /// The reverse of Read: a value whose flag is off becomes an empty text, which Read turns into
    /// null again. The arena has no flag and is shown even when it is 0.
    /// </summary>
    public Dictionary<string, string> Fields() => new()
    {
        [FightField.OwnSpell] = Text(CustomPlayerSpell, CustomPlayerSpell > 0),
        [FightField.EnemySpell] = Text(CustomEnemySpell, CustomEnemySpell > 0),
        [FightField.Arena] = Text(fId, true),
        [FightField.Duration] = Text(CustomFightDuration, UsesCustomFightDuration),
        [FightField.EnergyTime] = Text(CustomEnergyIncrease, UsesCustomEnergyIncrease),
        [FightField.EnemyGate] = Text(CustomEnemyHP, UsesCustomHP),
        [FightField.ReactionFrom] = Text(customMinReactionTime, usesCustomReactionTime),
        [FightField.ReactionTo] = Text(customMaxReactionTime, usesCustomReactionTime),
    };

    /// <summary>
    /// Pairs kinds and levels by position and stops at the shorter list. Amounts of one's own units
    /// are not stored, so each gets the unlimited one.
    /// </summary>
    public IEnumerable<EditedUnit> OwnUnits() => CustomPlayerUnitIds.Zip(CustomPlayerLevels, static (kind, level) => new EditedUnit(kind, level, Unlimited));

    /// <summary>
    /// Gives nothing after a sequence, whose lists are null.
    /// </summary>
    public IEnumerable<EditedUnit> EnemyUnits() =>
        (CustomDeckEnemyIds ?? []).Zip(CustomDeckEnemyLevels ?? [], static (kind, level) => new EditedUnit(kind, level, Unlimited));

    /// <summary>
    /// Whole numbers are widened to float on the way in. The invariant culture writes a decimal
    /// point on any machine, as Real expects it.
    /// </summary>
    private static string Text(float value, bool isSet) => isSet ? value.ToString(CultureInfo.InvariantCulture) : "";
}

/// <param name="Amount">How often it comes in a sequence; 999 for no limit.</param>
internal sealed record EditedUnit(int Kind, int Level, int Amount);

/// <summary>The fields of the fight editor.</summary>
internal static class FightField
{
    /// <summary>
    /// Each text is both the label in the editor and the key under which Read and Fields find the
    /// value, so the two change together.
    /// </summary>
    public const string OwnSpell = "Your spell", EnemySpell = "Enemy's spell", Arena = "Arena (0-7)", Duration = "Seconds", EnergyTime = "Energy every",
        EnemyGate = "Enemy's gate", ReactionFrom = "Reacts after", ReactionTo = "at the latest";

    /// <summary>
    /// The editor makes one input for each name in this list. A field that Read looks up but that
    /// is missing here would throw KeyNotFoundException.
    /// </summary>
    public static readonly string[] All = [OwnSpell, EnemySpell, Arena, Duration, EnergyTime, EnemyGate, ReactionFrom, ReactionTo];
}

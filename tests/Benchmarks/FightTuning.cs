using System.Diagnostics;
using System.Globalization;
using System.Text.RegularExpressions;
using Velmor.Rules;
using Velmor.Rules.Definitions;
using Velmor.Rules.Fight;
using Zurazar;

namespace Velmor.Benchmarks;

/// <summary>
/// Changes authored fights step by step, troops and their levels, until practised, average and random players win them as
/// often as is wanted, and writes what it has found into the content. To be read afterwards: it knows nothing of good company.
/// </summary>
internal static partial class FightTuning
{
    private const int Times = 100, Tries = 90;

    /// <summary>Whoever is so near on the whole has arrived.</summary>
    private const float Near = 14;

    /// <summary>They have parts of their own to play, or are only made by others.</summary>
    private static readonly int[] s_others = [(int)CardTypeE.MeatballDevilVehicle, 6116, 6117, 6120, 6123, 6124, 6127];

    /// <param name="options">Fights, as 9605 or 9605-9615, and how long to go on, as "--minutes 20".</param>
    public static void Run(string[] options)
    {
        int minutes = options is [.., "--minutes", var number] ? int.Parse(number, CultureInfo.InvariantCulture) : 60;
        var ranges = options.TakeWhile(static option => option != "--minutes").Select(static option => option.Split('-').Select(int.Parse).ToArray()).ToList();
        string file = Path.Combine(ContentFolder.Path, "definitions", "fights.json");
        var content = GameContent.Load(ContentFolder.Path);
        var trial = new FightTrial(content);
        var clock = Stopwatch.StartNew();
        foreach (var stage in Stage.All.Where(stage => ranges.Count == 0 || ranges.Exists(range => stage.Fight >= range[0] && stage.Fight <= range[^1])))
        {
            if (clock.Elapsed.TotalMinutes > minutes)
                break;
            var fight = content.Fights[stage.Fight];
            // Each run takes another way.
            var random = new FightRandom((ulong)Stopwatch.GetTimestamp());
            var best = Measure(trial, stage, float.MaxValue);
            Console.WriteLine($"{stage.Fight}  {best}");
            for (int tries = 0; tries < Tries && best.Distance > Near; tries++)
            {
                var before = (Units: fight.units, Gate: fight.enemyHp);
                Change(content, fight, random, best, stage.Wanted);
                var result = Measure(trial, stage, best.Distance);
                if (result.Distance < best.Distance)
                {
                    best = result;
                    Console.WriteLine($"      {best}  {string.Join(", ", fight.units.Select(static unit => $"{unit.name} {unit.level}"))}");
                }
                else
                {
                    (fight.units, fight.enemyHp) = before;
                }
            }
            File.WriteAllText(file, Write(File.ReadAllText(file), fight));
        }
    }

    /// <summary>How far a fight is from what is wanted. Who is far off already need not be measured to the end.</summary>
    private static Result Measure(FightTrial trial, Stage stage, float limit)
    {
        int Wins(Skill skill) => trial.Wins(stage.Fight, stage.Deck, skill, Times);
        var wanted = stage.Wanted;
        int random = Wins(Skill.Random);
        float distance = Math.Abs(random - wanted.Random);
        int average = distance < limit ? Wins(Skill.Average) : 0;
        distance += Math.Abs(average - wanted.Average);
        int practised = distance < limit ? Wins(Skill.Practised) : 0;
        // Nobody minds a fight that practice makes easy.
        return new(practised, average, random, distance + Math.Max(0, wanted.Practised - practised));
    }

    private static void Change(GameContent content, Fight_Conf fight, FightRandom random, Result now, Wanted wanted)
    {
        ConfigUnit[] units = [.. fight.units.Select(static unit => new ConfigUnit
        {
            id = unit.id, name = unit.name, level = unit.level, amount = unit.amount, time = unit.time, x = unit.x, z = unit.z,
        })];
        int place = random.Below(units.Length), step = now.Average + now.Random > wanted.Average + wanted.Random ? 1 : -1;
        switch (random.Below(7))
        {
            case 0:
                foreach (var unit in units)
                    unit.level = Math.Max(0, unit.level + step);
                break;
            case 1:
                units[place].level = Math.Max(0, units[place].level + step);
                break;
            case 2:
                fight.enemyHp = Math.Clamp(MathF.Round(fight.enemyHp * (1 + 0.15f * step) / 50) * 50, 600, 3000);
                break;
            case 3:
                // What plays well together elsewhere may do so here.
                var models = content.Fights.Values.Where(model => model.ai_type == fight.ai_type && model.units?.Length >= units.Length).ToArray();
                var company = models[random.Below(models.Length)].units;
                foreach (var (unit, model) in units.Zip(company).Where(pair => IsFree(pair.First) && IsFree(pair.Second)))
                {
                    if (!Array.Exists(units, other => other.id == model.id))
                        (unit.id, unit.name) = (model.id, model.name);
                }
                break;
            case var _ when IsFree(units[place]):
                var others = content.Units.Values
                    .Where(unit => !unit.super && !s_others.Contains(unit.id) && units.All(other => other.id != unit.id)).ToArray();
                var other = others[random.Below(others.Length)];
                (units[place].id, units[place].name) = (other.id, other.name);
                break;
        }
        fight.units = units;

        bool IsFree(ConfigUnit unit) => unit.id != fight.leader && !s_others.Contains(unit.id);
    }

    /// <summary>Puts a fight's gate and troops into the file, which stays as it was written otherwise.</summary>
    private static string Write(string text, Fight_Conf fight)
    {
        int start = text.IndexOf($"\"id\": {fight.id},", StringComparison.Ordinal), end = text.IndexOf("\n  }", start, StringComparison.Ordinal);
        int place = 0;
        string entry = Gate().Replace(text[start..end], string.Create(CultureInfo.InvariantCulture, $"\"enemyHp\": {fight.enemyHp}"));
        entry = Unit().Replace(entry, _ =>
        {
            var unit = fight.units[place++];
            return $"{{\"id\": {unit.id}, \"name\": \"{unit.name}\", \"level\": {unit.level}";
        });
        return text[..start] + entry + text[end..];
    }

    [GeneratedRegex("""\{"id": \d+, "name": "[^"]*", "level": \d+""")]
    private static partial Regex Unit();

    [GeneratedRegex("""\"enemyHp": [\d.]+""")]
    private static partial Regex Gate();

    private readonly record struct Result(int Practised, int Average, int Random, float Distance)
    {
        public override string ToString() => $"{Practised,3} {Average,3} {Random,3}  off by {Distance:0}";
    }
}

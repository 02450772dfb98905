using System.Text.Json;
using Velmor.Engine;
using Velmor.Engine.Storage;
using Velmor.Rules;

namespace Velmor.Fight;

/// <summary>Who meets whom in the test fight: a file for whoever balances units.</summary>
internal sealed record CustomUnitsData
{
    public const string FileName = "testFightUnits.txt";

    public int[] enemyUnitss { get; init; } = [6101, 6104, 6122];
    public int[] enemyUnitssLevel { get; init; } = [2, 0, 0];

    /// <summary>How many of each the enemy has for all of its passes.</summary>
    public int[] enemyAmount { get; init; } = [3, 3, 3];
    public int[] playerUnits { get; init; } = [6101, 6102, 6122, 6104, 6105, 6106, 6107, 6108];
    public int[] playerUnitLevels { get; init; } = [0, 1, 2, 0, 1, 2, 3, 0];

    /// <summary>Seconds until a side gains a point.</summary>
    public float energyEnemy { get; init; } = 2;
    public float energyPlayer { get; init; } = 1.5f;
    public int gateHpLeft { get; init; } = 2000;
    public int gateHpRight { get; init; } = 2000;
    public int matchTime { get; init; } = 240;
    public int startingEnergy { get; init; } = 5;
    public int startingEnergyEnemy { get; init; } = 5;

    /// <summary>How often the enemy goes through its units.</summary>
    public int cycles { get; init; } = 3;

    /// <summary>Enemies come at random, without end.</summary>
    public bool isdeck { get; init; } = true;

    /// <summary>The file in the data folder, or the values above when there is none.</summary>
    public static CustomUnitsData Load()
    {
        string path = Path.Combine(DataFolder.Path ?? "", FileName);
        if (!File.Exists(path))
            return new();
        try
        {
            var data = GameJson.Read<CustomUnitsData>(File.ReadAllText(path));
            if (data.enemyUnitss.Length < 2 || data.enemyUnitss.Length != data.enemyUnitssLevel.Length || data.enemyUnitss.Length != data.enemyAmount.Length
                || data.playerUnits.Length < 4 || data.playerUnits.Length != data.playerUnitLevels.Length)
                throw new JsonException("There are at least two enemies and four units of the player, each with a level, and an amount for each enemy.");
            return data;
        }
        catch (Exception error) when (error is IOException or JsonException)
        {
            Log.Error(error, path);
            return new();
        }
    }
}

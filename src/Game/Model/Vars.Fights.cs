namespace Velmor.Model;

/// <summary>What fights start from.</summary>
public static partial class Vars
{
    /// <summary>The arena fights by the current rules, not in lanes.</summary>
    public static bool pVersion { get; set; } = true;

    /// <summary>Seconds until a side gains a point of energy.</summary>
    public static float IncreaseEnergyTime { get; set; }
    public static int tutorialFight { get; set; }

    /// <summary>All decks are one array until the editor gives one its own.</summary>
    public static Dictionary<int, int[]> Deck { get; set; } = [];
    public static int[] Spell { get; set; } = [];
    public static int activedeck { get; set; }
    public static int[] tempDeck { get; set; } = [];

    /// <summary>Where the players of a friendly fight meet.</summary>
    public static string json_room { get; set; } = "";

    private static void ResetFights()
    {
        IncreaseEnergyTime = 2;
        tutorialFight = 1;
        tempDeck = new int[8];
        Deck = Enumerable.Range(0, 5).ToDictionary(number => number, _ => tempDeck);
        Spell = new int[5];
        activedeck = 0;
        json_room = "lcw_bpxf_83";
    }
}

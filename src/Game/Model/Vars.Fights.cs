using System.Numerics;
using System.Security.Cryptography;
using Velmor.Fight;

namespace Velmor.Model;

/// <summary>What fights start from: tuning, decks, the opponent, and the record that both sides of a relay fight get.</summary>
public static partial class Vars
{
    public const float HealerPickupCreateTime = 10;
    public const float TwoRangesBossMelee = 4;
    public const float KamikazeCardID = 20;
    public const float SamuraySpawnCoef = 2;
    public const float IncreaseEnergyTimeTutorial = 1.5f;
    public const float ScaleOffset = 1.3f;
    public const float SpeedOffset = 1.3f;
    public const float AgroRangeOffset = 50;
    public const float BaseGateStartHp = 2000;
    public const int ConfuseMageID = 6130;
    public const float waitTimeCoefficient = 0.25f;
    public const float TutorialTwoDamageFactor = 3;
    public static bool UseBigUnits => true;
    public static bool UseBigUnitsAgroEverywhere => true;

    /// <summary>Colour of a card's line over a place where the unit cannot go.</summary>
    public static readonly Vector4 forbindenTarget = new(0.1f, 0.1f, 0.1f, 0.5f);

    /// <summary>The arena fights by the current rules, not in lanes.</summary>
    public static bool pVersion { get; set; } = true;

    /// <summary>Seconds until a side gains a point of energy.</summary>
    public static float IncreaseEnergyTime { get; set; }
    public static int tutorialFight { get; set; }
    public static int PVPEloPoints { get; set; }

    /// <summary>The opponent of the current fight.</summary>
    public static EnemyBOT EnemyBaseDATA { get; set; } = new();

    public static int[] DefaultDeck { get; set; } = [];

    /// <summary>All decks are one array until the editor gives one its own.</summary>
    public static Dictionary<int, int[]> Deck { get; set; } = [];
    public static int[] Spell { get; set; } = [];
    public static int activedeck { get; set; }
    public static int[] tempDeck { get; set; } = [];

    public static string json_action { get => FightLaunch.Current.Action; set => FightLaunch.Current.Action = value; }
    public static int json_fight_id { get; set; }
    public static int json_fight_type_id { get; set; }
    public static int json_attacker_village_id { get; set; }
    public static int json_target_village_id { get; set; }
    public static string json_key { get; set; } = "";
    public static int json_ship_id { get; set; }
    public static int json_attacker_user_id { get; set; }
    public static int json_target_user_id { get; set; }
    public static string json_room { get; set; } = "";

    private static void ResetFights()
    {
        IncreaseEnergyTime = 2;
        tutorialFight = 1;
        PVPEloPoints = 100;
        EnemyBaseDATA = new EnemyBOT();

        DefaultDeck = new int[8];
        Deck = Enumerable.Range(0, 5).ToDictionary(number => number, _ => DefaultDeck);
        Spell = new int[5];
        activedeck = 0;
        tempDeck = DefaultDeck;

        json_fight_id = json_fight_type_id = 1;
        json_attacker_village_id = 4594;
        json_target_village_id = 4155;
        json_key = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(20));
        json_ship_id = json_target_user_id = 7;
        json_attacker_user_id = 5;
        json_room = "lcw_bpxf_83";
    }
}

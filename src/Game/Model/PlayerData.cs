using Velmor.Engine.Scenes;
using Velmor.Rules.Entities;

namespace Velmor.Model;

/// <summary>
/// The signed-in player: identity, profile, and the calls that bring the held entities in line with the server.
/// Nothing of it is saved on this device.
/// </summary>
public static partial class PlayerData
{
    public const int goldID = EntityIds.Gold;
    public const int rubinID = EntityIds.Rubies;
    public const int exp = EntityIds.Experience;

    private static readonly int[] s_standardMedalPoints = [8000, 20000, 50000, 150000];

    static PlayerData()
    {
        Reset();
        GameLoop.OnReset(Reset);
    }

    public static int PlayerID { get; set; }
    public static string PlayerName { get; set; } = "";
    public static int PlayerLevel { get; set; }

    /// <summary>Unspent skill points.</summary>
    public static int PlayerSkillPoints { get; set; }

    /// <summary>The player's village; 0 while none is known.</summary>
    public static int PlayerBaseID
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Asker.SeeWhoPlays();
        }
    }

    public static int AvatarId { get; set; }
    public static string? FriendId { get; set; }

    /// <summary>By skill id.</summary>
    public static Dictionary<int, UserSkill> UserSkills { get; } = [];

    /// <summary>0 for a skill that is not learned, whatever points it has.</summary>
    public static int LevelOfSkill(int skill) => UserSkills.GetValueOrDefault(skill).level;

    /// <summary>The power points that each medal takes.</summary>
    public static IReadOnlyList<int> medalPointsRequirement =>
        Vars.MetaMedalPointsL.Count > 0 ? Vars.MetaMedalPointsL : s_standardMedalPoints;

    /// <summary>How hard the computer plays.</summary>
    public static float Diffictuly { get; set; }

    public record struct UserSkill(int id, string name, int level, int points);

    private static void Reset()
    {
        PlayerID = PlayerLevel = PlayerSkillPoints = PlayerBaseID = AvatarId = 0;
        FriendId = null;
        PlayerName = "";
        UserSkills.Clear();
        Diffictuly = 1;
        ResetSynchronisation();
    }
}

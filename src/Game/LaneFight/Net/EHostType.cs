namespace Zurazar;

/// <summary>What this program does in a lane fight of two players.</summary>
public enum EHostType
{
    None = 0,

    /// <summary>It plays a fight that runs at the other one's.</summary>
    Slave = 1,

    /// <summary>It runs the fight, and plays it.</summary>
    Master = 2,
}

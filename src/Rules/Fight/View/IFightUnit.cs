using System.Numerics;

namespace Velmor.Rules.Fight;

/// <summary>A unit on the field, as it is to be drawn at this moment.</summary>
public interface IFightUnit
{
    int SpawnId { get; }
    int Side { get; }
    UnitStats Stats { get; }

    /// <summary>Feet of the unit; flying ones hover above the ground.</summary>
    Vector3 Position { get; }

    /// <summary>Direction on the ground.</summary>
    Vector2 Facing { get; }

    /// <summary>The unit has appeared and acts.</summary>
    bool IsReady { get; }
    bool IsWalking { get; }

    /// <summary>How large the unit is drawn.</summary>
    float Size { get; }

    /// <summary>How full the charge bar of a spawner or bomber is.</summary>
    Charge Charge { get; }
}

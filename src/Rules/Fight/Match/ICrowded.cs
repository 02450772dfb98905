using System.Numerics;

namespace Velmor.Rules.Fight;

/// <summary>A unit of either kind of fight, which leaves room to others.</summary>
internal interface ICrowded
{
    CrowdPlace CrowdPlace { get; }

    /// <summary>Moves a little, as far as the unit can and wants to.</summary>
    void GiveWay(Vector2 push);
}

/// <param name="Number">Tells units of one card apart, which appear on one spot.</param>
internal readonly record struct CrowdPlace(int Number, Vector2 Ground, bool Flies, bool NeedsRoom);

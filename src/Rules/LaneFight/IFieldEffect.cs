namespace Velmor.Rules.LaneFight;

/// <summary>Something on the field for a while: a shot, a cloud, a bomb.</summary>
internal interface IFieldEffect
{
    /// <returns>Whether it goes on.</returns>
    bool Step(float time);
}

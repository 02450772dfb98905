using Velmor.Model;
using Velmor.Rules.Village;

namespace Velmor.Island;

/// <summary>Measures what is required against what the player has reached at this moment.</summary>
internal static class RequirementState
{
    extension(Requirement need)
    {
        public bool IsMet => need.IsMetBy(PlayerHoldings.Now);
    }
}

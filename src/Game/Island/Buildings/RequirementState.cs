using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>Measures what is required against what the player has reached at this moment.</summary>
internal static class RequirementState
{
    extension(Requirement need)
    {
        public bool IsMet => need.IsMetBy(PlayerHoldings.Now);

        /// <summary>A notice that names what is missing, and the level that a building has to reach.</summary>
        public Refusal Refuse(string textKey) => new(textKey, need.Id) { Level = EntityKinds.Of(need.Id) == ItemTypeE.BUILDING ? need.Level : 0 };
    }
}

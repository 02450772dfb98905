using Velmor.Rules.Entities;

namespace Velmor.Server.Domain;

public static class Slots
{
    public static void Unlock(Turn turn, int[] slots)
    {
        foreach (int slot in slots)
        {
            if (EntityKinds.Of(slot) != ItemTypeE.SLOT || !turn.Content.Slots.ContainsKey(slot))
                throw new Refusal($"there is no slot {slot}");
            turn.Player.Slots.Add(slot);
        }
    }
}

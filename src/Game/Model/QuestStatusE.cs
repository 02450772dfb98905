namespace Velmor.Model;

public enum QuestStatusE
{
    /// <summary>The headquarters is too small for it.</summary>
    none,
    available,
    active,
    inprogres,

    /// <summary>The goal is met; the reward waits.</summary>
    done,
    collected,
}

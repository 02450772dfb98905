using Velmor.Engine.Scenes;

namespace Velmor.Island;

/// <summary>What the quest guide wants the player to tap next.</summary>
public sealed class TutorialObjectsToClick
{
    public bool QuestIsActive { get; set; }

    /// <summary>It waits for a part of the interface.</summary>
    public bool UIClick { get; set; }

    /// <summary>It waits for a thing on the island.</summary>
    public bool GoClick { get; set; }

    /// <summary>Nothing but the target may be tapped.</summary>
    public bool ForcedQuest { get; set; }
    public Node? currentObject { get; set; }
    public Node? clickedObject { get; set; }

    /// <summary>Whether the island may be tapped at all.</summary>
    public bool LetsTap => !(QuestIsActive && ForcedQuest && UIClick);

    /// <summary>Whether this thing may be tapped; a tap on another one ends a guide that doesn't insist.</summary>
    public bool Takes(Node target)
    {
        if (!QuestIsActive)
            return true;
        if (ForcedQuest && target != currentObject)
            return false;
        if (GoClick && target == currentObject)
            clickedObject = target;
        else
            QuestIsActive = false;
        return true;
    }
}

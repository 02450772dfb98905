using Velmor.Engine.Scenes;

namespace Velmor.Engine.Ui;

/// <summary>A guide that insists on something has everything else keep still.</summary>
internal static partial class UiInput
{
    private static Widget[]? s_unlocked;
    private static Scene? s_lockedScene;

    public static void Lock(Widget[] butNot)
    {
        s_unlocked = butNot;
        s_lockedScene = SceneManager.Current;
        foreach (var press in s_presses.Values)
            Cancel(press);
        s_presses.Clear();
    }

    public static void Unlock() => s_unlocked = null;

    public static bool IsLocked
    {
        get
        {
            if (s_unlocked is null)
                return false;
            // A guide that points at something gone must not shut the player out for good.
            var lost = s_unlocked.Length > 0 && !s_unlocked.Any(w => w.Exists() && w.ActiveInTree);
            if (lost || s_lockedScene != SceneManager.Current)
                s_unlocked = null;
            return s_unlocked is not null;
        }
    }

    public static bool IsUnlocked(Widget widget)
    {
        if (!IsLocked)
            return true;
        for (Node? node = widget; node is not null; node = node.Parent)
        {
            if (s_unlocked!.Contains(node))
                return true;
        }
        return false;
    }
}

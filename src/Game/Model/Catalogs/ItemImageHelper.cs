using SkiaSharp;
using Velmor.Engine.Scenes;

namespace Velmor.Model;

/// <summary>The pictures of items, units and buildings.</summary>
public static class ItemImageHelper
{
    private static readonly SKImage s_nothing = SKImage.Create(new SKImageInfo(1, 1));

    static ItemImageHelper() => GameLoop.OnReset(() => Pictures = null);

    /// <summary>Where the pictures come from.</summary>
    public static IItemPictures? Pictures { get; set; }

    /// <summary>
    /// The picture for a level. A level beyond the last picture shows the first one; id 0 shows nothing. No picture at
    /// all means that there is none, or none yet.
    /// </summary>
    public static SKImage? GetImageSpriteById(int pId, int level)
    {
        if (pId == 0)
            return s_nothing;
        if (Pictures is not { } pictures)
            return null;
        int index = Math.Max(level - 1, 0);
        return pictures.Get(pId, index < pictures.LevelsOf(pId) ? index : 0);
    }
}

public interface IItemPictures
{
    /// <summary>How many levels have a picture of their own.</summary>
    int LevelsOf(int id);

    SKImage? Get(int id, int levelIndex);
}

using SkiaSharp;
using Velmor.Engine.Scenes;

namespace Velmor.Ui;

/// <summary>Leads the player to where something is made, researched, built or sold.</summary>
public interface IWays
{
    bool Knows(int entity);

    /// <summary>False when there is no way after all.</summary>
    bool Show(int entity);

    /// <summary>Goes to where a building gets its next level.</summary>
    bool Raise(int building) => Show(building);

    /// <summary>Opens all that there is to know about a thing.</summary>
    void Explain(int entity);

    /// <summary>Where on the screen the building stands that keeps a thing; nothing if it is out of sight.</summary>
    SKPoint? StoreOf(int entity);
}

/// <summary>The ways that the present scene offers.</summary>
public static class Ways
{
    static Ways() => GameLoop.OnReset(() => Here = null);

    /// <summary>Set by a scene's guide while it shows.</summary>
    public static IWays? Here { get; set; }

    public static bool Knows(int entity) => Here?.Knows(entity) == true;

    public static bool Show(int entity) => Here?.Show(entity) == true;

    public static bool Raise(int building) => Here?.Raise(building) == true;

    public static void Explain(int entity) => Here?.Explain(entity);

    public static SKPoint? StoreOf(int entity) => Here?.StoreOf(entity);
}

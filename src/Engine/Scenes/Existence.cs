using System.Diagnostics.CodeAnalysis;

namespace Velmor.Engine.Scenes;

/// <summary>The one right test for "still there": a destroyed node or component keeps its references, so null tests cannot see it.</summary>
public static class Existence
{
    public static bool Exists([NotNullWhen(true)] this Node? node) => node is { IsGone: false };

    public static bool Exists([NotNullWhen(true)] this Component? component) => component is { IsGone: false };

    /// <summary>Nothing once it is gone. What a static member hands out this way may be tested by <c>?.</c> like anything else.</summary>
    public static T? IfExists<T>(this T? component) where T : Component => component.Exists() ? component : null;
}

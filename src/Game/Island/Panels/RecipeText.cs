using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Island;

internal static class RecipeText
{
    /// <summary>What a thing is made of, in one line; its name alone for what simply grows.</summary>
    public static string Of(int thing) => Connections.RecipeOf(thing)?.ingredients.items.Where(static item => item.id != 0).ToArray() is { Length: > 0 } parts
        ? $"<b>{EntityNames.Of(thing)}</b>\n{string.Join("\n", parts.Select(static part => $"{part.amount.Grouped()} × {EntityNames.Of(part.id)}"))}"
        : EntityNames.Of(thing);
}

using Velmor.Engine.Ui;

namespace Velmor.Ui;

/// <summary>What a question about something irrevocable says on its button and shows beside the text.</summary>
/// <param name="Picture">Key of the picture of what will be gone.</param>
public sealed record Destruction(string Verb, string Picture, int Rubies = 0)
{
    /// <summary>Rubies alone are precious; all else that is gone for good is red.</summary>
    public ButtonKind Kind { get; init; } = ButtonKind.Destroy;
}

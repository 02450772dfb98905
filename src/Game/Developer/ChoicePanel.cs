using Velmor.Engine.Ui;

namespace Velmor.Developer;

/// <summary>A long list to choose one thing of. It closes before the thing happens.</summary>
internal sealed class ChoicePanel : Panel
{
    private const int InRow = 3;

    public ChoicePanel(string title, IEnumerable<(string Name, Action Choose)> choices) : base(title)
    {
        (Width, Height) = (840, 600);
        Add(new ScrollView { Children = { Buttons(this, 240, choices) } });
    }

    /// <summary>A button for each choice of a panel.</summary>
    public static Grid Buttons(Panel panel, float width, IEnumerable<(string Name, Action Choose)> choices)
    {
        var buttons = new Grid(InRow) { Gap = 10 };
        foreach (var (name, choose) in choices)
        {
            buttons.Add(new Button(name, ButtonKind.Lead)
            {
                Name = name,
                FontSize = 14,
                Width = width,
                Clicked = () =>
                {
                    panel.Close();
                    choose();
                },
            });
        }
        return buttons;
    }
}

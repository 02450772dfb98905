using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Developer;

/// <summary>
/// What helps while building the game, in groups of buttons. Only <c>--development</c> offers it, on the island.
/// </summary>
public sealed class DeveloperScreen : Panel
{
    private const int Place = 0, InRow = 3;

    private static readonly Dictionary<string, Dictionary<string, Action>> s_groups = [];

    static DeveloperScreen() => GameLoop.OnReset(s_groups.Clear);

    private DeveloperScreen() : base("Development")
    {
        (Width, Height) = (700, 600);
        var groups = new Column { Gap = 14 };
        foreach (var (name, actions) in s_groups)
            groups.Add(Group(name, actions));
        Add(new ScrollView { Grow = 1, Padding = (4, 4, 16, 10), Children = { groups } });
    }

    /// <summary>Adds a button. The same title again takes the place of the one before.</summary>
    /// <param name="action">Runs when the screen has closed.</param>
    public static void Add(string group, string title, Action action)
    {
        if (!s_groups.TryGetValue(group, out var actions))
            s_groups[group] = actions = [];
        actions[title] = action;
    }

    public static void AddTo(Scene scene, UIController hub, CameraClickOnObject island)
    {
        if (Vars.IsDevelopmentBuild)
            hub.Screen.Buttons.Offer(Place, "gear", "Development", ButtonKind.Quiet, () => Open(hub));
    }

    internal static void Open(UIController hub) => hub.Show(static () => new DeveloperScreen());

    private Box Group(string name, Dictionary<string, Action> actions)
    {
        var buttons = new Grid(InRow) { Gap = 10 };
        foreach (var (title, action) in actions)
        {
            buttons.Add(new Button(title, ButtonKind.Lead)
            {
                Name = title,
                FontSize = 15,
                Width = 196,
                Clicked = () =>
                {
                    Close();
                    action();
                },
            });
        }
        return new Box(BoxLook.Inset) { Padding = 12, Gap = 8, Children = { new Label(name, Theme.Heading), buttons } };
    }
}

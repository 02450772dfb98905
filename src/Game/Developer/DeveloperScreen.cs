using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Developer;

/// <summary>
/// What helps while building the game: groups of buttons, one group at a time. Only <c>--development</c> offers it, on the
/// island.
/// </summary>
public sealed class DeveloperScreen : Panel
{
    private const int Place = 0;
    private const string First = "Player";
    private const float Opening = 0.35f;

    private static readonly Dictionary<string, Dictionary<string, Action>> s_groups = [];

    private static string s_open = First;

    private readonly ScrollView _buttons = new() { Grow = 1 };
    private readonly Column _groups = new() { Gap = 6 };

    static DeveloperScreen() => GameLoop.OnReset(() =>
    {
        s_groups.Clear();
        s_open = First;
    });

    private DeveloperScreen() : base("Development")
    {
        (Width, Height) = (840, 600);
        foreach (string name in s_groups.Keys.Order())
            _groups.Add(new Button(name) { Name = name, FontSize = 14, MinHeight = 34, Clicked = () => Choose(name) });
        var list = new ScrollView { Grow = 0, Width = 190, AlignY = Align.Stretch, Children = { _groups } };
        Add(new Row
        {
            Grow = 1,
            Gap = 12,
            Children =
            {
                list,
                new Box(BoxLook.Inset) { Grow = 1, AlignY = Align.Stretch, Padding = 8, Children = { _buttons } },
            },
        });
        Choose(s_open);
        // Once it has opened, and everything has its place.
        Motion.Run(this, Opening, static _ => { },
            () => list.BringIntoView(_groups.Children.OfType<Button>().First(static button => button.Name == s_open)), name: "find");
    }

    /// <summary>Adds a button. The same title again takes the place of the one before.</summary>
    /// <param name="action">Runs when the screen has closed.</param>
    public static void Add(string group, string title, Action action)
    {
        if (!s_groups.TryGetValue(group, out var actions))
            s_groups[group] = actions = [];
        actions[title] = action;
    }

    /// <summary>Adds a button whose work goes on for a while.</summary>
    public static void Add(string group, string title, Func<Task> action) => Add(group, title, () => action().LogFailure());

    public static void AddTo(Scene scene, UIController hub, CameraClickOnObject island)
    {
        if (!Vars.IsDevelopmentBuild)
            return;
        hub.Screen.Buttons.Offer(Place, "gear", "Development", ButtonKind.Quiet, () => Open(hub));
        scene.Add(new Node("Keys") { Components = { new PresentKey(hub) } });
    }

    internal static void Open(UIController hub) => hub.Show(static () => new DeveloperScreen());

    private void Choose(string group)
    {
        s_open = group;
        foreach (var button in _groups.Children.OfType<Button>())
            button.Kind = button.Name == group ? ButtonKind.Chosen : ButtonKind.Quiet;
        foreach (var old in _buttons.Children.OfType<Grid>().ToArray())
            old.Destroy();
        _buttons.Add(ChoicePanel.Buttons(this, 176, s_groups[group].Select(static tool => (tool.Key, tool.Value))));
    }
}

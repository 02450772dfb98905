using SkiaSharp;
using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Startup;

namespace Velmor.Developer;

/// <summary>Every scene there is, also those that no way leads to, and the pace at which time passes.</summary>
internal static class SceneTools
{
    private const string Group = "Scenes";
    private const float Fast = 20;

    /// <summary>A closing window is out of the picture by then.</summary>
    private const double ClosingSeconds = 0.3;

    public static void Offer()
    {
        DeveloperScreen.Add(Group, "Open any scene", static () => new SceneList().Open());
        DeveloperScreen.Add(Group, "Start again", static () => { SceneManager.Load("Start"); });
        DeveloperScreen.Add(Group, "Sign in again", static () => { SceneManager.Load("LoginNew"); });
        DeveloperScreen.Add(Group, "20 times as fast", static () => { Time.Scale = Time.Scale == Fast ? 1 : Fast; });
        DeveloperScreen.Add(Group, "Picture of the screen", static async () =>
        {
            await Time.RealDelay(ClosingSeconds);
            Screen.Capture(Keep);
        });
        DeveloperScreen.Add(Group, "Look somewhere", static () => DeveloperForm.Ask("Look", static place => CameraMover.CM?.GoToDestination(new(place[0], 0, place[1])), ("x", 0), ("z", 0)));
        DeveloperScreen.Add(Group, "Ask for a review", OpenGoogleStore.GoGoogleStore);
        DeveloperScreen.Add(Group, "Waiting queue", static () => new WaitingQueue().Open());
    }

    private static void Keep(SKImage screen)
    {
        using var png = screen.Encode(SKEncodedImageFormat.Png, quality: 100);
        string file = Findings.Keep($"screen-{DateTime.UtcNow:yyyyMMdd-HHmmss}.png", png.AsSpan());
        Findings.Show("Picture", $"Took screenshot to: {file}");
    }

    private sealed class SceneList : Panel
    {
        public SceneList() : base("Scenes")
        {
            (Width, Height) = (840, 600);
            var scenes = new Grid(3) { Gap = 8 };
            foreach (string name in SceneManager.Names.Order())
            {
                scenes.Add(new Button(name, ButtonKind.Lead)
                {
                    Name = name,
                    FontSize = 13,
                    Width = 240,
                    MinHeight = 34,
                    Clicked = () =>
                    {
                        Close();
                        SceneManager.LoadAsync(name);
                    },
                });
            }
            Add(new ScrollView { Children = { scenes } });
        }
    }
}

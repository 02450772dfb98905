using SkiaSharp;
using Velmor.Engine;
using Velmor.Engine.Platform;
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

    /// <summary>A closing window is out of the picture by then.</summary>
    private const double ClosingSeconds = 0.3;

    public static void Offer()
    {
        DeveloperScreen.Add(Group, "Open any scene", static () => new SceneList().Open());
        DeveloperScreen.Add(Group, "Animations", static () => { SceneManager.LoadAsync("TestAnimations"); });
        DeveloperScreen.Add(Group, "Start again", static () => { SceneManager.Load("Start"); });
        DeveloperScreen.Add(Group, "Start with no settings", static () =>
        {
            StoredSettings.DeleteAll();
            SceneManager.Load("Start");
        });
        DeveloperScreen.Add(Group, "Sign in again", static () => { SceneManager.Load("LoginNew"); });
        DeveloperScreen.Add(Group, "Start again and again", EndlessStart.Toggle);
        DeveloperScreen.Add(Group, "Space hurries time", HurryingSpace.Toggle);
        DeveloperScreen.Add(Group, "Picture of the screen", static async () =>
        {
            await Time.RealDelay(ClosingSeconds);
            Screen.Capture(Keep);
        });
        DeveloperScreen.Add(Group, "Look somewhere", static () => DeveloperForm.Ask("Look", static place => CameraMover.CM?.GoToDestination(new(place[0], 0, place[1])), ("x", 0), ("z", 0)));
        DeveloperScreen.Add(Group, "Ask for a review", OpenGoogleStore.GoGoogleStore);
    }

    /// <summary>Looks for what only goes wrong once in a hundred starts.</summary>
    private sealed class EndlessStart : Component
    {
        private const double Pause = 3;

        private static Node? s_node;

        static EndlessStart() => GameLoop.OnReset(static () => s_node = null);

        public static void Toggle()
        {
            if (s_node.Exists())
                s_node!.Destroy();
            else
                SceneManager.Keep(s_node = new Node("Starts") { Components = { new EndlessStart() } });
        }

        protected override void OnCreated() => InvokeLater("Start", Start, Pause, Pause);

        private static void Start()
        {
            LoginFlow.loggedIn = false;
            SceneManager.Load("Start");
        }
    }

    /// <summary>While the space bar is held, time runs fast, in every scene.</summary>
    private sealed class HurryingSpace : Component
    {
        private const float Fast = 20;

        private static Node? s_node;

        static HurryingSpace() => GameLoop.OnReset(static () => s_node = null);

        public static void Toggle()
        {
            if (s_node.Exists())
            {
                s_node!.Destroy();
                s_node = null;
                return;
            }
            SceneManager.Keep(s_node = new Node("Hurry") { Components = { new HurryingSpace() } });
        }

        protected override void OnShown() => WorldInput.Received += Take;

        protected override void OnHidden()
        {
            WorldInput.Received -= Take;
            Slow();
        }

        protected override void OnFocus(bool focused)
        {
            if (!focused)
                Slow();
        }

        private static void Take(InputEvent input)
        {
            if (input is { Kind: InputKind.KeyDown, Key: Key.Space })
                Time.Scale = Fast;
            else if (input is { Kind: InputKind.KeyUp, Key: Key.Space })
                Slow();
        }

        /// <summary>A pace that something else has set meanwhile stays.</summary>
        private static void Slow()
        {
            if (Time.Scale == Fast)
                Time.Scale = 1;
        }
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

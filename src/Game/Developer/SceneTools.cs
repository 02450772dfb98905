using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;
using Velmor.Island;
using Velmor.Model;
using Velmor.Net;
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
        DeveloperScreen.Add(Group, "Open any scene", static () =>
            new ChoicePanel("Scenes", SceneManager.Names.Order().Select(static name => (name, (Action)(() => SceneManager.LoadAsync(name))))).Open());
        DeveloperScreen.Add(Group, "Animations", static () => { SceneManager.LoadAsync("TestAnimations"); });
        DeveloperScreen.Add(Group, "Start again", static () => { SceneManager.Load("Start"); });
        DeveloperScreen.Add(Group, "Start with no settings", static () =>
        {
            StoredSettings.DeleteAll();
            SceneManager.Load("Start");
        });
        DeveloperScreen.Add(Group, "Start as after an update", static () =>
        {
            StoredSettings.Set("last_version", Vars.build);
            SceneManager.Load("Start");
        });
        DeveloperScreen.Add(Group, "Play on another server", static () =>
            new ChoicePanel("Servers", ServerChoice.Servers.Select(static name => (name, (Action)(() =>
            {
                ServerChoice.Redirect(ServiceAddresses.Of(name));
                SceneManager.Load("LoginNew");
            })))).Open());
        DeveloperScreen.Add(Group, "Sign in again", static () => { SceneManager.Load("LoginNew"); });
        DeveloperScreen.Add(Group, "Start again and again",
            static () => Switchable.Toggle<EndlessStart>(static () => new Node("Starts") { Components = { new EndlessStart() } }));
        DeveloperScreen.Add(Group, "Space hurries time",
            static () => Switchable.Toggle<HurryingSpace>(static () => new Node("Hurry") { Components = { new HurryingSpace() } }));
        DeveloperScreen.Add(Group, "J and K change the pace",
            static () => Switchable.Toggle<PaceKeys>(static () => new Node("Pace") { Components = { new PaceKeys() } }));
        DeveloperScreen.Add(Group, "Picture of the screen", static async () =>
        {
            await Time.RealDelay(ClosingSeconds);
            Screen.Capture(static picture => Findings.Show("screen", picture));
        });
        DeveloperScreen.Add(Group, "Look somewhere",
            static () => DeveloperForm.Ask("Look", static place => CameraMover.CM?.GoToDestination(new(place[0], 0, place[1])), ("x", 0), ("z", 0)));
        DeveloperScreen.Add(Group, "Ask for a review", OpenGoogleStore.GoGoogleStore);
    }

    /// <summary>Looks for what only goes wrong once in a hundred starts.</summary>
    private sealed class EndlessStart : Component
    {
        private const double Pause = 3;

        protected override void OnCreated() => InvokeLater("Start", Start, Pause, Pause);

        private static void Start()
        {
            LoginFlow.loggedIn = false;
            SceneManager.Load("Start");
        }
    }

    /// <summary>Half a time slower or faster with each press, down to a standstill.</summary>
    private sealed class PaceKeys : Component
    {
        private const float HalfATime = 0.5f;

        protected override void OnShown() => WorldInput.Received += Take;

        protected override void OnHidden() => WorldInput.Received -= Take;

        private static void Take(InputEvent input)
        {
            if (input is { Kind: InputKind.KeyDown, Key: Key.J or Key.K })
                Time.Scale = MathF.Max(0, Time.Scale + (input.Key == Key.J ? -HalfATime : HalfATime));
        }
    }

    /// <summary>While the space bar is held, time runs fast, in every scene.</summary>
    private sealed class HurryingSpace : Component
    {
        private const float Fast = 20;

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
}

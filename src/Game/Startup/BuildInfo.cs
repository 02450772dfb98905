using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Startup;

/// <summary>Has the label that it sits on name the build.</summary>
public sealed class BuildInfo : Component
{
    private static Label? s_label;

    static BuildInfo() => GameLoop.OnReset(() => s_label = null);

    public static void SetTextPredata() => Write("--");

    /// <summary>Once the player's country is looked up.</summary>
    public static void SetText() => Write(Vars.countryCode ?? "");

    protected override void OnStarted()
    {
        s_label = (Label)Node;
        SetTextPredata();
    }

    private static void Write(string country)
    {
        if (s_label.Exists())
            s_label.Text = $"{Vars.build} {country}";
    }
}

using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Island;

/// <summary>A troop's strengths beside those of all others, and its way to the next level.</summary>
internal sealed class TroopGrowth : Column
{
    public TroopGrowth(int unit)
    {
        Gap = 4;
        var next = new UpgradeUnit(unit);
        foreach (var strength in UnitStrength.Of(unit))
        {
            Add(new Row
            {
                Gap = 8,
                Children =
                {
                    new Label(Vars.read_lok(strength.TextKey), Theme.Body) { Width = 138 },
                    new ProgressBar(strength.Fill, Theme.Teal) { Grow = 1, Height = 19, Text = strength.Value.WithTenth() },
                    new Label(!next.IsMaxLevel && strength.Bonus >= 0.05f ? $"+{strength.Bonus.WithTenth()}" : "",
                        Theme.Small with { Color = Theme.Gained })
                    {
                        Width = 38,
                        Tip = Vars.read_lok("txtUPGRADETitleUpgrade"),
                    },
                },
            });
        }
        AddUpgrade(next);
    }

    /// <summary>The page is written anew for the new level, so what celebrates it lies above.</summary>
    private static async Task Raise(UpgradeUnit next, SKPoint from)
    {
        int level = next.Level + 2;
        if (!await next.Upgrade())
            return;
        UiRoot.Sound?.Invoke("levelupunitstart");
        Notices.Rise($"{Vars.read_lok("txtInfoPanelLevel")} {level}", $"{next.Unit}", from);
        await Time.RealDelay(0.5);
        UiRoot.Sound?.Invoke("levelupunit");
        Notices.Celebrate(from);
    }

    private void AddUpgrade(UpgradeUnit next)
    {
        if (next.IsMaxLevel)
        {
            Add(new Label(Vars.read_lok("txtMaxLevel"), Theme.Heading) { TextAlign = Align.Center, Margin = (0, 12, 0, 0) });
            return;
        }
        var needs = new Column { Gap = 0 };
        foreach (var need in next.Needs)
            needs.Add(new NeedRow(need));
        foreach (var cost in next.Price)
            needs.Add(new NeedRow(cost));
        Add(new ScrollView { Padding = (0, 0, 12, 0), Children = { needs } });
        Button raise = null!;
        Add(raise = new Button($"{Vars.read_lok("txtUPGRADETitleUpgrade")} {Vars.read_lok("txtUPGRADETitleToLvl")} {next.Level + 2}")
        {
            Name = "Raise",
            Buys = $"level {next.Level + 1} of {next.Unit}",
            Icon = "Bolt",
            MinHeight = 54,
            FontSize = 19,
            Sound = null,
            Grey = next.Refusal is not null,
            Clicked = next.Refusal is not null ? Press
                : () => GuardQuestion.Ask(next.Price.Select(static cost => (cost.Id, cost.Amount)), Press).LogFailure(),
        });

        void Press() => Raise(next, new(raise.ScreenBounds.MidX, raise.ScreenBounds.Top)).LogFailure();
    }
}

using Velmor.Art;
using Velmor.Engine;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.LaneFight;

/// <summary>What the general's lesson leaves out, told once before the first fight without him.</summary>
internal sealed class LaneRules : Panel
{
    private const string Told = "lane_rules";

    /// <summary>Each with the picture of what it is about.</summary>
    private static readonly (string Picture, string Text)[] s_rules =
        [("6104", "lane_rule_lead"), ("Cards", "lane_rule_cards"), ("6005", "lane_rule_spells"), ("Clock", "lane_rule_time")];

    /// <param name="next">Where to go from here.</param>
    public LaneRules(Action next) : base(Vars.read_lok("lane_title"))
    {
        Width = 640;
        var rules = new Column { Gap = 10, Grow = 1 };
        foreach (var (picture, text) in s_rules)
            rules.Add(new Box(BoxLook.Inset)
            {
                Padding = (12, 8, 16, 8),
                Children =
                {
                    new Row
                    {
                        Gap = 14,
                        Children =
                        {
                            new Icon(picture, 54) { AlignY = Align.Center },
                            new Label(Vars.read_lok(text), Theme.Body with { Size = 17 }) { Grow = 1, Wraps = true, AlignY = Align.Center },
                        },
                    },
                },
            });
        Add(new Row { Gap = 18, Children = { Speaker.Of(Character.GeneralGreen).Portrait(130), rules } });
        Add(Confirm = new Button(Vars.read_lok("lane_understood"), ButtonKind.Fight)
        {
            Name = "Ready",
            AlignX = Align.Center,
            MinWidth = 220,
            MinHeight = 56,
            FontSize = 21,
            Clicked = () =>
            {
                StoredSettings.Set(Told, 1);
                Close();
                next();
            },
        });
    }

    public static bool AreNew => StoredSettings.GetInt(Told) < 1;
}

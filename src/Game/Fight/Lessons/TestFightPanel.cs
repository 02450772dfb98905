using System.Globalization;
using System.Numerics;
using Velmor.Engine.Ui;

namespace Velmor.Fight;

/// <summary>Puts any unit anywhere, for whoever balances them.</summary>
internal sealed class TestFightPanel : Box
{
    public TestFightPanel(Action<int, int, int, Vector2> spawn, params (string Title, Action Run)[] actions) : base(BoxLook.Dark)
    {
        (AlignX, AlignY, Margin, Padding, Gap) = (Align.Center, Align.Start, (0, 84, 0, 0), 10, 6);
        Add(new Row { Gap = 20, Pack = Align.Center, Children = { RowOf(0, "-7", spawn), RowOf(1, "7", spawn) } });
        var buttons = new Row { Gap = 6, Pack = Align.Center };
        foreach (var (title, run) in actions)
            buttons.Add(new Button(title, ButtonKind.Quiet) { Name = title, FontSize = 13, Clicked = run });
        Add(buttons);
    }

    private static Row RowOf(int side, string x, Action<int, int, int, Vector2> spawn)
    {
        TextInput unit = Field("6101"), level = Field("0"), across = Field(x), along = Field("0");
        return new Row
        {
            Gap = 6,
            Children =
            {
                unit, level, across, along,
                new Button(side == 0 ? "Mine" : "Theirs", side == 0 ? ButtonKind.Lead : ButtonKind.Destroy) { MinWidth = 96, Clicked = Spawn },
            },
        };

        void Spawn()
        {
            if (int.TryParse(unit.Text, CultureInfo.InvariantCulture, out int kind) && Model.Vars.MetaUnitsD.ContainsKey(kind)
                && int.TryParse(level.Text, CultureInfo.InvariantCulture, out int rank) && rank is >= 0 and < 30
                && float.TryParse(across.Text, CultureInfo.InvariantCulture, out float px)
                && float.TryParse(along.Text, CultureInfo.InvariantCulture, out float pz))
                spawn(side, kind, rank, new(px, pz));
        }
    }

    private static TextInput Field(string text) => new() { Text = text, MinWidth = 76, Width = 76 };
}

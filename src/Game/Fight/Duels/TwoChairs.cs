using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Fight;

/// <summary>A table with two chairs: the player sits on one, and somebody is to come for the other.</summary>
public sealed class TwoChairs : Box
{
    private const float FaceSize = 190;

    private readonly Face _face;
    private readonly Label _name;
    private readonly Icon _nobody = new("question", FaceSize * 0.55f) { Floats = true, Opacity = 0.8f };

    /// <param name="below">What the player can do and read meanwhile; it goes when somebody has come.</param>
    public TwoChairs(params Widget[] below) : base(BoxLook.Frame)
    {
        (AlignX, AlignY, Padding, Gap) = (Align.Center, Align.Center, 34, 20);
        Own = Chair(PlayerData.PlayerName, $"{PlayerData.AvatarId}", isOwn: true, out _, out _);
        Other = Chair(Vars.read_lok("lane_waiting"), "", isOwn: false, out _face, out _name);
        _face.Add(_nobody);
        Add(new Row
        {
            Gap = 34,
            Pack = Align.Center,
            Children = { Own, new Label("VS", new TextLook(72, Theme.Gold, Theme.Shade)) { AlignY = Align.Center }, Other },
        });
        Below = new Column { Gap = 20 };
        foreach (var widget in below)
            Below.Add(widget);
        Add(Below);
    }

    public Column Own { get; }

    public Column Other { get; }

    public Column Below { get; }

    /// <summary>Somebody has come.</summary>
    /// <param name="picture">Key of his picture.</param>
    public void Seat(string name, string picture)
    {
        (_name.Text, _face.Picture) = (name, picture);
        _nobody.Active = picture.Length == 0;
        Other.Bounce(0.2f);
    }

    private static Column Chair(string title, string picture, bool isOwn, out Face face, out Label name)
    {
        face = new Face(picture, FaceSize) { AlignX = Align.Center };
        name = new Label(title, Theme.Large with { Size = 24, Outline = (isOwn ? Theme.Blue : Theme.Red).Darker(0.5f) })
        {
            AlignX = Align.Center,
            MaxWidth = 240,
            MinHeight = 30,
        };
        return new Column { Gap = 8, Width = 250, Children = { face, name } };
    }
}

using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.World;

namespace Velmor.Fight.Defence;

/// <summary>What lies over the field: formations at the side, cards below, and what the defence is good for.</summary>
internal sealed class DefenseSetupScreen : Overlay
{
    private const float TrayHeight = 152, Hidden = 240;

    private readonly Dictionary<bool, Box> _trays = [];
    private readonly Label _hint = new(Vars.read_lok("defence_hint"), Theme.Bright with { Size = 19 }) { TextAlign = Align.Center, Wraps = true };
    private readonly Box _hintPlate = new(BoxLook.Dark) { AlignX = Align.Center, AlignY = Align.End, Margin = (250, 0, 250, 40), Padding = (20, 10) };
    private readonly Label _atRisk = new("", Theme.Bright with { Size = 17 }) { AlignY = Align.Center };
    private readonly Column _formations = new() { Gap = 9, AlignX = Align.Start, AlignY = Align.Start, Margin = (20, 92, 0, 0) };
    private readonly Column _buttons;
    private bool? _open;

    public DefenseSetupScreen(string title, Action back, Action clear, Action ready)
    {
        // Nothing reaches the island below.
        Solid = true;
        Add(Places);
        Add(new Ribbon(title) { AlignX = Align.Center, AlignY = Align.Start, Margin = (0, 16, 0, 0) });
        Add(Back = new("close", 52, ButtonKind.Destroy)
        {
            Name = "Back",
            Sound = "ClosePanelAudio",
            AlignX = Align.End,
            AlignY = Align.Start,
            Margin = 16,
            Clicked = back,
        });
        Add(_formations);
        _hintPlate.Add(_hint);
        Add(_hintPlate);
        _buttons = Buttons(clear, ready);
        _buttons.Active = false;
        Add(_buttons);
    }

    public IconButton Back { get; }

    /// <summary>Lies over the field itself.</summary>
    public Overlay Places { get; } = new();

    public Dictionary<bool, Row> Cards { get; } = [];

    /// <summary>Offers the other thing that can be defended.</summary>
    public void AddWay(string icon, string caption, Action clicked) => Add(new IconButton(icon, 62, ButtonKind.Lead)
    {
        Name = "Other defence",
        Caption = caption,
        AlignX = Align.Start,
        AlignY = Align.Start,
        Margin = (23, 14, 0, 0),
        Clicked = clicked,
    });

    public void AddFormations(IEnumerable<DefenseFormation> formations)
    {
        foreach (var formation in formations)
            _formations.Add(formation);
    }

    /// <summary>An empty field has nobody to send on guard, or away.</summary>
    public void ShowOrders(bool isManned) => _buttons.Active = isManned;

    /// <summary>Tells what pirates could carry off, which is less with every guard.</summary>
    public void AddRisk()
    {
        var plate = new Box(BoxLook.Dark)
        {
            Name = "At risk",
            AlignX = Align.End,
            AlignY = Align.Start,
            Margin = (0, 84, 18, 0),
            Padding = (12, 6),
            Tip = Vars.read_lok("defence_risk"),
            Children =
            {
                new Row
                {
                    Gap = 6,
                    Children = { new Icon("3605", 34) { Margin = (0, -4) }, _atRisk, new Icon($"{EntityIds.Gold}", 30) { Margin = (0, -2) } },
                },
            },
        };
        Add(plate);
    }

    public void ShowRisk(int hall, int guards) => _atRisk.Text = string.Format(Vars.read_lok("defence_loot"), RaidRules.LootValue(hall, guards).Grouped());

    public void AddCards(bool isUnit, IEnumerable<DefenseSetupCard> cards)
    {
        var row = new Row { Gap = 6 };
        foreach (var card in cards)
            row.Add(card);
        var tray = new Box(BoxLook.Frame)
        {
            AlignX = Align.Stretch,
            AlignY = Align.End,
            Height = TrayHeight,
            Margin = (18, 0, 238, -8),
            Padding = (18, 12, 18, 14),
            Offset = new(0, Hidden),
        };
        if (row.Children.Count == 0)
            tray.Add(new Label(Vars.read_lok(isUnit ? "defence_no_units" : "defence_no_spells"), Theme.Heading)
            {
                Wraps = true,
                TextAlign = Align.Center,
                AlignY = Align.Center,
                Grow = 1,
            });
        else
            tray.Add(new ScrollView { IsSideways = true, Children = { row } });
        Cards[isUnit] = row;
        Add(_trays[isUnit] = tray);
    }

    /// <summary>Sends one tray down and the other up.</summary>
    public void ShowCards(bool isUnit)
    {
        if (_open == isUnit)
            return;
        _hintPlate.Active = false;
        if (_open is { } other)
            Move(_trays[other], Hidden, delay: 0);
        Move(_trays[isUnit], 0, delay: _open is null ? 0 : 0.2f);
        _open = isUnit;
    }

    private static void Move(Box tray, float to, float delay)
    {
        float from = tray.Offset.Y;
        Motion.Run(tray, 0.25f, t => tray.Offset = new(0, from + (to - from) * t), delay: delay, name: "move");
    }

    private static Column Buttons(Action clear, Action ready) => new()
    {
        Gap = 10,
        AlignX = Align.End,
        AlignY = Align.End,
        Margin = (0, 0, 20, 22),
        Children =
        {
            new Button(Vars.read_lok("defence_clear"), ButtonKind.Quiet) { Name = "Clear", Width = 200, Clicked = clear },
            new Button(Vars.read_lok("defence_ready"), ButtonKind.Act)
            {
                Name = "Ready",
                Width = 200,
                MinHeight = 66,
                FontSize = 24,
                Sound = "fxReadyFightArena",
                Clicked = ready,
            },
        },
    };
}

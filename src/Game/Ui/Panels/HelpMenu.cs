using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Reports;
using Velmor.Startup;

namespace Velmor.Ui;

/// <summary>How the island works, a page a theme.</summary>
public sealed class HelpMenu : Panel
{
    private static readonly string[][] s_pictures =
    [
        ["1001", "1002", "1006"],
        ["1005", "1007", "1015"],
        ["3001", "3002", "3101"],
        ["6101", "6102", "Swords"],
    ];

    private readonly Row _pictures = new() { Gap = 20, Pack = Align.Center, Height = 130 };
    private readonly Label _title = new("", Theme.Heading with { Size = 22 }) { TextAlign = Align.Center };
    private readonly RichLabel _text = new("", Theme.Body with { Size = 17 }) { TextAlign = Align.Center, MinHeight = 72 };
    private readonly Label _number = new("", Theme.Heading) { TextAlign = Align.Center, MinWidth = 70 };

    private int _page;

    public HelpMenu() : base(Vars.read_lok("txtHelp"))
    {
        Width = 620;
        Add(new Box(BoxLook.Inset) { Components = { new SendLogToGameManager(seconds: 0.8) }, Children = { _pictures } });
        Add(_title);
        Add(_text);
        Add(new Row
        {
            Pack = Align.Center,
            Children =
            {
                new IconButton("back", 48, ButtonKind.Lead) { Name = "Previous", Clicked = () => OpenPanel(_page - 1) },
                _number,
                new IconButton("forward", 48, ButtonKind.Lead) { Name = "Next", Clicked = () => OpenPanel(_page + 1) },
            },
        });
        Add(new Row
        {
            Pack = Align.Center,
            Children =
            {
                new Button(Vars.read_lok("btnReportBug"), ButtonKind.Lead)
                {
                    Name = "Report",
                    Clicked = () => Follow(static hub => BugReportPanel.CatchBug(hub).LogFailure()),
                },
                new Button(Vars.read_lok("btnWriteToUs"), ButtonKind.Lead) { Name = "Write", Clicked = () => Follow(static hub => hub.Show<SupportPanel>()) },
            },
        });
        Add(new Row
        {
            Pack = Align.Center,
            Children =
            {
                Page("btnPrivacy", 0, OpenUrl.privacyUrl),
                Page("btnTerms", 1, OpenUrl.termsUrl),
            },
        });
        OpenPanel(0);
    }

    private static Button Page(string text, int id, string address) => new(Vars.read_lok(text), ButtonKind.Lead)
    {
        Active = address.Length > 0,
        FontSize = 14,
        MinHeight = 34,
        Clicked = () => OpenUrl.Open(id),
    };

    private void Follow(Action<UIController> open)
    {
        Close();
        open(UIController.uic!);
    }

    /// <summary>Before the first page comes the last one.</summary>
    public void OpenPanel(int page)
    {
        _page = (page + s_pictures.Length) % s_pictures.Length;
        _title.Text = Vars.read_lok($"help_title_{_page}");
        _text.Text = Vars.read_lok($"help_text_{_page}");
        _number.Text = $"{_page + 1} / {s_pictures.Length}";
        _pictures.DestroyChildren();
        foreach (var picture in s_pictures[_page])
            _pictures.Add(new Icon(picture, 128));
    }
}

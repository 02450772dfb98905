using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.Gallery;

/// <summary>Every widget in every state, on pages: the scene "Widgets".</summary>
public static class WidgetGallery
{
    public static void Register() => SceneManager.Register("Widgets", scene => scene.Add(new UiRoot()));

    public static void ShowPage(int page)
    {
        var root = UiRoot.OfOrder(0);
        root.Add(new Panel("Barracks")
        {
            new Row
            {
                new Label("Heading", Theme.Heading),
                new Label("Body text"),
                new Label("Bright", Theme.Bright),
                new RichLabel("Some <color=red>red</color> and <b>bold</b> <size=20>text</size>"),
            },
            new Row { new Button("Upgrade"), new Button("Battle", Theme.Orange) { Icon = "swords" }, new Button("Upgrade") { Price = 12500 }, new Button { Price = 120 }, new Button("Off") { Enabled = false }, new Button("Mail", Theme.Blue) { Badge = 7 } },
            new Row { new IconButton("close"), new IconButton("swords", 104, Theme.Orange) { Caption = "Battle", Badge = 3 }, new IconButton("cards", 76, Theme.Blue) { Caption = "Cards" } },
        });
    }
}

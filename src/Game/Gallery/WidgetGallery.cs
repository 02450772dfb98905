/*
 * Shows the game's widgets on pages that can be switched while the scene runs. Register makes one
 * scene that begins with the first page and one for each page; all lead to Build, which lays a
 * stage and a bar of buttons over a sketched island. Its local Show empties the stage and fills it
 * with a newly built page. The page methods return plain widget trees with fixed example values,
 * so they can also be used through Pages without a scene.
 */
using SkiaSharp;
using Velmor.Art;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island.Scenery;
using Velmor.Rules.Definitions;
using Velmor.Ui;

namespace Velmor.Gallery;

/// <summary>Every widget in every state, on pages: the scene "Widgets".</summary>
public static class WidgetGallery
{
    /// <summary>
    /// The order counts: it is the order of the buttons, and the entry at index 0 is what "Widgets"
    /// opens with. The functions are kept rather than widgets because a page is destroyed when
    /// another takes its place.
    /// </summary>
    private static readonly (string Name, Func<Widget> Build)[] s_pages =
    [
        ("Island", IslandPage),
        ("Window", SampleWindow.Build),
        ("Controls", ControlsPage),
        ("Cards", CardsPage),
        ("Texts", TextsPage),
        ("Layout", LayoutPage),
    ];

    public static IEnumerable<(string Name, Func<Widget> Build)> Pages => s_pages;

    /// <summary>"Widgets" begins with the first page; each page is a scene, too: "Widgets Cards".</summary>
    public static void Register()
    {
        SceneManager.Register("Widgets", scene => Build(scene, 0));
        for (var i = 0; i < s_pages.Length; i++)
        {
            // A for loop has one variable for all its rounds, and the lambda runs long after the
            // loop. Without this copy each scene would read i as 6, the length of the table, and
            // fail on the index.
            var page = i;
            SceneManager.Register($"Widgets {s_pages[i].Name}", scene => Build(scene, page));
        }
    }

    /// <summary>
    /// The parameter first is an index into s_pages and matters just for the opening page; from
    /// then on the buttons pass their own build function.
    /// </summary>
    private static void Build(Scene scene, int first)
    {
        IslandSketch.Build(scene);
        var stage = new Overlay();
        var buttons = new Row { AlignX = Align.Start, AlignY = Align.End, Margin = (10, 6), Gap = 4 };
        // Unlike a for loop, foreach has new variables in each round, so the lambda can use build
        // without a copy.
        foreach (var (name, build) in s_pages)
            buttons.Add(SmallButton(name, ButtonKind.Quiet, () => Show(build)));
        // The exclusive or with true flips the direction on each click. The setting is static and
        // not tied to a page, so it stays when another page is chosen.
        buttons.Add(SmallButton("Mirror", ButtonKind.Precious, () => UiDirection.IsRightToLeft ^= true));
        scene.Add(new UiRoot { stage });
        // The buttons have a root of their own, apart from the stage, so changing the page leaves
        // them untouched.
        scene.Add(new UiRoot(10) { buttons });
        // Comes last, when the stage already hangs in the scene, so the first page is added in the
        // same situation as the later ones.
        Show(s_pages[first].Build);

        void Show(Func<Widget> build)
        {
            // The old page goes before the new one is built, so there is one page at a time. What
            // was typed or switched on a page is lost, and it starts from its example values when
            // shown again.
            stage.DestroyChildren();
            stage.Add(build());
        }
    }

    private static Button SmallButton(string text, ButtonKind kind, Action clicked)
        => new(text, kind) { FontSize = 13, MinHeight = 30, Clicked = clicked };

    /// <summary>
    /// Imitates the view of the island during play, with counters, name tags, bubbles and the large
    /// buttons, all placed at fixed points or edges. Clicks on some of them show the notices that
    /// fly, rise or stay.
    /// </summary>
    private static Widget IslandPage()
    {
        var gold = new CounterPill("3001", 148250, () => { });
        // Set in a second step because the action uses gold itself, which can't be named in its
        // own initializer. The empty action above is replaced by this one.
        gold.Clicked = () =>
        {
            // The amount grows on arrival and not on the click, so the counter goes from 148250 to
            // 149450 as the coins reach it. The number in the rising text is written separately
            // and has to match.
            Notices.Fly("3001", new SKPoint(400, 400), gold.Target, arrived: () => gold.Amount += 1200);
            Notices.Rise("+1200", "3001", new SKPoint(400, 380));
        };
        // The bubble and the confetti share an overlay and the same point. Keep both coordinates
        // equal when moving one, or the burst no longer comes from the bubble.
        var sky = new Overlay { new MapBubble("3316") { Pin = new SKPoint(980, 330) } };
        Confetti.Burst(sky, new SKPoint(980, 330));
        return new Overlay
        {
            sky,
            new Row
            {
                AlignX = Align.Start,
                AlignY = Align.Start,
                Margin = (210, 14, 80, 0),
                Gap = 4,
                Children =
                {
                    gold,
                    new CounterPill("3002", 1320, () => { }),
                    new CounterPill("201", 6400),
                    new CounterPill("202", 3875),
                    new CounterPill("101", 9120),
                },
            },
            new IconButton("gear") { AlignX = Align.End, AlignY = Align.Start, Margin = 14, Tip = "Sound, language and <color=yellow>account</color>" },
            new NameTag("Town Hall", 9) { Pin = new SKPoint(640, 300) },
            new NameTag("Harbour") { Pin = new SKPoint(420, 430) },
            new MapBubble("6005") { Pin = new SKPoint(420, 260), Clicked = () => Notices.Rise("+3", "6005", new SKPoint(420, 220)) },
            new MapBubble("3001") { Pin = new SKPoint(860, 250), Clicked = () => Notices.Show("The bank is <color=yellow>full</color>", "3001") },
            new SpeechBubble(new(Pictures.KeyOf(Character.Karlos), 84),
                "The red ship is back from the spice coast. Shall we unload the cargo?", "The harbour master", Theme.Teal)
            {
                AlignX = Align.Start,
                AlignY = Align.End,
                Margin = (18, 0, 0, 60),
            },
            new Row
            {
                AlignX = Align.End,
                AlignY = Align.End,
                Margin = (0, 0, 26, 22),
                Gap = 18,
                Children =
                {
                    new IconButton("chest", 78, ButtonKind.Precious) { Caption = "Shop", AlignY = Align.End },
                    new IconButton("book", 78, ButtonKind.Trade) { Caption = "Skills", AlignY = Align.End },
                    new IconButton("cards", 78, ButtonKind.Lead) { Caption = "Cards", Badge = 2, AlignY = Align.End },
                    new IconButton("swords", 104, ButtonKind.Fight) { Caption = "Battle", Badge = 3 },
                },
            },
        };
    }

    private static Widget ControlsPage()
    {
        // One group for all three choices below makes them exclude each other. It is created with
        // the page, so each showing starts with Mill chosen again.
        var group = new ToggleGroup();
        return new Panel("Controls")
        {
            Width = 940,
            Children =
            {
                new Row
                {
                    // The row sets similar states side by side: a price that can't be afforded,
                    // through IsAffordable, is something other than a button that is switched off
                    // through Enabled.
                    new Button("Upgrade"),
                    new Button("Battle", ButtonKind.Fight) { Icon = "swords" },
                    new Button("Upgrade") { Price = 12500 },
                    new Button { Price = 120 },
                    new Button { Price = 980, PriceIcon = "3002", IsAffordable = false },
                    new Button("Off") { Enabled = false },
                    new Button("Mail", ButtonKind.Lead) { Badge = 7 },
                    new IconButton("info"),
                    new IconButton("plus", 46, ButtonKind.Act),
                    new IconButton("search", 46, ButtonKind.Lead),
                },
                new Row
                {
                    Gap = 24,
                    Children =
                    {
                        new Column
                        {
                            // Locked is on and disabled at once, to show that the two states
                            // combine. For the bars in the next column, the text is not derived
                            // from the fill: 0.3 and "3 / 10" are matched by hand.
                            Grow = 1,
                            Children =
                            {
                                new Toggle("Music", true),
                                new Toggle("Effects"),
                                new Toggle("Locked", true) { Enabled = false },
                                new AmountPicker(1, 250, 40) { Icon = "3001" },
                                new Slider(value: 0.2f) { Enabled = false },
                            },
                        },
                        new Column
                        {
                            Grow = 1,
                            Children =
                            {
                                new TextInput("Name of your island") { MaxLength = 20 },
                                new TextInput { Text = "Spice harbour" },
                                new ProgressBar(0.3f) { Text = "3 / 10", Parts = 10 },
                                new ProgressBar(0.72f, Theme.Blue) { Text = $"{8450.Grouped()} / {12000.Grouped()}", Height = 26 },
                                new ProgressBar(0.04f, Theme.Red),
                            },
                        },
                    },
                },
                new Row
                {
                    Gap = 14,
                    Children =
                    {
                        new Choice { Group = group, Grow = 1, IsOn = true, Children = { new Row { new Icon("1006", 60), new Label("Mill", Theme.Heading) } } },
                        new Choice { Group = group, Grow = 1, Children = { new Row { new Icon("1005", 60), new Label("Farm", Theme.Heading) } } },
                        new Choice
                        {
                            Group = group,
                            Grow = 1,
                            Enabled = false,
                            Children = { new Row { new Icon("1019", 60), new Label("Storehouse", Theme.Heading) } },
                        },
                    },
                },
                new Row
                {
                    new RubyButton("Finish", 12),
                    new Button("Open a window", ButtonKind.Lead) { Clicked = () => Question().Open() },
                    new Button("Notice", ButtonKind.Trade) { Clicked = () => Notices.Show("A ship has arrived", "b_ship") },
                    new Button("Hold me", ButtonKind.Precious) { HoldRepeat = 0.1f, Held = () => Notices.Rise("+1", "3001", new SKPoint(640, 500)) },
                },
            },
        };
    }

    /// <summary>
    /// Makes a new panel on each call, so each click on "Open a window" opens a fresh one. Both
    /// answers merely close it.
    /// </summary>
    private static Panel Question()
    {
        // The panel is stored first and filled afterwards because its buttons refer to
        // panel.Close.
        var panel = new Panel("Leave?") { Width = 420 };
        panel.Add(new RichLabel("The fight is <b>not over</b>. Who leaves now loses <color=red>12 cups</color>.", Theme.Body with { Size = 16 })
        {
            TextAlign = Align.Center,
        });
        panel.Add(new Row
        {
            Pack = Align.Center,
            Children =
            {
                new Button("Stay") { Width = 130, Clicked = panel.Close },
                new Button("Leave", ButtonKind.Destroy) { Width = 130, Clicked = panel.Close },
            },
        });
        return panel;
    }

    private static Widget CardsPage()
    {
        // Accepts strings alone, which is what CardOf gives a card as its payload. Dropping
        // Leopold therefore shows "Leopold joins the hand"; the code here changes neither the card
        // nor the target.
        var place = new Box(BoxLook.Dark)
        {
            Width = 250,
            Height = 150,
            Pack = Align.Center,
            Drop = new DropTarget { Accepts = what => what is string, Dropped = what => Notices.Show($"{what} joins the hand") },
            Children = { new Label("Drop a card here", Theme.Bright) { TextAlign = Align.Center } },
        };
        return new Column
        {
            AlignX = Align.Center,
            AlignY = Align.Center,
            Gap = 26,
            Children =
            {
                new Row
                {
                    // The later cards each show a special state: Salty Sue is partly covered at
                    // 0.55, Flambe is selected, and Mugsy is disabled at level 0.
                    Gap = 12,
                    Pack = Align.Center,
                    Children =
                    {
                        CardOf("6101", "Cookie Squad", 3, 7, Theme.Blue),
                        CardOf("6102", "Clementine", 3, 6, Theme.Blue),
                        CardOf("6104", "Leopold", 5, 4, Theme.Purple),
                        CardOf("6120", "Salty Sue", 4, 5, Theme.Orange, cover: 0.55f),
                        CardOf("6015", "Flambe", 6, 3, Theme.Red, selected: true),
                        CardOf("6110", "Mugsy", 7, 0, Theme.Purple, enabled: false),
                    },
                },
                new Row
                {
                    Pack = Align.Center,
                    Gap = 12,
                    Children =
                    {
                        new ItemTile("3001", Theme.Gold) { Count = "x14" },
                        new ItemTile("3002", Theme.Red) { Count = "3/5", IsSelected = true },
                        new ItemTile("6005", Theme.Purple, 90),
                        new ItemTile("101", Theme.Rgb(0xA8C050), 50) { Count = "9" },
                        new Column
                        {
                            Gap = 6,
                            Children = { new TypeSign(UnitTypeE.Shooter, 30), new TypeSign(UnitTypeE.Tank, 30), new TypeSign(UnitTypeE.Flying, 30) },
                        },
                        place,
                    },
                },
            },
        };
    }

    /// <summary>
    /// The name is both the caption and the payload for dragging. If the payload got another type,
    /// the drop target on this page would refuse the card.
    /// </summary>
    private static Card CardOf(string icon, string name, int cost, int level, SKColor color, bool selected = false, float cover = 0, bool enabled = true)
        => new(icon, name, color)
        {
            Cost = cost,
            Level = level,
            IsSelected = selected,
            Cover = cover,
            Enabled = enabled,
            Clicked = () => { },
            Drag = new DragSource { Payload = name },
        };

    /// <summary>
    /// Puts a box that stays in place beside a grid that scrolls, to show how Dock, ScrollView and
    /// Grid share a panel of fixed size.
    /// </summary>
    private static Widget LayoutPage()
    {
        var goods = new Grid { CellWidth = 96, CellHeight = 96, Gap = 8 };
        // Both ends are included, which makes 22 tiles. The count is the id less 100, so 101 shows
        // 1 and 122 shows 22, and the order of the tiles can be checked at a glance.
        for (int id = 101; id <= 122; id++)
            goods.Add(new ItemTile($"{id}", size: 84) { Count = $"{id - 100}" });
        // A function instead of a picture puts off the search for the image until it is asked for.
        // It gives null as long as Icon.Find isn't set.
        var scenery = new Picture { Later = static () => Icon.Find?.Invoke("1001-5"), Width = 190, Height = 190 };
        return new Panel("Layout")
        {
            Width = 760,
            Height = 500,
            Children =
            {
                new Dock
                {
                    Grow = 1,
                    Gap = 12,
                    Children =
                    {
                        new Box(BoxLook.Inset)
                        {
                            // The box names the side it is docked to, while the ScrollView names
                            // none. As the box is outside the ScrollView, it doesn't move with the
                            // goods.
                            Side = Side.Start,
                            Children = { scenery, new Label("Stays where it is", Theme.Heading) { TextAlign = Align.Center } },
                        },
                        new ScrollView { goods },
                    },
                },
            },
        };
    }

    /// <summary>
    /// Gathers the hard cases of text: marks within a line, a lone "&lt;" that must not be taken
    /// for a mark, right-to-left writing mixed with Latin letters and two kinds of digits, a line
    /// too long for its width, and a text that wraps. Changes to the labels can be checked here,
    /// also with Mirror switched on.
    /// </summary>
    private static Widget TextsPage() => new Panel("Texts")
    {
        Width = 900,
        Children =
        {
            new Row
            {
                // The same kind of label in several styles; "Body text" names none and so shows
                // the default one.
                new Label("Heading", Theme.Heading),
                new Label("Body text"),
                new Label("Small text", Theme.Small),
                new Label("Bright", Theme.Bright),
                new Label("Large", Theme.Large),
            },
            new RichLabel("Marks: <color=red>red</color>, <color=#2E74CC>by number</color>, <b>bold</b>, <size=22>large</size>, and 3 < 4 stays as it is."),
            new RichLabel(
                "سلام کاپیتان! ۱۲ سرباز و 350 سکه (Barracks) آماده است. <color=red>این جمله‌ی بلندتر</color> برای آزمودن شکستن سطر راست‌به‌چپ است.",
                Theme.Body with { Size = 18 }),
            new Label("ساختمان سربازخانه ارتقا یافت ۲۱", Theme.Large),
            new Label(
                "A line that is far too long for its place is made smaller at first and then cut off at its end, so that nothing ever overlaps",
                Theme.Heading)
            {
                Width = 560,
                AlignX = Align.Start,
            },
            new Box(BoxLook.Inset)
            {
                new Label("A text that wraps: the island wakes, the mill turns, and the first ship of the day comes in with salt, cloth "
                    + "and news from the spice coast. Whoever has stored enough grain may bake; whoever has not, trades.")
                {
                    // Turns on line breaking, which the overlong label above goes without: that
                    // one is held to a single line in a width of 560.
                    Wraps = true,
                },
            },
        },
    };
}

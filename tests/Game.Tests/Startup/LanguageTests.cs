using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Startup;

namespace Velmor.Game.Tests.Startup;

public sealed class LanguageTests : IDisposable
{
    private const int Serbian = 2, Croatian = 3;

    public LanguageTests()
    {
        GameLoop.Reset();
        Localization.ReadXml();
    }

    public void Dispose()
    {
        (Vars.jezik[Serbian], Vars.jezik[Croatian]) = ("srb", "hrv");
        GameLoop.Reset();
    }

    [Fact]
    public void A_switch_changes_the_screen_at_once_but_nobodys_name()
    {
        string yes = Vars.read_lok("btnYes"), music = Vars.read_lok("txtMusic");
        var panel = new Panel(music) { new Button(yes), new Label(new string(yes)) { Name = "A player" } };
        UiTest.Show(panel);

        // There and back, by a language in which one of the words stays the same.
        foreach (int language in new[] { Croatian, Serbian, 1, Croatian })
            Localization.ChangeLanguage(language);

        Assert.Equal(("Glazba", "Da", yes), (panel.Title, UiTest.Find<Button>("Da").Text, UiTest.Find<Label>("A player").Text));
        Localization.ChangeLanguage(1);
        Assert.Equal((music, yes), (panel.Title, UiTest.Find<Button>(yes).Text));
        Assert.Equal([1, Serbian, Croatian], Localization.Offered);
    }

    [Theory]
    [InlineData("eng", "It's \"mild\"... or \"hot\".", "It’s “mild”… or “hot”.")]
    [InlineData("srb", "Zove se \"blago\"... ili \"ljuto\".", "Zove se „blago”… ili „ljuto”.")]
    [InlineData("srb", "Unapredi Mikser na nivo 2. Dobij bitku 12", "Unapredi Mikser na nivo\u00a02. Dobij bitku\u00a012")]
    [InlineData("eng", "Train 10 soldiers.", "Train 10 soldiers.")]
    public void Texts_are_set_as_a_printer_would(string language, string typed, string printed) =>
        Assert.Equal(printed, Typography.Set(typed, language));

    [Fact]
    public void What_is_typed_in_a_hurry_is_found() => Assert.Equal("brasno, secer i cvrst dumbir", Typography.Plain("Brašno, Šećer i čvrst Đumbir"));

    [Fact]
    public void A_language_from_right_to_left_mirrors_the_screen_and_joins_its_letters()
    {
        Vars.jezik[Croatian] = "irn";
        var row = new Row { Width = 400, Children = { new Label(Vars.read_lok("txtBuy")), new Spacer(), new Label(Vars.read_lok("txtSell")) } };
        UiTest.Show(row);
        float before = row.Children[0] is Widget first ? first.ScreenBounds.Left : 0;

        Localization.ChangeLanguage(Croatian);
        Assert.Equal(1, Vars.currLangRTL);
        var buy = UiTest.Find<Label>("خرید");
        Assert.True(buy.ScreenBounds.Left > before + 200);
        // Joined letters are narrower than the same ones apart.
        Assert.True(buy.PreferredSize.Width < "خرید".Sum(letter => new Label(letter.ToString(), buy.Look).PreferredSize.Width));

        Localization.ChangeLanguage(1);
        Assert.Equal((0, before), (Vars.currLangRTL, buy.ScreenBounds.Left));
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(0)]
    [InlineData(4)]
    [InlineData(int.MaxValue)]
    public void An_unknown_language_is_English(int stored)
    {
        StoredSettings.Set("lang", stored);
        Localization.ReadXml();
        Assert.Equal((1, "Yes"), (Vars.language, Vars.read_lok("btnYes")));
    }
}

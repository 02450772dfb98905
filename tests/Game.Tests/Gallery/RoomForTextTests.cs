using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Startup;

namespace Velmor.Game.Tests.Gallery;

/// <summary>Windows were drawn with one language in mind; words are longer in the others.</summary>
public sealed class RoomForTextTests : IDisposable
{
    private const string ShowsCutText = "Widgets Texts";

    public RoomForTextTests()
    {
        GameLoop.Reset();
        GameScenes.Register();
    }

    public void Dispose() => GameLoop.Reset();

    [Theory]
    [InlineData("eng")]
    [InlineData("srb")]
    [InlineData("hrv")]
    public void No_text_of_any_scene_is_cut(string language)
    {
        var cut = new List<string>();
        foreach (string scene in SceneManager.Names.Where(static name => name != ShowsCutText).ToArray())
        {
            GameLoop.Reset();
            GameScenes.Register();
            Localization.Choose(language);
            Localization.ReadXml();
            SceneManager.Load(scene);
            UiTest.Resize(900, 600);
            UiTest.Wait(2);
            UiRoot.LayOut();
            cut.AddRange(UiTest.Shown.OfType<Label>().Where(label => label.IsCut).Select(label => $"{scene}: {label.Text}"));
        }
        Assert.Empty(cut);
    }

    [Theory]
    [InlineData("eng")]
    [InlineData("srb")]
    [InlineData("hrv")]
    public void Every_troop_and_spell_has_room_for_its_name_on_the_smallest_card(string language)
    {
        Localization.Choose(language);
        Localization.ReadXml();
        Card[] cards = [.. Vars.wordDict.Keys.Select(IdOf).Where(id => id > 0).Select(id => new Card($"{id}", EntityNames.Of(id), width: 84))];
        UiTest.Show(cards);

        Assert.InRange(cards.Length, 50, 500);
        Assert.Empty(UiTest.Shown.OfType<Label>().Where(label => label.IsCut).Select(label => label.Text));
    }

    private static int IdOf(string key) =>
        (key.StartsWith("unit_", StringComparison.Ordinal) || key.StartsWith("spell_name_", StringComparison.Ordinal))
        && int.TryParse(key[(key.LastIndexOf('_') + 1)..], out int id) ? id : 0;
}

using Velmor.Art;
using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Ui;

namespace Velmor.Game.Tests.Ui;

public sealed class SpeechTests : IDisposable
{
    public SpeechTests() => GameLoop.Reset();

    public void Dispose() => GameLoop.Reset();

    [Theory]
    [InlineData(Character.Lucy, "helper_mumble")]
    [InlineData(Character.GeneralGreen, "general_mumble")]
    [InlineData(Character.Samuel, "samuel_mumble")]
    [InlineData(Character.Mike, "mike_mumble")]
    [InlineData(Character.Karlos, "karlos_mumble")]
    public void Each_speaker_mumbles_one_phrase_after_the_other(Character character, string voice)
    {
        Speech.Say(character, new string('a', 150));
        var heard = Listen(2.5);
        Assert.InRange(heard.Count, 3, 6);
        Assert.All(heard, phrase => Assert.StartsWith(voice, phrase));
        Assert.All(heard.Zip(heard.Skip(1)), pair => Assert.NotEqual(pair.First, pair.Second));
        Listen(1.5);
        Assert.Empty(Listen(2));
    }

    [Fact]
    public void A_reader_in_a_hurry_hears_only_the_first_words()
    {
        var bubble = Speaker.Of(Character.Lucy).Remark(new string('a', 400));
        UiTest.Show(bubble);
        var first = Assert.Single(Listen(0.5));
        bubble.Click();
        Assert.Equal([first], Listen(3));
    }

    private static List<string> Listen(double seconds)
    {
        var heard = new List<string>();
        for (var frame = 0; frame < seconds * 60; frame++)
        {
            if (Speech.Phrase is { } phrase && heard.LastOrDefault() != phrase)
                heard.Add(phrase);
            GameLoop.Step();
        }
        return heard;
    }
}

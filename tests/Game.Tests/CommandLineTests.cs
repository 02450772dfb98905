using Velmor.Engine.Platform;

namespace Velmor.Game.Tests;

public class CommandLineTests
{
    [Fact]
    public void Arguments_say_what_to_draw_and_where_to_play()
    {
        var options = CommandLine.Parse(["--picture", "a.png", "--size", "800x600", "--after", "2.5", "--server", "http://10.0.0.7:1323"]);
        Assert.Equal(("a.png", (800, 600), 2.5, "http://10.0.0.7:1323"), (options.Picture, options.Size, options.After, options.Server));
    }

    [Theory]
    [InlineData("--size", "800")]
    [InlineData("--size", "800x0")]
    [InlineData("--size", "-800x600")]
    [InlineData("--after", "soon")]
    [InlineData("--server", "10.0.0.7:1323")]
    [InlineData("--server", "localhost:1323")]
    public void A_wrong_argument_is_named(string name, string value) =>
        Assert.Contains($"{name} {value}", Assert.Throws<PlatformException>(() => CommandLine.Parse([name, value])).Message);

    [Theory]
    [InlineData("--langage", "hrv")]
    [InlineData("--help", "")]
    public void An_option_that_does_not_exist_is_answered_by_those_that_do(string name, string value)
    {
        string told = Assert.Throws<PlatformException>(() => CommandLine.Parse([name, value])).Message;
        Assert.Contains(name, told);
        Assert.Contains("--language", told);
    }

    [Fact]
    public void An_option_has_its_value_behind_it_or_is_complained_about()
    {
        Assert.Equal("http://10.0.0.7:1323", CommandLine.Parse(["--server=http://10.0.0.7:1323"]).Server);
        foreach (string[] args in (string[][])[["--server"], ["--server", "--development"]])
            Assert.Contains("--server", Assert.Throws<PlatformException>(() => CommandLine.Parse(args)).Message);
    }

    [Fact]
    public void Who_plays_on_another_server_hears_where_its_beginning_is_chosen() => Assert.Contains("--start settled",
        Assert.Throws<PlatformException>(() => CommandLine.Parse(["--server", "http://10.0.0.7:1323", "--start", "settled"])).Message);
}

using System.Text.RegularExpressions;
using Velmor.Players;
using Velmor.Rules.Tests.Content;
using Velmor.Rules.Village;

namespace Velmor.Rules.Tests;

public sealed partial class PlayerNameTests
{
    [Theory]
    [InlineData("Šule Ž. 7", true)]
    [InlineData("می‌خواهم", true)]
    [InlineData("Guest of honour", true)]
    [InlineData("Guest1001", true)]
    [InlineData("Guest1002", false)]
    [InlineData(" guest 1002", false)]
    [InlineData("Ben\u202Eneb", false)]
    [InlineData("Ben\u2066", false)]
    [InlineData("Ben\u2028", false)]
    [InlineData("Ben\n", false)]
    [InlineData(" \u00A0 ", false)]
    [InlineData("\u200D\u200D\u200D", false)]
    [InlineData("harbour  Office!", false)]
    [InlineData("Ben (Computer)", false)]
    public void A_name_shows_and_is_nobody_elses(string name, bool isFree) => Assert.Equal(isFree, PlayerNames.IsFreeFor(1001, name));

    [Fact]
    public void Nobody_is_called_like_a_neighbour_in_any_language()
    {
        string[] names = [.. Directory.EnumerateFiles(Path.Combine(ContentFolder.Path, "texts"), "*.xml", SearchOption.AllDirectories)
            .SelectMany(file => Neighbour().Matches(File.ReadAllText(file))).Select(match => match.Groups[1].Value)];
        Assert.NotEmpty(names);
        Assert.All(names, name => Assert.False(PlayerNames.IsFreeFor(1001, name.Replace("{0}", "Ben")), name));
    }

    [GeneratedRegex(@"<(?:neighbour_\d+|friends_computer|charName_1)>([^<]+)<")]
    private static partial Regex Neighbour();
}

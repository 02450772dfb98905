using System.Text.RegularExpressions;
using Velmor.Players;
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
    [InlineData("1002", false)]
    [InlineData("1002 ", false)]
    [InlineData("1 002", false)]
    [InlineData("10\u200D02", false)]
    [InlineData("#1002!", false)]
    [InlineData("1oo2", false)]
    [InlineData("lOO2", false)]
    [InlineData("1OOl", false)]
    [InlineData("1\u043E\u043E2", false)]
    [InlineData("１００２", false)]
    [InlineData("١٠٠٢", false)]
    [InlineData("①⓪⓪②", false)]
    [InlineData("Guest¹⁰⁰²", false)]
    [InlineData("777", true)]
    [InlineData("lol123", true)]
    [InlineData("Lilo99", true)]
    [InlineData("99Olli", true)]
    [InlineData("Iolo", true)]
    [InlineData("10/12", true)]
    [InlineData("1001 nights", true)]
    [InlineData("01002", true)]
    [InlineData("24/7", true)]
    [InlineData("Ben\u202Eneb", false)]
    [InlineData("Ben\u2066", false)]
    [InlineData("Ben\u2028", false)]
    [InlineData("Ben\n", false)]
    [InlineData(" \u00A0 ", false)]
    [InlineData("\u200D\u200D\u200D", false)]
    [InlineData("harbour  Office!", false)]
    [InlineData("Ben (Computer)", false)]
    [InlineData("Bob (computer).", false)]
    [InlineData("Gener\u0430l Green", false)]
    [InlineData("Gu\u0435st1001", false)]
    [InlineData("GuestlOO2", false)]
    [InlineData("Ｖｅｌｍｏｒ", false)]
    [InlineData("𝐕𝐞𝐥𝐦𝐨𝐫", false)]
    [InlineData("VeImor", false)]
    [InlineData("Velmor support", false)]
    [InlineData("The V-e-l-m-o-r team", false)]
    [InlineData("S u p p o r t", false)]
    [InlineData("podrska", false)]
    [InlineData("ADMlN", false)]
    [InlineData("Badminton Ben", true)]
    [InlineData("AUNT TOMATÖ", false)]
    [InlineData("Aunt Toma\u0301to", false)]
    [InlineData("\u3164\u3164\u3164", false)]
    [InlineData("\u0301\u0301 \u0301", false)]
    [InlineData("Ben\U000E0041", false)]
    [InlineData("Ben\uD800", false)]
    [InlineData("Z\u0301\u0302\u0303oe", false)]
    [InlineData("Đorđe Čvorović", true)]
    [InlineData("Ђорђе Љубичић", true)]
    [InlineData("Јована", true)]
    [InlineData("Jürgen Groß", true)]
    [InlineData("Işıl Çağrı", true)]
    [InlineData("Nguyê\u0303n", true)]
    [InlineData("Computer-Ben", true)]
    [InlineData("Ben ❤️ 🍪", true)]
    [InlineData("<size=90>B", true)]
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

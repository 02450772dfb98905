using Velmor.Developer;
using Velmor.Startup;

namespace Velmor.Game.Tests.Startup;

public sealed class NameTests
{
    [Theory]
    [InlineData("", false, false)]
    [InlineData("Jo", false, true)]
    [InlineData("Ana", true, true)]
    [InlineData("Captain Dumpling 12", true, false)]
    [InlineData("Captain Dumpling 123", false, false)]
    [InlineData("کاپیتان", true, true)]
    [InlineData("Ana\n", true, false)]
    public void Names_are_judged_by_length_or_by_letters(string name, bool fitsIn, bool isWord)
    {
        Assert.Equal(fitsIn ? "ok" : "userNameLenghtError", new MiddleEasternUsernameChecker().Check(name));
        Assert.Equal(isWord ? "ok" : "userNameCharactersError", new EnglishUsernameChecker().Check(name));
    }

    [Fact]
    public void Nicknames_are_filled_up_to_their_length()
    {
        var random = new Random(1);
        string[] names = [.. Enumerable.Range(0, 5000).Select(_ => RandomNicknameGenerator.GenerateRandomName(random))];
        Assert.All(names, name => Assert.InRange(name.Length, 3, 16));
        // A word that is too long by itself stands alone.
        Assert.All(names.Where(name => name.Length > 11 && !char.IsAsciiDigit(name[^1])),
            name => Assert.Contains(name, new[] { "Catastrophic", "Encyclopedic" }));
        Assert.True(names.Distinct().Count() > 3000);
    }
}

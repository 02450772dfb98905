using System.Text.RegularExpressions;
using Velmor.Startup;

namespace Velmor.Developer;

/// <summary>Letters, digits and underscores only.</summary>
internal sealed partial class EnglishUsernameChecker : AbstractUsernameChecker
{
    public override string Check(string username) => Word().IsMatch(username) ? Ok : "userNameCharactersError";

    [GeneratedRegex(@"^\w+\z")]
    private static partial Regex Word();
}

using System.Globalization;

namespace Velmor.Rules.Records;

/// <summary>Names of the relay's rooms.</summary>
public static class RelayRooms
{
    /// <summary>Players who look for an opponent meet here. Everybody plays in one league.</summary>
    public const string Arena = "silver";

    private const char Separator = '.';

    /// <summary>A room for a fight between friends. Both are told nothing but its name, so that says who stands on the left.</summary>
    public static string ForFriends(int left) => string.Create(CultureInfo.InvariantCulture, $"{Guid.NewGuid()}{Separator}{left}");

    /// <summary>The player on the left of such a room.</summary>
    public static int LeftIn(string room) =>
        int.TryParse(room.AsSpan(room.LastIndexOf(Separator) + 1), NumberStyles.None, CultureInfo.InvariantCulture, out int left) ? left : 0;
}

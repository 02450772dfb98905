using System.Globalization;

namespace Velmor.Rules.Records;

/// <summary>
/// Goes with each request: which program of the player asks, and which record of him it shows. Somebody with two computers
/// would pay on one for what he has changed on the other.
/// </summary>
/// <param name="Program">New with each start of the game; a session can be that of several, and is renewed while one runs.</param>
/// <param name="Read">As <see cref="Bulk.read"/> names it.</param>
public sealed record SeenRecord(Guid Program, long Read)
{
    public const string Header = "Velmor-Seen";

    public static SeenRecord? Parse(string? text) =>
        text?.Split('/') is [var program, var read] && Guid.TryParseExact(program, "N", out var id)
        && long.TryParse(read, NumberStyles.None, CultureInfo.InvariantCulture, out long record)
            ? new(id, record)
            : null;

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{Program:N}/{Read}");
}

using System.Globalization;
using System.Text.Json;

namespace Velmor.Rules.Records;

/// <summary>What a player says when the field stands before him: "5123_isReady_[6101,6102]_3502_6005".</summary>
/// <param name="Spell">-1 for none.</param>
public sealed record ReadyMessage(int Player, int[] Cards, int Avatar, int Spell)
{
    private const string Word = "isReady";

    /// <returns>Null when the text says something else.</returns>
    public static ReadyMessage? Parse(string text)
    {
        if (text.Split('_') is not [var player, Word, var cards, var avatar, var spell])
            return null;
        try
        {
            return new(Number(player), GameJson.Read<int[]>(cards), Number(avatar), Number(spell));
        }
        catch (Exception error) when (error is JsonException or FormatException or OverflowException)
        {
            return null;
        }
    }

    public override string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"{Player}_{Word}_{GameJson.Write(Cards)}_{Avatar}_{Spell}");

    private static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}

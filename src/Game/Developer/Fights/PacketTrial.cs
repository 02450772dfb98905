/*
 * Builds a packet from typed field names and values, turns it into bytes, reads the bytes back and
 * lists what arrived. Open asks for the two texts and hands them to Describe, which answers with
 * the listing or with a one-line reason, so a typing mistake ends up in the same window as a
 * result.
 */
using System.Globalization;
using System.Text;
using Zurazar;

namespace Velmor.Developer;

/// <summary>The bytes of a packet, and what is read from them.</summary>
internal static class PacketTrial
{
    public static void Open() => DeveloperForm.AskText("Packet", static texts => Findings.Show("Packet", Describe(texts[0], texts[1])),
        ("Action", nameof(NetworkActionE.Hit)), ("Fields", "PlayerID=0 UnitID=3 DamageAmount=12"));

    /// <param name="fields">Pairs of a field's name and its value.</param>
    internal static string Describe(string action, string fields)
    {
        if (!Enum.TryParse(action, ignoreCase: true, out NetworkActionE type))
            return $"There is no action {action}";
        var builder = new PacketBuilder();
        try
        {
            foreach (string[] pair in fields.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static field => field.Split('=', 2)))
            {
                // The setter is found by its exact name, case included: "UnitID=3" calls
                // SetUnitID, whose first parameter decides how "3" is converted.
                var set = typeof(PacketBuilder).GetMethod($"Set{pair[0]}") ?? throw new FormatException($"There is no field {pair[0]}");
                var kind = set.GetParameters()[0].ParameterType;
                // A field typed without "=" has only one part, so its own name is taken as the
                // value.
                set.Invoke(builder, [kind.IsEnum ? Enum.Parse(kind, pair[^1]) : Convert.ChangeType(pair[^1], kind, CultureInfo.InvariantCulture)]);
            }
            byte[] bytes = NetworkAction.ToBytes(type, builder.Build());
            var read = NetworkAction.FromBytes(bytes);
            var text = new StringBuilder($"{bytes.Length} bytes: {Convert.ToHexString(bytes)}\n{read.ActionType}");
            // A fresh PacketObject serves as the measure: a field sent with its default value is
            // not listed, nor is one of a reference type.
            foreach (var field in typeof(PacketObject).GetProperties()
                .Where(field => !Equals(field.GetValue(read.PObject), field.GetValue(new PacketObject())) && field.PropertyType.IsValueType))
                text.Append(CultureInfo.InvariantCulture, $"\n{field.Name} = {field.GetValue(read.PObject)}");
            return text.ToString();
        }
        catch (Exception error) when (error is FormatException or InvalidCastException or OverflowException or ArgumentException or BadPacketFormatException)
        {
            return error.Message;
        }
    }
}

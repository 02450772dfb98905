using System.Text.Json;

namespace Velmor.Reports;

/// <summary>What the report service answers a player.</summary>
public readonly record struct ReportAnswer(bool Success, string Text)
{
    internal static ReportAnswer Read(string? answer)
    {
        try
        {
            if (answer is null)
                return new(false, "");
            using var json = JsonDocument.Parse(answer);
            if (json.RootElement.TryGetProperty("result", out var result) && result.ValueKind == JsonValueKind.True)
                return new(true, "Success!");
            return new(false, json.RootElement.GetProperty("error").GetProperty("message").GetString() ?? "");
        }
        catch (Exception e) when (e is JsonException or KeyNotFoundException or InvalidOperationException)
        {
            return new(false, "");
        }
    }
}

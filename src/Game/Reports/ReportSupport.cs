using System.Globalization;
using System.Runtime.InteropServices;
using System.Text.Json;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Net;

namespace Velmor.Reports;

/// <summary>Letters to whoever helps players: their own, and those that the game writes when it finds something broken.</summary>
public static class ReportSupport
{
    /// <summary>The service wants a picture with every letter: a plain square.</summary>
    private const string Picture = "data:image/jpeg;base64,"
        + "iVBORw0KGgoAAAANSUhEUgAAACAAAAAgCAIAAAD8GO2jAAAAKklEQVR42u3NMQ0AAAgDsAlDM/K4UcFB0qR/M12nIhAIBAKBQCAQCL4EC55zgGqMn8NKAAAAAElFTkSuQmCC";

    /// <param name="email">Where the player wants the answer; may be empty.</param>
    public static async Task<ReportAnswer> SendBug(string message, string email) =>
        ReportAnswer.Read(await ReportSender.Post(ReportSender.Support, Write(message, email), "success: ", isSigned: true));

    /// <summary>Tells what the game noticed by itself; nobody waits for it.</summary>
    public static void SendBugMesage(string bug) =>
        _ = ReportSender.Post(ReportSender.Support, Write($"{bug}\n{ServerChoice.HOST}\n{PlayerData.PlayerName}", email: ""), "success: ");

    private static string Write(string message, string email) => JsonSerializer.Serialize(new Request("2.0", "general.addBugReport", new(
        PlayerData.PlayerID,
        $"{Vars.currentGameVersion}|{ProtectedStorage.Mask(message)}",
        PlayerData.PlayerName,
        email,
        RuntimeInformation.OSDescription,
        Time.Clock.GetUtcNow().ToString("HH:mm dd MMMM, yyyy", CultureInfo.InvariantCulture),
        TimeZoneInfo.Local.DisplayName,
        Picture), 1));

    private sealed record Request(string jsonrpc, string method, SupportReport @params, int id);

    private sealed record SupportReport(int user_id, string text, string name, string email, string device, string time, string time_zone, string image);
}

using System.Globalization;
using System.Runtime.InteropServices;
using System.Text.Json;
using System.Text.Json.Serialization;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Zurazar;

namespace Velmor.Reports;

/// <summary>
/// Tells the makers how far a device gets and what went wrong there. Every call returns at once and never
/// fails; a report that does not arrive is lost, and the player notices nothing.
/// </summary>
public static partial class ReportBug
{
    private const string Separator = " |||--> ";
    private const string PicturePrefix = "data:image/jpeg;base64,";

    private static readonly JsonSerializerOptions s_sparse = new()
    {
        WriteIndented = true,
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingDefault,
    };

    static ReportBug() => GameLoop.OnReset(() =>
    {
        userCode = 0;
        tutorial_udid = null;
    });

    /// <summary>Tells the reports of one run apart; 0 until the first milestone.</summary>
    public static int userCode { get; private set; }

    /// <summary>Names one way through the first tutorial fight; renewed each time its panel opens.</summary>
    public static string? tutorial_udid { get; set; }

    /// <summary>Marks a milestone or a failure.</summary>
    public static void SendLogManual(string msg, string msg2)
    {
        if (Vars.IsDevelopmentBuild)
        {
            Log.Info($"<color=blue>LOG NOT SENT: </color>{msg} | {msg2}");
            return;
        }
        DrawUserCode();
        _ = ReportSender.Post(ReportSender.Logs, Write($"{Vars.build}{Separator}{Escape($"{msg} \n{msg2}")}", msg), "SEND MANUAL LOG RESPONSE: ");
    }

    /// <summary>Marks a step of the first tutorial fight, "e0" to "e11", or where the player left it.</summary>
    public static void SendTutorialManual(string key)
    {
        if (Vars.IsDevelopmentBuild || key.Length == 0)
            return;
        DrawUserCode();
        var step = key is ['e', .. var number] && int.TryParse(number, NumberStyles.None, CultureInfo.InvariantCulture, out var parsed)
            && parsed <= 11 && key == $"e{parsed}" ? parsed : -1;
        var json = JsonSerializer.Serialize(new TutorialReport(step, GameTime.GetEpochSeconds())
        {
            game_version = Escape(Vars.currentGameVersion),
            playerid = PlayerData.PlayerID,
            udid = tutorial_udid,
            usercancel = step < 0 ? key : null,
        }, s_sparse);
        Log.Info("jSonString: \n" + json);
        _ = ReportSender.Post(ReportSender.Tutorial, json, "Send report response: ");
    }

    /// <summary>Sends a captured log.</summary>
    public static void SendLog(string text)
        => _ = ReportSender.Post(ReportSender.Logs, Write($"{Vars.build}{Separator}{Escape(ProtectedStorage.Mask(text))}", "SENLOG"), "success: ");

    /// <summary>Sends the player's own report with a picture (PNG in Base64) and gives what to answer the player.</summary>
    public static async Task<ReportAnswer> SendBug(string description, string picture)
    {
        Log.Info($"Length.l: {description.Length}");
        var json = Write(Escape(ProtectedStorage.Mask(description)), "SENDBUG", picture);
        return ReportAnswer.Read(await ReportSender.Post(ReportSender.Logs, json, "success: ", isSigned: true));
    }

    /// <summary>The web's form escaping with small hexadecimal digits, as the report service reads it.</summary>
    internal static string Escape(string text)
    {
        var escaped = new System.Text.StringBuilder(text.Length);
        foreach (var letter in System.Text.Encoding.UTF8.GetBytes(text))
        {
            if (letter == ' ')
                escaped.Append('+');
            else if (letter is < 32 or > 126 || "@&;:<>=?\"'/\\!#%+$,{}|^[]`".Contains((char)letter))
                escaped.Append(CultureInfo.InvariantCulture, $"%{letter:x2}");
            else
                escaped.Append((char)letter);
        }
        return escaped.ToString();
    }

    private static string Write(string text, string tag, string picture = "") => JsonSerializer.Serialize(new ErrorReport(
        PlayerData.PlayerID,
        text,
        PlayerData.PlayerName,
        $"{tag}_{Vars.currentGameVersion}_{userCode}",
        RuntimeInformation.OSDescription,
        Time.Clock.GetUtcNow().ToString("HH:mm:ss dd MMMM, yyyy", CultureInfo.InvariantCulture),
        TimeZoneInfo.Local.DisplayName,
        PicturePrefix + picture));

    private static void DrawUserCode()
    {
        if (userCode == 0)
            userCode = Random.Shared.Next(10_000_000, 99_999_999);
    }

    private sealed record ErrorReport(int user_id, string text, string name, string email, string device, string time, string time_zone, string image);

    /// <summary>Of the twelve steps only the one that was reached has a time; what is empty is not written.</summary>
    private sealed record TutorialReport([property: JsonIgnore] int Step, [property: JsonIgnore] int Now)
    {
        public string? game_version { get; init; }
        public int playerid { get; init; }
        public string? udid { get; init; }
        public string? usercancel { get; init; }
        public int e0 => At(0);
        public int e1 => At(1);
        public int e2 => At(2);
        public int e3 => At(3);
        public int e4 => At(4);
        public int e5 => At(5);
        public int e6 => At(6);
        public int e7 => At(7);
        public int e8 => At(8);
        public int e9 => At(9);
        public int e10 => At(10);
        public int e11 => At(11);

        private int At(int step) => step == Step ? Now : 0;
    }
}

using System.Text;
using System.Text.Json;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Storage;
using Velmor.Model;
using Velmor.Rules;
using Velmor.Rules.Records;
using Zurazar;

namespace Velmor.Social;

/// <summary>
/// All letters that the player has kept. The server forgets each of them once it is here, so there is one store for
/// everybody, and it is on the disk before anything else happens.
/// </summary>
public static class MailStore
{
    private const string FileName = "emaildata.data";

    /// <summary>Whoever asks first keeps his place: a crowd of strangers could push a friend out. The others wait at the server.</summary>
    private const int MostRequests = 50;

    /// <summary>Of each kind. The oldest make room.</summary>
    private const int MostLetters = 500;

    private static Dictionary<long, EmailContentData>? s_letters;

    /// <summary>Whose letters they are.</summary>
    private static int s_owner;
    private static Task s_fetching = Task.CompletedTask;

    static MailStore() => GameLoop.OnReset(() => (s_letters, s_fetching, Changed) = (null, Task.CompletedTask, null));

    public static event Action? Changed;

    /// <summary>By their ids; those that came last stand first.</summary>
    public static IReadOnlyDictionary<long, EmailContentData> All => Letters;

    /// <summary>Requests of others to be friends.</summary>
    public static IEnumerable<KeyValuePair<long, EmailContentData>> Invitations =>
        Letters.Where(IsRequest);

    public static IEnumerable<KeyValuePair<long, EmailContentData>> Mail =>
        Letters.Where(static letter => MailKinds.Of(letter.Value) is not (MailKind.InGameInvitation or MailKind.Unknown));

    public static int Unread => Mail.Count(static letter => letter.Value.readed == 0);

    private static Dictionary<long, EmailContentData> Letters
    {
        get
        {
            // The file may have been written by another player of this computer.
            if (s_letters is null || s_owner != PlayerData.PlayerID)
                (s_letters, s_owner) = (StoredSettings.GetInt(Vars.MailOwner) == PlayerData.PlayerID ? Read() : [], PlayerData.PlayerID);
            return s_letters;
        }
    }

    private static SafeFile? File => DataFolder.Path is { } folder ? new(Path.Combine(folder, FileName)) : null;

    /// <summary>When a letter was written, in seconds since 1970.</summary>
    public static long TimeOf(long id) => id / 1_000_000_000;

    /// <summary>Asks for new letters; who asks meanwhile waits for the same answer.</summary>
    public static Task Fetch() => s_fetching.IsCompleted ? s_fetching = FetchNew() : s_fetching;

    public static void Change(long id, Action<EmailContentData> change)
    {
        if (!Letters.TryGetValue(id, out var letter))
            return;
        change(letter);
        Keep(Letters);
    }

    public static void Remove(params IEnumerable<long> ids)
    {
        var gone = ids.ToHashSet();
        Keep(Letters.Where(letter => !gone.Contains(letter.Key)));
    }

    /// <summary>Puts back what was removed too early.</summary>
    public static void Restore(long id, EmailContentData letter) => Keep(Letters.Append(new(id, letter)).OrderByDescending(static entry => entry.Key));

    private static async Task FetchNew()
    {
        int player = PlayerData.PlayerID;
        string answer = await HttpClient.GetUserMessages() ?? "";
        // While somebody signs in, another player is here for a moment. What is not confirmed comes again.
        if (answer.Length <= 3 || player != PlayerData.PlayerID)
            return;
        Dictionary<long, EmailContentData> arrived;
        try
        {
            arrived = GameJson.Read<Dictionary<long, string>>(answer)
                .ToDictionary(static letter => letter.Key, static letter => GameJson.Read<EmailContentData>(letter.Value));
        }
        catch (JsonException error)
        {
            Log.Error(error, "mail");
            return;
        }
        LeaveOutWhoeverHasNoPlace(arrived);
        if (arrived.Count == 0)
            return;
        var known = Letters;
        Keep(arrived.Where(letter => Receipts.IsNew(letter.Key) && !known.ContainsKey(letter.Key))
            .OrderByDescending(static letter => letter.Key).Concat(known));
        foreach (var letter in arrived.Values.Where(static letter => MailKinds.Of(letter) == MailKind.Confirmation))
        {
            if (await HttpClient.UserAddFriendId(letter.data.GetValueOrDefault(nameof(InvitesData.friend_id), "")) is null)
                return;
        }
        await HttpClient.ConfirmReceived(arrived.Keys);
    }

    /// <summary>What is not confirmed comes again, and finds a place once the player has answered others.</summary>
    private static void LeaveOutWhoeverHasNoPlace(Dictionary<long, EmailContentData> arrived)
    {
        HashSet<string> askers = [.. Invitations.Select(AskerOf)];
        foreach (var request in arrived.Where(IsRequest).ToArray())
        {
            if (askers.Count < MostRequests)
                askers.Add(AskerOf(request));
            else if (!askers.Contains(AskerOf(request)))
                arrived.Remove(request.Key);
        }
    }

    private static string AskerOf(KeyValuePair<long, EmailContentData> request) =>
        request.Value.data.GetValueOrDefault(nameof(InvitesData.user_id), $"{request.Key}");

    private static bool IsRequest(KeyValuePair<long, EmailContentData> letter) => MailKinds.Of(letter.Value) == MailKind.InGameInvitation;

    private static void Keep(IEnumerable<KeyValuePair<long, EmailContentData>> letters)
    {
        var all = letters.ToArray();
        // Whoever asks again has asked once.
        var kept = all.GroupBy(static letter => MailKinds.Of(letter.Value))
            .SelectMany(static kind => kind.Key == MailKind.InGameInvitation ? kind.DistinctBy(AskerOf) : kind.Take(MostLetters))
            .Select(static letter => letter.Key).ToHashSet();
        (s_letters, s_owner) = (new(all.Where(letter => kept.Contains(letter.Key))), PlayerData.PlayerID);
        File?.Write(Encoding.UTF8.GetBytes(GameJson.Write(s_letters)));
        StoredSettings.Set(Vars.MailOwner, PlayerData.PlayerID);
        Changed?.Invoke();
    }

    private static Dictionary<long, EmailContentData> Read() =>
        File?.Read(static bytes => GameJson.Read<Dictionary<long, EmailContentData>>(Encoding.UTF8.GetString(bytes))) ?? [];
}

using Velmor.Model;
using Zurazar;

namespace Velmor.Developer;

/// <summary>Clans, for which there is no screen.</summary>
internal static class ClanTools
{
    private const string Group = "Clans";

    public static void Offer()
    {
        Add("Become a member", static () => new ClanUserCreate(), static _ => new());
        Add("Look", static () => new ClanGet(), static _ => new());
        Add("Found", static () => new ClanCreate(), static values => new() { name = values[0] }, ("Name", "Sweet Teeth"));
        Add("Change", static () => new ClanUpdate(),
            static values => new() { flag_id = 1, name = values[0], description = "najbolji klan" }, ("Name", "Sour Teeth"));
        Add("Join", static () => new ClanJoin(), static values => new() { id = Number(values[0]) }, ("Clan", "1"));
        Add("Add a player", static () => new ClanUserAdd(), static values => new() { id = Number(values[0]) }, ("Player", "1"));
    }

    private static void Add<T>(string title, Func<BlockingCall<T>> prepare, Func<string[], T> request, params (string, string)[] fields) where T : notnull
    {
        DeveloperScreen.Add(Group, title, () =>
        {
            if (fields.Length > 0)
                DeveloperForm.AskText(title, values => Send(prepare(), request(values)).LogFailure(), fields);
            else
                Send(prepare(), request([])).LogFailure();
        });
    }

    private static async Task Send<T>(BlockingCall<T> call, T request) where T : notnull
    {
        string answer = "";
        await Task.Run(() => call.Send(request, ref answer));
        Findings.Show($"{call.GetType().Name}Response:", answer);
    }

    private static int Number(string text) => int.TryParse(text, out int number) ? number : 0;
}

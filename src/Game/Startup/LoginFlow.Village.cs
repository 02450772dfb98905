using System.Text.Json;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Storage;
using Velmor.Model;
using Velmor.Net;
using Velmor.Reports;
using Velmor.Rules;
using Velmor.Rules.Fight;
using Velmor.Rules.Records;
using Velmor.Rules.Village;
using Zurazar;

namespace Velmor.Startup;

public partial class LoginFlow
{
    /// <summary>What belongs to this device, or to its player, rather than to a village.</summary>
    private static readonly string[] s_deviceSettings =
    [
        Vars.prefHasSignedIn, Localization.LanguageKey, Localization.DirectionKey, Vars.prefValueMusic, Vars.prefSoundFX,
        OpenUrl.PrivacyKey, OpenUrl.TermsKey, Vars.StoreLinkKey, PlayerData.SelectedServer,
        ServerChoice.CountryCodeKey, PlayerInGameTime.Key, IntroVideo.WatchedKey, Vars.MailOwner, Vars.ToldRaids,
    ];

    /// <summary>Founds the player's village.</summary>
    public async Task CreateNewVillage()
    {
        ForgetVillageSettings();
        string answer = await Answer(HttpClient.CreateVillage());
        ReportBug.SendLogManual("VILLAGE", "");
        EnterVillage(answer);
    }

    /// <summary>Leaves the village for an empty new one.</summary>
    public static void StartNewGame()
    {
        StoredSettings.Set(Vars.IWantToResetPref, 1);
        loggedIn = false;
        SceneManager.Load("LoginNew");
    }

    /// <summary>
    /// An installation without a key begins anew; but where villages stand already, or secrets can no longer be read,
    /// the key was lost. Then the player decides.
    /// </summary>
    private async Task FindLostVillage()
    {
        if (PlayerData.GetUserCode() != PlayerData.NoUserCode || AskVillage is null)
            return;
        var villages = await EmbeddedServer.FindVillages();
        if (villages.Count == 0 && !ProtectedStorage.IsLost)
            return;
        Log.Warning($"The key to the player's village is lost; {villages.Count} villages are here");
        string text = Vars.read_lok(villages.Count > 0 ? "start_keyHere" : "start_keyAway").Replace("{0}", DataFolder.Path);
        var chosen = await AskVillage(villages, text);
        if (chosen is not null && await IdentityService.Current.SignInAnonymously() is { } code)
            await EmbeddedServer.GiveBack(chosen, code);
    }

    private async Task GetVillage()
    {
        string answer = await Answer(HttpClient.GetVillages());
        Log.Info("Villages result: \n" + answer);
        if (answer.IsRefusal())
            throw new SignInFailure(answer.IsJudged() ? "start_refused" : "txtServerStumbles");
        // Only a player who surely has none gets a new village: any other answer may hide the one there is.
        if (answer.Contains("No villages found") || GameJson.Read<BulkVillage[]>(answer) is not [var village, ..])
        {
            Log.Info("No villages found, creating new user");
            await CreateNewVillage();
            return;
        }
        PlayerData.PlayerBaseID = village.id;
        loggedIn = true;
        ReportBug.SendLogManual("LOGEND", "");
    }

    /// <summary>Gives the player an empty new start on the server. A failure leaves the wish standing for the next run.</summary>
    private async Task NewGame()
    {
        string villages = await Answer(HttpClient.GetVillages());
        if (!villages.Contains("No villages found") && GameJson.Read<BulkVillage[]>(villages) is [var old, ..])
        {
            PlayerData.PlayerBaseID = old.id;
            await Reset("DeleteVillage", HttpClient.DeleteVillage());
        }
        EnterVillage(await Reset("CreateVillage", HttpClient.CreateVillage()));
        loggedIn = false;
        await Reset("ResetUser", HttpClient.ResetUser());
        await Reset("SKILL", HttpClient.UserAddSkill(SkillTree.Root, 0));
        await Reset("resetQuests", HttpClient.QuestsReset());
        await Reset("resetFights", HttpClient.InsertFight("{}"));
        foreach (string deck in DeckRules.Names.SkipLast(1))
            await Reset("resetDecks", HttpClient.UpdateDeck(deck, null, 0));

        ForgetVillageSettings();
        mainJwt = "";
        _ = SceneManager.Load("LoginNew");
    }

    private async Task<string> Reset(string step, Task<string?> call)
    {
        string answer = await Answer(call);
        Log.Info($"---{step} {answer}");
        return answer.IsRefusal() ? throw new SignInFailure("start_noNewGame") : answer;
    }

    private static void EnterVillage(string answer)
    {
        using var village = JsonDocument.Parse(answer);
        if (!village.RootElement.TryGetProperty("id", out var id) || !id.TryGetInt32(out int number) || number == 0)
            throw new InvalidDataException("The new village has no id");
        PlayerData.PlayerBaseID = number;
        loggedIn = true;
    }

    private static void ForgetVillageSettings()
    {
        var kept = s_deviceSettings.Where(StoredSettings.Has).ToDictionary(key => key, key => StoredSettings.GetText(key));
        StoredSettings.DeleteAll();
        ProtectedStorage.Delete(NotificationTokenKey);
        foreach (var (key, value) in kept)
            StoredSettings.Set(key, value);
    }
}

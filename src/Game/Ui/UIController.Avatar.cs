using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Rules.World;
using Velmor.Startup;
using Zurazar;

namespace Velmor.Ui;

/// <summary>The player's face, and the prompts to link the account.</summary>
public partial class UIController
{
    public void AvatarPanOn()
    {
        AudioContorller.PlayResearchSound();
        SetPwrPoints();
        Show<AvatarPanel>();
    }

    public void ChooseApOn() => Show<ChooseAvatarPanel>();

    /// <summary>True when the account is linked; asks for it otherwise.</summary>
    /// <param name="pType">What the player needs it for.</param>
    public bool OpenSignIn(int pType)
    {
        if (PlayerData.GetSignedIn() != 0)
            return true;
        Show(() => new LoginInGame(pType));
        return false;
    }

    /// <summary>Offers to link the account, unless it is.</summary>
    /// <param name="pType">What the player needs it for.</param>
    public void ShowLoginInGame(int pType)
    {
        if (OpenSignIn(pType))
            Log.Info($"Player is Logged in: {PlayerData.GetSignedIn()}");
    }

    /// <summary>Signs in anew, together with the platform's account.</summary>
    public async Task LinkAccount()
    {
        if (await PlatformAccount.Current.Authenticate() is null)
        {
            if (this.Exists())
                RefusalPanel.Tell(Vars.read_lok("txtNoPlatformAccount"));
            return;
        }
        LoginInGame.sucessLogin = true;
        ServerChoice.isFirebaseAnoymusLogin = false;
        LoginFlow.loggedIn = false;
        PlayerData.SaveLoginRefused(0);
        PlayerData.SaveSignedIn(1);
        StoredSettings.Set(Vars.doConnectOtherAccount, 1);
        _ = SceneManager.Load("LoginNew");
    }

    private void TellOfLink()
    {
        if (LoginFlow.WasLinkRefused)
            // Not as news, which the balloon's could replace.
            RefusalPanel.Tell($"{Vars.read_lok("txtNotLinked")}. {Vars.read_lok("txtNotLinkedText")}");
        LoginFlow.WasLinkRefused = false;
    }

    /// <summary>Wears an avatar; the former one comes back when the server does not take it.</summary>
    public Task ChangeAvatarImg(int avatar) => OneAtATime.Of("face").DoInTurn(async () =>
    {
        var former = PlayerData.AvatarId;
        ShowAvatar(avatar);
        bool isBare = !(await HttpClient.UnitSlotRemoveItems(Formations.AvatarPlace)).IsRefusal();
        if (isBare && !(await HttpClient.UnitSlotAddItem(Formations.AvatarPlace, avatar, 1)).IsRefusal())
        {
            StoredSettings.Set(Vars.prefAvatarimg, avatar);
            // An island that was loaded anew may have asked for the face too early.
            ShowAvatar(avatar);
            return;
        }
        ShowAvatar(former);
        AtHome(static home => home.InfofinishOn("", Vars.read_lok("txtReportMessageWrong")));
        // Else the player would be somebody else after the next start.
        if (isBare)
            await HttpClient.UnitSlotAddItem(Formations.AvatarPlace, former, 1);
    });

    private async Task LoadAvatar()
    {
        if (PlayerData.AvatarId == 0)
        {
            var avatar = AvatarIds.First;
            try
            {
                await HttpClient.UntilCalm();
                var slots = GameJson.Read<UnitSlot[]>(await HttpClient.VillageUnitSlotStorage() ?? "");
                int worn = slots.SelectMany(static slot => slot.data.Keys).FirstOrDefault(static id => id is >= 3500 and <= 3599);
                // The line may have broken between the face that was taken off and the next one, unless that is still on its way.
                if (worn == 0 && !OneAtATime.Of("face").IsBusy && StoredSettings.GetInt(Vars.prefAvatarimg) is > 0 and var last
                    && !(await HttpClient.UnitSlotAddItem(Formations.AvatarPlace, last, 1)).IsRefusal())
                    worn = last;
                avatar = worn == 0 ? AvatarIds.First : worn;
            }
            catch (Exception error)
            {
                Log.Warning($"The avatar could not be read: {error.Message}");
            }
            PlayerData.AvatarId = avatar;
        }
        ShowAvatar(PlayerData.AvatarId);
    }

    private static void ShowAvatar(int avatar)
    {
        PlayerData.AvatarId = avatar;
        uic?.Screen.Header.Face.Avatar = avatar;
    }
}

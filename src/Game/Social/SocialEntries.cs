using Velmor.Engine.Scenes;
using Velmor.Engine.Storage;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Velmor.Rules.Records;
using Velmor.Ui;

namespace Velmor.Social;

/// <summary>Mail and friends on the home screen, from the day on which the player has a name to be called by.</summary>
public sealed class SocialEntries : Component
{
    private const double SecondsBetweenLooks = 1;
    private const float Reminder = 6;

    /// <summary>As long as the server keeps a challenge.</summary>
    private const float LongestWait = 180;

    private readonly UIController _hub;
    private readonly IconButton _mail = new("mail", 48) { Name = "Mail", Tip = Vars.read_lok("mail_title") };
    private readonly IconButton _friends = new("friends", 48) { Name = "Friends", Tip = Vars.read_lok("friends_title") };
    private readonly Column _buttons;
    private InvitesData? _announced;

    private SocialEntries(UIController hub)
    {
        _hub = hub;
        _mail.Clicked = () => hub.Show<EmailPanelControll>();
        _friends.Clicked = () => hub.Show<FriendsPanelControll>();
        _buttons = new() { Gap = 14, Active = false, Children = { _mail, _friends } };
        hub.Screen.SideButtons.AddChild(_buttons, 0);
        hub.OpenRanking = () => PvPelo.OpenRankPanel(hub).LogFailure();
    }

    public static bool IsOpen => PlayerData.GetValueForID(QuestIds.Naming) >= QuestRecords.CollectedAmount;

    /// <summary>Adds them to a scene with a home screen.</summary>
    public static void AddTo(Scene scene, UIController hub, CameraClickOnObject island) =>
        scene.Add(new Node("Other people") { Components = { new SocialEntries(hub) } });

    protected override void OnStarted()
    {
        InvokeLater("Look for links", LookForLinks, SecondsBetweenLooks, SecondsBetweenLooks);
        InvokeLater("Look for answers", LookForAnswers, SecondsBetweenLooks, SecondsBetweenLooks);
    }

    protected override void OnShown()
    {
        MailStore.Changed += ShowNews;
        ShowNews();
    }

    protected override void OnHidden() => MailStore.Changed -= ShowNews;

    protected override void OnFrame()
    {
        if (!_buttons.Active && IsOpen)
        {
            _buttons.Active = true;
            Node.Add(new EmailTimeCheck());
            ShowNews();
        }
        // An invitation is announced while a window is open; whatever opens one itself waits.
        if (DeepLinking.StartLink is { Length: > 0 } link && _hub.IsSceneReady()
            && (!_hub.panelIsOnScreen || link.StartsWith(DeepLinking.appLink, StringComparison.OrdinalIgnoreCase)))
        {
            DeepLinking.StartLink = "";
            new DeeplinkProcessor(_hub).OnDeepLinkActivated(link);
        }
        foreach (var missed in InvitePanelLogic.Missed)
            FriendRequestControll.Decline(missed, isSeen: false).LogFailure();
        InvitePanelLogic.Missed.Clear();
        if (!InvitePanelLogic.ShouldOpen)
            return;
        // A link may come before the first lesson. Who has not beaten the pirates yet has nothing to fight with.
        if (InvitePanelLogic.data.type == InvitesData.Fight && PlayerData.GetValueForID(TokenIds.TokenPirateFought) < 1)
        {
            PutOff(InvitePanelLogic.data);
            return;
        }
        // Who has chosen one more round means yes, and is not asked whether he wants one.
        if (_hub.SettleInvitation?.Invoke(InvitePanelLogic.data) == true)
            return;
        if (_hub.panelIsOnScreen)
        {
            Announce(InvitePanelLogic.data);
            return;
        }
        InvitePanelLogic.ShouldOpen = false;
        // It asks to close a window, and this one is not meant.
        if (_announced is not null)
            Notices.Withdraw(WaitingOf(_announced));
        _hub.Show(() => new InvitePanel(InvitePanelLogic.data));
    }

    /// <summary>Whoever follows one looks at another program, and is called back.</summary>
    private static void LookForLinks()
    {
        if (Handover.Take() is not { } link)
            return;
        DeepLinking.StartLink = link;
        UiRoot.Window?.AskForAttention();
    }

    private static void LookForAnswers()
    {
        if (OpenChallenges.TakeSilent() is { } friend)
            Notices.Show(RichLabel.Plain(string.Format(Vars.read_lok("friends_silent"), friend)), "Swords", Reminder);
    }

    /// <summary>Somebody waits for the player, who is busy with a window.</summary>
    private void Announce(InvitesData invitation)
    {
        // The same words may come again, and are news again.
        if (ReferenceEquals(_announced, invitation))
            return;
        if (_announced is not null)
            Notices.Withdraw(WaitingOf(_announced));
        _announced = invitation;
        _hub.WindowOf<InvitePanel>()?.GiveWayTo(invitation);
        // Who has just challenged a friend still looks at the list of them: the answer is what he waits for.
        if (Modals.Top is FriendsPanelControll friends)
            friends.Close();
        else if (InvitePanel.IsRefusal(invitation))
            Notices.Show(RichLabel.Plain(InvitePanel.LineOf(invitation)), "Swords", Reminder);
        else if (_hub.panelIsOnScreen)
        {
            bool isFight = invitation.type == InvitesData.Fight;
            Notices.Show(WaitingOf(invitation), isFight ? "Swords" : "friends", isFight ? LongestWait : Reminder);
        }
    }

    private void PutOff(InvitesData invitation)
    {
        if (ReferenceEquals(_announced, invitation))
            return;
        _announced = invitation;
        Notices.Show(RichLabel.Plain(string.Format(Vars.read_lok("friends_pirates_first"), People.NameOf(invitation))), "Swords", Reminder);
    }

    private static string WaitingOf(InvitesData invitation) =>
        RichLabel.Plain(string.Format(Vars.read_lok("friends_wait"), People.NameOf(invitation)));

    private void ShowNews() => (_mail.Badge, _friends.Badge) = (MailStore.Unread, MailStore.Invitations.Count());
}

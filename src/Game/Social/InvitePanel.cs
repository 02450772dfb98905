using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Records;
using Velmor.Ui;

namespace Velmor.Social;

/// <summary>Somebody wants to be a friend or to fight, or answers to the same wish.</summary>
public sealed class InvitePanel : Panel
{
    private readonly InvitesData _invitation;

    public InvitePanel(InvitesData invitation) : base(Vars.read_lok(TitleOf(invitation.type)))
    {
        _invitation = invitation;
        (Width, Gap) = (470, 16);
        bool isFight = invitation.type == InvitesData.Fight, asks = IsQuestion(invitation);
        Add(new Row
        {
            Gap = 18,
            Children =
            {
                new Face(People.FaceOf(invitation), 104),
                new Column
                {
                    Grow = 1,
                    Children =
                    {
                        new Label(People.NameOf(invitation), Theme.Heading with { Size = 24 }),
                        new Label(Vars.read_lok(TextOf(isFight, asks, invitation.accepted == "true")), Theme.Body with { Size = 17 }) { Wraps = true },
                    },
                },
            },
        });
        var kind = isFight && (asks || invitation.accepted == "true") ? ButtonKind.Fight : ButtonKind.Act;
        Confirm = asks ? Answer("btnYes", kind, ConfirmButton) : Answer("btnAllRight", kind, ButtonOk);
        var answers = new Row { Pack = Align.Center };
        if (asks)
            answers.Add(Answer("btnNo", ButtonKind.Quiet, ButtonNo));
        answers.Add(Confirm);
        Add(answers);
        // Whoever waits for an answer gets one, however this window is closed; who has agreed to a fight waits, too.
        if (asks || isFight && invitation.accepted == "true")
            Closed = ButtonNo;
    }

    public static bool IsRefusal(InvitesData answer) => answer is { type: InvitesData.Fight, accepted: "false" };

    /// <summary>In one line, for where this window cannot open.</summary>
    public static string LineOf(InvitesData word) =>
        $"{People.NameOf(word)} {Vars.read_lok(TextOf(word.type == InvitesData.Fight, IsQuestion(word), word.accepted == "true"))}";

    public static string RefusalOf(string name) => $"{name} {Vars.read_lok(TextOf(isFight: true, asks: false, isAccepted: false))}";

    /// <summary>The last word of somebody counts: closes unanswered where he has said something new about the same.</summary>
    public void GiveWayTo(InvitesData word)
    {
        if ((word.type, word.UserId) != (_invitation.type, _invitation.UserId))
            return;
        Closed = null;
        Close();
    }

    private static bool IsQuestion(InvitesData word) => word.first == "true" && word.accepted != "true";

    private static string TitleOf(string type) => type == InvitesData.Fight ? "txtTitleFightInvitation" : "txtTitleFriendInvitation";

    private static string TextOf(bool isFight, bool asks, bool isAccepted) => (isFight, asks, isAccepted) switch
    {
        (true, true, _) => "txtFightInvitationContent",
        (true, _, true) => "txtFightAcceptInvitationContent",
        (true, _, _) => "txtFightRefuseInvitationContent",
        (false, true, _) => "txtFriendInvitationContent",
        (false, _, true) => "txtFriendAcceptContent",
        _ => "txtFriendRefuseContent",
    };

    /// <returns>Whether it has arrived. When nobody has heard it, the invitation comes back.</returns>
    private async Task<bool> Tell(Task<photonResponse?> request)
    {
        var answer = await request;
        if (answer == photonResponse.OK)
            return true;
        Notices.Show(Vars.read_lok(answer switch
        {
            photonResponse.UNREGISTERED => "txtReportMessageNotifError",
            // So many have followed this link that he is asked first.
            photonResponse.TRUE => "txtReportMessageSuccessfully",
            photonResponse.FALSE when _invitation.source == DeepLinking.Source => "friends_old_link",
            // He has thought better of it.
            photonResponse.FALSE when _invitation is { type: InvitesData.Friend, accepted: "true" } => "txtFriendRefuseContent",
            _ => "txtReportMessageWrong",
        }));
        // Unless somebody else has asked meanwhile.
        if (answer is null && !InvitePanelLogic.ShouldOpen)
            (InvitePanelLogic.data, InvitePanelLogic.ShouldOpen) = (_invitation, true);
        return false;
    }

    private Button Answer(string text, ButtonKind kind, Action chosen) => new(Vars.read_lok(text), kind)
    {
        Name = text,
        MinWidth = 150,
        Clicked = () =>
        {
            Closed = null;
            Close();
            chosen();
        },
    };

    private void ConfirmButton()
    {
        if (_invitation.type == InvitesData.Fight)
        {
            AcceptFight().LogFailure();
        }
        else
        {
            Befriend().LogFailure();
        }
    }

    private async Task Befriend()
    {
        if (await Tell(FriendRequestControll.AddFriend(_invitation.UserId, _invitation.friend_id, isFirst: true)))
            Notices.Show(Vars.read_lok("txtFriendAcceptContent"));
    }

    /// <summary>Goes to a fight that the other knows of, or the player would wait for nobody.</summary>
    private async Task AcceptFight()
    {
        var agreed = CommonRoom.Of(_invitation);
        if (await Tell(FriendRequestControll.AnswerFight(agreed, accepts: true)))
            UIController.uic?.OpenFriendlyFight?.Invoke(agreed);
    }

    private void ButtonOk()
    {
        if (_invitation is { type: InvitesData.Fight, accepted: "true" })
            UIController.uic?.OpenFriendlyFight?.Invoke(_invitation);
        else if (_invitation is { type: InvitesData.Friend, accepted: "true" })
            Tell(FriendRequestControll.AddFriend(_invitation.UserId, _invitation.friend_id, isFirst: false)).LogFailure();
    }

    private void ButtonNo()
    {
        if (_invitation.type == InvitesData.Fight)
            FriendRequestControll.Decline(_invitation).LogFailure();
    }
}

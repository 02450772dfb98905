using System.Globalization;
using System.Text.Json;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Rules.World;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Social;

/// <summary>The player's friends, and those who would like to be.</summary>
public sealed class FriendsPanelControll : Panel
{
    private const int ShortestNumber = 4;

    private readonly Column _friends = new() { Gap = 8 };
    private readonly Column _invitations = new() { Gap = 8 };
    private readonly TextInput _number = new(Vars.read_lok("friends_number_hint")) { Name = "Friend number", Grow = 1, MaxLength = DeepLinking.LongestLink };
    private readonly Button _add = new(Vars.read_lok("friends_add")) { Name = "Add friend" };
    private readonly Tabs _tabs;
    private readonly HashSet<string> _wishes = [];
    private Task _lastWish = Task.CompletedTask;
    private string? _listed;

    public FriendsPanelControll() : base(Vars.read_lok("friends_title"))
    {
        (Width, Height) = (720, 600);
        (_number.Submitted, _add.Clicked) = (_ => AddFriendWithID(), AddFriendWithID);
        var friends = new Column { Name = "Friends", Gap = 10, Children = { Invitation(), new ScrollView { Children = { _friends } } } };
        _tabs = new Tabs
        {
            { Vars.read_lok("friends_title"), "friends", friends },
            { Vars.read_lok("friends_requests"), "mail", new ScrollView { Name = "Requests", Children = { _invitations } } },
        };
        _tabs.Grow = 1;
        Add(_tabs);
        Add(new MailListener(RegenerateInviteList) { Asks = GetFriendsFromServer });
    }

    /// <summary>Reads the friends anew.</summary>
    public async Task GetFriendsFromServer()
    {
        string? answer = await HttpClient.UserGetFriendList();
        if (!this.Exists() || answer.IsRefusal() || answer == _listed)
            return;
        _listed = answer;
        try
        {
            CreateFriends([.. GameJson.Read<Dictionary<string, FriendsData>>(answer).Values]);
        }
        catch (JsonException error)
        {
            Log.Error(error, "friends");
        }
    }

    private Box Invitation() => new(BoxLook.Inset)
    {
        Gap = 8,
        Children =
        {
            new Row
            {
                Children =
                {
                    new Label(string.Format(Vars.read_lok("friends_own_number"), PlayerData.PlayerID), Theme.Heading) { Grow = 1 },
                    Link("friends_link", "friends", DeepLinking.CreateFriendLink),
                    Link("friends_fight_link", "Swords", DeepLinking.CreateFightLink),
                },
            },
            new Row { Children = { _number, _add } },
        },
    };

    private Button Link(string text, string icon, Func<Task<bool>> create) => new(Vars.read_lok(text), ButtonKind.Lead)
    {
        Name = text,
        Icon = icon,
        FontSize = 14,
        MinHeight = 38,
        Clicked = () => Copy(create).LogFailure(),
    };

    private static async Task Copy(Func<Task<bool>> create) =>
        Notices.Show(Vars.read_lok(await create() ? "friends_link_copied" : "txtReportMessageWrong"));

    private void AddFriendWithID()
    {
        string text = _number.Text.Trim();
        if (DeepLinking.IsLink(text))
        {
            _number.Text = "";
            // The question opens by itself once this window is out of its way.
            if (DeepLinking.OnDynamicLink(text))
                Close();
            else
                Notices.Show(Vars.read_lok("friends_bad_link"));
            return;
        }
        if (text.Length < ShortestNumber || !int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out int player)
            || player == PlayerData.PlayerID)
        {
            Notices.Show(Vars.read_lok("friends_bad_number"));
            return;
        }
        Do("invite", async () =>
        {
            bool isSent = await Tell(FriendRequestControll.Invite(player), "txtReportMessageSuccessfully", unreached: "txtReportMessageWrong");
            if (isSent && this.Exists())
                _number.Text = "";
        });
    }

    private void CreateFriends(FriendsData[] friends)
    {
        _friends.DestroyChildren();
        foreach (var friend in friends)
            _friends.Add(FriendRow(friend));
        if (friends.Length == 0)
            _friends.Add(Nobody("friends_none"));
        // Of two who have asked each other, one yes answers both.
        foreach (var (id, letter) in MailStore.Invitations.ToArray())
        {
            if (friends.Any(friend => friend.friend_id == InvitesData.Of(letter.data).friend_id))
                MailStore.Remove(id);
        }
    }

    private Box FriendRow(FriendsData friend)
    {
        string name = People.NameOf(friend);
        bool isNeighbour = Neighbours.Of(friend.friend_id) is not null;
        string rank = Vars.read_lok(isNeighbour ? "friends_neighbour" : $"txtDivision_{UIController.LeagueOf(friend.match_points)}");
        var challenge = new IconButton("Swords", 52, ButtonKind.Fight)
        {
            Name = $"Challenge {friend.friend_id}",
            Tip = Vars.read_lok("friends_challenge"),
            Clicked = () => Do($"challenge {friend.friend_id}", async () =>
            {
                // Neighbours always have time.
                if (await Tell(FriendRequestControll.CallFriendlyFight(friend.friend_id), "friends_challenged") && !isNeighbour)
                    OpenChallenges.Add(friend.friend_id, name);
            }),
        };
        var remove = new IconButton("close", 38, ButtonKind.Destroy)
        {
            Name = $"Remove {friend.friend_id}",
            Tip = Vars.read_lok("friends_remove"),
            Clicked = () => AskToRemove(friend, name),
        };
        return Person(friend.friend_id, friend.avatar, name, rank, challenge, remove);
    }

    private void AskToRemove(FriendsData friend, string name) => UIController.uic!.ConfirmationPanelOn(
        RichLabel.Plain(string.Format(Vars.read_lok("friends_remove_ask"), name)),
        () => Do($"remove {friend.friend_id}", async () =>
        {
            await Tell(FriendRequestControll.RemoveFriend(friend.friend_id), null);
            GetFriendsFromServer().LogFailure();
        }),
        new(Vars.read_lok("friends_remove"), $"{Known(friend.avatar)}"));

    private void RegenerateInviteList()
    {
        _invitations.DestroyChildren();
        var waiting = MailStore.Invitations.ToArray();
        _tabs.SetBadge(1, waiting.Length);
        foreach (var (id, letter) in waiting)
        {
            var invitation = InvitesData.Of(letter.data);
            string hello = Neighbours.Of(invitation.UserId) is null
                ? Vars.read_lok("txtFriendInvitationContent")
                : People.Words(letter, letter.notification.body);
            var accept = new IconButton("check", 52, ButtonKind.Act)
            {
                Name = $"Accept {id}",
                Tip = Vars.read_lok("friends_accept"),
                Clicked = () => ConfirmInvite(id, letter, invitation),
            };
            var discard = new IconButton("close", 38, ButtonKind.Destroy)
            {
                Name = $"Discard {id}",
                Tip = Vars.read_lok("btnNo"),
                Clicked = () => AskToDiscard(
                    RichLabel.Plain(string.Format(Vars.read_lok("friends_discard_ask"), People.NameOf(invitation))),
                    $"{People.FaceOf(invitation)}",
                    id),
            };
            _invitations.Add(Person($"{id}", People.FaceOf(invitation), People.NameOf(invitation), hello, accept, discard));
        }
        if (waiting.Length == 0)
            _invitations.Add(Nobody("friends_no_requests"));
        if (waiting.Length > 1)
        {
            _invitations.Add(new Button(Vars.read_lok("friends_discard_all"), ButtonKind.Destroy)
            {
                Name = "Discard all",
                AlignX = Align.Center,
                MinHeight = 42,
                FontSize = 15,
                Clicked = () => AskToDiscard(
                    string.Format(Vars.read_lok("friends_discard_all_ask"), waiting.Length),
                    $"{People.FaceOf(InvitesData.Of(waiting[0].Value.data))}",
                    [.. waiting.Select(static each => each.Key)]),
            });
        }
    }

    private static void AskToDiscard(string question, string face, params long[] letters) => UIController.uic!.ConfirmationPanelOn(
        question, () => MailStore.Remove(letters), new(Vars.read_lok("friends_discard"), face));

    private void ConfirmInvite(long id, EmailContentData letter, InvitesData invitation) => Do($"accept {id}", async () =>
    {
        MailStore.Remove(id);
        if (await FriendRequestControll.AddFriendFromEmail(invitation.UserId, invitation.friend_id))
        {
            Notices.Show(Vars.read_lok("txtFriendAcceptContent"));
            // Not waited for: whoever sees the new friend first may challenge him at once.
            GetFriendsFromServer().LogFailure();
            return;
        }
        MailStore.Restore(id, letter);
        Notices.Show(Vars.read_lok("txtReportMessageWrong"));
    });

    /// <summary>Fulfils one wish after the other: what is pressed meanwhile waits. The same one twice means one.</summary>
    private void Do(string name, Func<Task> wish)
    {
        if (_wishes.Add(name))
            (_lastWish = Fulfil(name, wish, _lastWish)).LogFailure();
    }

    private async Task Fulfil(string name, Func<Task> wish, Task before)
    {
        _add.Enabled = false;
        try
        {
            // Its failure is its own.
            await before.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);
            await wish();
        }
        finally
        {
            _wishes.Remove(name);
            if (this.Exists())
                _add.Enabled = _wishes.Count == 0;
        }
    }

    /// <param name="unreached">Said when there is nobody to be told.</param>
    private static async Task<bool> Tell(Task<photonResponse?> request, string? done, string unreached = "txtReportMessageNotifError")
    {
        var answer = await request;
        string? text = answer switch
        {
            photonResponse.OK => done,
            photonResponse.UNREGISTERED => unreached,
            // He has just said no, and is left in peace for a while.
            photonResponse.TRUE => "friends_not_now",
            _ => "txtReportMessageWrong",
        };
        if (text is not null)
            Notices.Show(Vars.read_lok(text));
        return answer == photonResponse.OK;
    }

    private static Box Person(string name, int avatar, string title, string text, params ReadOnlySpan<Widget> ways)
    {
        var row = new Row
        {
            Gap = 12,
            Children =
            {
                new Face(Known(avatar), 58),
                new Column
                {
                    Grow = 1,
                    Gap = 1,
                    Children = { new Label(title, Theme.Heading with { Size = 19 }), new Label(text, Theme.Body) { Wraps = true, MaxLines = 2 } },
                },
            },
        };
        foreach (var way in ways)
            row.Add(way);
        return new Box { Name = name, Padding = (14, 9, 14, 9), Children = { row } };
    }

    private static int Known(int avatar) => avatar > 0 ? avatar : AvatarIds.First;

    private static Label Nobody(string text) => new(Vars.read_lok(text), Theme.Body with { Size = 16 })
    {
        Wraps = true,
        TextAlign = Align.Center,
        Margin = (30, 40, 30, 0),
    };
}

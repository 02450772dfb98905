using System.Collections.Concurrent;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Fight;
using Velmor.Model;
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Rules.World;
using Velmor.Social;
using Velmor.Ui;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>A player without friends, and the neighbour who comes by.</summary>
public sealed class FriendScreenTests : IslandGame
{
    public FriendScreenTests()
    {
        ShowQuietHome();
    }

    protected override string Start => "settled";

    [Fact]
    public void A_neighbour_asks_agrees_to_a_fight_and_says_goodbye()
    {
        var neighbour = Neighbours.All[0];
        string? hello = Wait(HttpClient.GetUserMessages());
        // A press that is refused takes back no visit.
        Wait(HttpClient.UserAddFriendId("nobody"));
        Pass(1);
        Assert.Equal(hello, Wait(HttpClient.GetUserMessages()));
        Do(MailStore.Fetch());
        var (id, _) = Assert.Single(MailStore.Invitations);
        Assert.Equal(1, UiTest.Find<IconButton>("Friends").Badge);
        OpenFriends();
        Click("Tab Requests");
        Click($"Accept {id}");
        Assert.Empty(MailStore.Invitations);
        Click("Tab Friends");

        OpenFriends();
        // Once, even if his answer is still being confirmed when the list shows him.
        PressOnce($"Challenge {neighbour.Code}");
        Assert.True(GameLoop.StepUntil(() => UiTest.Has(Vars.read_lok("friends_challenged"))));
        Click("Close");
        for (int look = 0; look < 5 && UIController.uic!.WindowOf<InvitePanel>() is null; look++)
        {
            Pass(6);
            UiTest.Wait(6);
            Pass(0);
            // Merchants talk when they come.
            UIController.uic!.NpcClose();
            UiTest.Wait(0.2);
        }
        UiTest.Wait(0.5);
        Assert.NotNull(UIController.uic!.WindowOf<InvitePanel>());
        Assert.Equal("true", InvitePanelLogic.data.accepted);
        // Had he challenged the player meanwhile, both would choose the same of the two rooms.
        Assert.Equal(["0", InvitePanelLogic.data.room], ((string[])["0", "z"])
            .Select(his => CommonRoom.Of(new InvitesData { friend_id = neighbour.Code, room = his }).room));
        Click("btnAllRight");
        Assert.True(GameLoop.StepUntil(() => UIController.uic!.WindowOf<GarrisonPanel>() is not null));
        Assert.Equal(neighbour.Avatar, FightLaunch.Current.OpponentAvatar);
        Click("Close");

        OpenFriends();
        Click($"Remove {neighbour.Code}");
        Click("Confirm");
        Assert.True(GameLoop.StepUntil(() => !Shows($"Remove {neighbour.Code}")));
    }

    [Fact]
    public void Whoever_knocks_is_turned_away_once_the_player_is_sure()
    {
        AtServer(static turn => turn.Player.Letters.Clear());
        for (int id = 1; id <= 50; id++)
            MailStore.Restore(id, new() { data = { ["type"] = "ingame_friend_invite", ["user_id"] = $"{id}", ["user_name"] = "Eve" } });
        MailStore.Restore(61, new() { data = { ["type"] = "ingame_friend_invite", ["user_id"] = "50", ["user_name"] = "Eve" } });
        Assert.Equal((50, 61L), (MailStore.Invitations.Count(), MailStore.Invitations.First().Key));
        OpenFriends();
        Click("Tab Requests");
        // The server knows nobody by this code: the request stays for another try.
        bool wasAsked = false;
        MailStore.Changed += () => wasAsked |= !MailStore.All.ContainsKey(61);
        for (int tries = 0; tries < 2; tries++)
        {
            wasAsked = false;
            Click("Accept 61");
            Assert.True(GameLoop.StepUntil(() => wasAsked && MailStore.All.ContainsKey(61)));
        }

        Click("Discard 61");
        Assert.Equal(50, MailStore.Invitations.Count());
        Click("Confirm");
        Assert.Equal(49, MailStore.Invitations.Count());
        UiTest.Find<Button>("Discard all").Click();
        Click("Confirm");
        Assert.Empty(MailStore.Invitations);
    }

    [Theory]
    [InlineData("friend_invite", false)]
    [InlineData("fight_invite", true)]
    public void Who_closes_a_challenge_declines_it(string type, bool isAnswered)
    {
        var said = new ConcurrentQueue<string>();
        void Hear(LogLevel level, string text) => said.Enqueue(text);
        Log.Written += Hear;
        // Where nobody listens, what is said shows in the log.
        Net.PhotonMessageController.RoomName = "Nowhere";
        UIController.uic!.Show(() => new InvitePanel(new() { type = type, first = "true", friend_id = Neighbours.All[0].Code, user_name = "Ann" }));
        UiTest.Wait(1);
        Click("Close");
        Assert.Null(UIController.uic.WindowOf<InvitePanel>());
        GameLoop.StepUntil(() => said.Any(static line => line.Contains("Nowhere", StringComparison.Ordinal)), limitSeconds: isAnswered ? 60 : 3);
        Log.Written -= Hear;
        Assert.Equal(isAnswered, said.Any(static line => line.Contains("Nowhere", StringComparison.Ordinal)));
    }

    [Fact]
    public void Somebody_is_found_by_his_number_and_by_his_link()
    {
        int friend = GameJson.Read<SignInAnswer>(Wait(Zurazar.HttpClient.LoginAnonymous("the friend's device")) ?? "").id;
        OpenFriends();
        var number = UiTest.Find<TextInput>("Friend number");
        number.Text = $"{friend}";
        Click("Add friend");
        // It goes once the wish has arrived.
        Assert.True(GameLoop.StepUntil(() => number.Text.Length == 0));

        number.Text = DeepLinking.CreateDynamicLink(new() { type = InvitesData.Friend, user_id = $"{friend}", user_name = "Ivo", first = "true" });
        Click("Add friend");
        Assert.True(GameLoop.StepUntil(static () => UIController.uic!.WindowOf<InvitePanel>() is not null));
    }

    [Fact]
    public void A_yes_that_nobody_has_heard_can_be_said_again()
    {
        Net.PhotonMessageController.RoomName = "Nowhere";
        var call = new InvitesData { type = InvitesData.Fight, first = "true", friend_id = Neighbours.All[0].Code, user_name = "Ann" };
        UIController.uic!.Show(() => new InvitePanel(call));
        Click("btnYes");
        Assert.True(GameLoop.StepUntil(static () => UIController.uic!.WindowOf<InvitePanel>() is null));
        Assert.True(GameLoop.StepUntil(static () => UIController.uic!.WindowOf<InvitePanel>() is not null));
    }

    [Fact]
    public void Only_letters_that_show_are_thrown_away_and_an_empty_list_says_so()
    {
        const long Read = 1, Unread = 2;
        MailStore.Restore(Read, new() { readed = 1, data = { ["type"] = "info" } });
        MailStore.Restore(Unread, new() { data = { ["type"] = "info" } });
        UIController.uic!.Show(static () => new EmailPanelControll());
        Click("Select all");
        Click("Unread");
        Click("Delete mail");
        Click("Confirm");
        Assert.Equal(Read, Assert.Single(MailStore.Mail).Key);
        Assert.True(UiTest.Has(Vars.read_lok("mail_none")));
    }

    [Fact]
    public void Whoever_has_chosen_one_more_round_is_not_asked_whether_he_wants_one()
    {
        InvitesData call = new() { type = InvitesData.Fight, first = "true", user_id = "2", user_name = "Ivo", room = "kitchen" };
        (InvitePanelLogic.data, InvitePanelLogic.ShouldOpen) = (call, true);
        (FriendlyFights.Last, Homecoming.PlaysOn) = (call, true);
        Homecoming.Continue();
        Assert.True(GameLoop.StepUntil(() =>
        {
            Assert.Null(UIController.uic!.WindowOf<InvitePanel>());
            return UIController.uic.WindowOf<GarrisonPanel>() is not null;
        }));
        // Should he turn back after all, the friend is still owed an answer.
        Click("Close");
        Assert.True(GameLoop.StepUntil(() => UIController.uic!.WindowOf<InvitePanel>() is not null));
    }

    [Fact]
    public void Whoever_fights_on_elsewhere_has_not_said_yes_to_the_friend_of_an_earlier_fight()
    {
        InvitesData agreed = new() { type = InvitesData.Fight, first = "true", user_id = "2", user_name = "Ivo", room = "kitchen" };
        (InvitePanelLogic.data, InvitePanelLogic.ShouldOpen) = (agreed with { room = "cellar" }, true);
        (FriendlyFights.Last, Homecoming.PlaysOn, Homecoming.Next) = (agreed, true, static () => { });
        Homecoming.Continue();
        Assert.True(GameLoop.StepUntil(static () => UIController.uic!.WindowOf<InvitePanel>() is not null));
    }

    [Fact]
    public void A_link_to_a_fight_waits_until_the_pirates_are_beaten()
    {
        var beaten = GameEntityStorage.Instance.Get(TokenIds.TokenPirateFought)!;
        beaten.Amount = 0;
        (InvitePanelLogic.data, InvitePanelLogic.ShouldOpen) = (new() { type = InvitesData.Fight, first = "true", user_name = "Ivo" }, true);
        UiTest.Wait(1);
        Assert.Null(UIController.uic!.WindowOf<InvitePanel>());
        Assert.True(UiTest.Has(string.Format(Vars.read_lok("friends_pirates_first"), "Ivo")));

        beaten.Amount = 1;
        UiTest.Wait(1);
        Assert.NotNull(UIController.uic.WindowOf<InvitePanel>());
    }

    [Fact]
    public void The_call_to_close_a_window_is_gone_when_the_challenge_shows()
    {
        var other = new Panel("Mill");
        other.Open();
        (InvitePanelLogic.data, InvitePanelLogic.ShouldOpen) = (new() { type = "fight_invite", first = "true", user_name = "Ivo" }, true);
        UiTest.Wait(1);
        Assert.True(Calls());

        other.Close();
        UiTest.Wait(1);

        Assert.IsType<InvitePanel>(Modals.Top);
        Assert.False(Calls());

        static bool Calls() => UiTest.Texts.Any(static text => text.Contains("Close this window", StringComparison.Ordinal));
    }

    private void OpenFriends()
    {
        for (int tries = 0; UIController.uic!.WindowOf<FriendsPanelControll>() is null; tries++)
        {
            Assert.InRange(tries, 0, 10);
            // Merchants talk when they come, in front of everything.
            UIController.uic.NpcClose();
            Click("Friends");
        }
    }

    private static bool Shows(string name) => UiTest.Shown.Any(widget => widget.Name == name);

    private void Click(string name)
    {
        Press(name);
        Pass(0);
        UiTest.Wait(0.3);
    }

    /// <summary>Merchants talk when they come: a press that one of them takes is none.</summary>
    private static void PressOnce(string name)
    {
        bool isPressed = false;
        void Hear(Widget pressed) => isPressed |= pressed.Name == name;
        UiRoot.WidgetPressed += Hear;
        for (int tries = 0; !isPressed; tries++)
        {
            Assert.InRange(tries, 0, 20);
            UIController.uic!.NpcClose();
            Press(name);
        }
        UiRoot.WidgetPressed -= Hear;
    }

    private static void Press(string name)
    {
        // Some of it waits for an answer over the relay.
        Assert.True(GameLoop.StepUntil(() => Shows(name)), name);
        UiTest.Wait(0.6);
        UiTest.Click(UiTest.Find<Widget>(name));
    }
}

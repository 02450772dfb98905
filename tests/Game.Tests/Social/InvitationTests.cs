using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Rules.Records;
using Velmor.Social;
using Velmor.Startup;

namespace Velmor.Game.Tests.Social;

public sealed class InvitationTests : IDisposable
{
    public InvitationTests() => GameLoop.Reset();

    public void Dispose() => GameLoop.Reset();

    [Theory]
    [InlineData("Ann & Ben")]
    [InlineData("x&accepted=true")]
    [InlineData("100% = ?#+")]
    [InlineData("Žoržeta %41")]
    public void A_name_stays_a_name_on_its_way_through_a_link(string name)
    {
        var sent = new InvitesData { type = InvitesData.Friend, friend_id = "ABCDEFGH", user_id = "1234", user_name = name, first = "true", source = "link" };
        string link = DeepLinking.CreateDynamicLink(sent);
        Assert.Equal(sent, InvitePanelLogic.FillData(link));
        Assert.True(DeepLinking.OnDynamicLink(link));
        Assert.Equal((name, "", true), (InvitePanelLogic.data.user_name, InvitePanelLogic.data.accepted, InvitePanelLogic.ShouldOpen));
    }

    [Theory]
    [InlineData("General Green")]
    [InlineData("Ann\nhas won")]
    [InlineData("Guest77")]
    [InlineData("Ann, who has a name that fills the whole window")]
    [InlineData("")]
    public void Who_makes_a_link_by_hand_calls_himself_nothing_that_no_player_is_called(string name)
    {
        var sent = new InvitesData { type = InvitesData.Friend, friend_id = "ABCDEFGH", user_id = "1234", user_name = name };
        Assert.True(DeepLinking.OnDynamicLink(DeepLinking.CreateDynamicLink(sent)));
        Assert.Equal("Guest1234", InvitePanelLogic.data.user_name);
    }

    [Theory]
    [InlineData("")]
    [InlineData("&type=friend_invite")]
    [InlineData("&type=friend_invite&user_id=12a")]
    [InlineData("&type=friend_invite&user_id=1")]
    [InlineData("&type=friend_invite&user_id=-5")]
    [InlineData("&type=friend_invite&user_id=99999999999")]
    [InlineData("&type=ingame_friend_invite_confirmation&user_id=1234")]
    [InlineData("&type&user_id=1234&==&&")]
    [InlineData("&type=fight_invite&user_id=1234&room=Arena")]
    public void What_invites_to_nothing_leaves_the_challenge_that_waits(string query)
    {
        PlayerData.PlayerID = 1;
        var challenge = new InvitesData { type = InvitesData.Fight, user_id = "1234", first = "true" };
        Assert.True(InvitePanelLogic.Take(challenge));
        Assert.False(DeepLinking.OnDynamicLink(DeepLinking.appLink + query));
        Assert.False(DeepLinking.OnDynamicLink("https://elsewhere.example/?type=friend_invite&user_id=1234"));
        FirebaseLogin.TakeMessage(new Dictionary<string, string> { ["type"] = "news" });
        Assert.Equal((true, challenge), (InvitePanelLogic.ShouldOpen, InvitePanelLogic.data));
    }

    [Theory]
    [InlineData("1234", "", 0)]
    [InlineData("5678", "", 1)]
    [InlineData("5678", "true", 1)]
    [InlineData("5678", "false", 0)]
    public void Whoever_waits_is_not_forgotten_over_a_newer_word(string player, string accepted, int missed)
    {
        InvitePanelLogic.Take(new() { type = InvitesData.Fight, user_id = player, accepted = accepted });
        var newest = new InvitesData { type = InvitesData.Fight, user_id = "1234" };
        InvitePanelLogic.Take(newest);
        Assert.Equal((newest, missed), (InvitePanelLogic.data, InvitePanelLogic.Missed.Count));
    }

    [Fact]
    public void Whoever_has_said_no_is_not_told_that_the_other_turned_back()
    {
        InvitePanelLogic.Declined.Add("declined");
        var no = new InvitesData { type = InvitesData.Fight, user_id = "1234", accepted = "false", room = "declined" };
        InvitePanelLogic.Take(no);
        Assert.False(InvitePanelLogic.ShouldOpen);
        InvitePanelLogic.Take(no with { room = "other" });
        Assert.True(InvitePanelLogic.ShouldOpen);
    }

    [Fact]
    public void A_link_cannot_claim_that_somebody_has_agreed_already()
    {
        DeepLinking.OnDynamicLink(DeepLinking.appLink
            + "&type=fight_invite&type=friend_invite&user_id=1234&first=false&accepted=true&room=0f8fad5b-d9cb-469f-a165-70867728950e");
        Assert.Equal((InvitesData.Fight, "true", ""), (InvitePanelLogic.data.type, InvitePanelLogic.data.first, InvitePanelLogic.data.accepted));
    }
}

/*
 * Supplies the entries for friends, mail, invitations, ranking and profile that VillageGallery
 * joins to its own table and runs once the village is loaded. An entry first creates the data its
 * window needs, then opens the window through UIController. Letters made by Write and Report go
 * through Add, which turns their age into a time stamp and hands them to MailStore.
 */
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Records;
using Velmor.Rules.World;
using Velmor.Social;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Gallery;

/// <summary>The windows of friends, mail and ranking, on the village of <see cref="VillageGallery"/>.</summary>
internal static class SocialGallery
{
    /// <summary>
    /// In seconds, like all ages here: 3 * Hour is 10800.
    /// </summary>
    private const int Hour = 3600, Day = 24 * Hour;

    public static readonly (string Name, Func<CameraClickOnObject, Task> Open)[] Windows =
    [
        ("Friends", static async _ =>
        {
            // The requests are awaited one after the other, so all three are answered before the
            // panel is shown.
            foreach (var neighbour in Neighbours.All.Take(3))
                await HttpClient.UserAddFriendId(neighbour.Code);
            UIController.uic!.Show<FriendsPanelControll>();
        }),
        ("Friend Requests", static _ =>
        {
            // Both letters are stored before the panel is made, and the tab with index 1 is
            // selected afterwards.
            Write(Neighbours.All[1], InvitesData.InGame, "hello", age: 70);
            Write(Neighbours.All[3], InvitesData.InGame, "hello", age: 3 * Hour);
            UIController.uic!.Show<FriendsPanelControll>().SelfAndDescendants().OfType<Tabs>().First().Selected = 1;
            return Task.CompletedTask;
        }),
        ("Mail", static _ =>
        {
            // The odd seconds fill the smaller units of an age too: 2 * Hour + 65 is two hours,
            // one minute and five seconds.
            Report("Marmalade", isOwnAttack: true, winner: 0, age: 2 * Hour + 65);
            Report("Pepper Pia", isOwnAttack: false, winner: 1, age: Day + Hour + 61);
            Report("Captain Crumb", isOwnAttack: false, winner: 0, age: Day + 2 * Hour, ship: 1);
            Write(Neighbours.All[2], "info", "thanks", age: 4 * Day);
            Write(Neighbours.All[0], InvitesData.InGameConfirmation, "agrees", age: 40);
            // Opens the first letter of the list. First throws when there is none, so the letters
            // have to be stored before.
            UIController.uic!.Show<EmailPanelControll>().SelfAndDescendants().OfType<EmBtnLogic>().First().Click();
            return Task.CompletedTask;
        }),
        ("Invitation", static _ => Invite(new() { type = InvitesData.Friend, first = "true", user_id = "1002", user_name = "Marmalade" })),
        ("Challenge", static _ => Invite(new() { type = InvitesData.Fight, first = "true", user_id = $"{Neighbours.FirstId + 1}" })),
        ("Ranking", static _ => PvPelo.OpenRankPanel(UIController.uic!)),
        ("Profile", static _ =>
        {
            UIController.uic!.AvatarPanOn();
            return Task.CompletedTask;
        }),
    ];

    private static Task Invite(InvitesData invitation)
    {
        UIController.uic!.Show(() => new InvitePanel(invitation));
        return Task.CompletedTask;
    }

    /// <summary>
    /// Title and body are built as keys from the neighbour's number: number 2 with "thanks" gives
    /// neighbour_2 and neighbour_2_thanks.
    /// </summary>
    private static void Write(Neighbour neighbour, string type, string what, int age) => Add(age, new EmailContentData
    {
        notification = new() { title = $"neighbour_{neighbour.Number}", body = $"neighbour_{neighbour.Number}_{what}" },
        data = new InvitesData { type = type, user_id = $"{neighbour.Id}", user_name = neighbour.Name, friend_id = neighbour.Code }.ToDictionary(),
    });

    /// <summary>
    /// The player is the attacker or the target, and other takes the opposite part. As a target,
    /// the player faces an attacker with the id 1.
    /// </summary>
    private static void Report(string other, bool isOwnAttack, int winner, int age, int ship = 0) => Add(age, new EmailContentData
    {
        data = new()
        {
            ["type"] = "fight_report",
            ["attacker_id"] = isOwnAttack ? $"{PlayerData.PlayerID}" : "1",
            ["attacker_name"] = isOwnAttack ? PlayerData.PlayerName : other,
            ["target_name"] = isOwnAttack ? other : PlayerData.PlayerName,
            ["winner_id"] = $"{winner}",
            ["ship"] = ship == 0 ? "" : $"{ship}",
        },
    });

    /// <summary>
    /// The store is given nanoseconds since the epoch, hence the factor of a billion. An age of 70
    /// puts the letter 70 seconds before now.
    /// </summary>
    private static void Add(int age, EmailContentData letter) => MailStore.Restore((GameTime.GetEpochSeconds() - age) * 1_000_000_000L, letter);
}

using Velmor.Art;
using Velmor.Model;
using Velmor.Rules.Records;

namespace Velmor.Social;

/// <summary>What a letter says to this player.</summary>
internal sealed class MailText(EmailContentData content)
{
    private readonly InvitesData _sender = InvitesData.Of(content.data);

    public MailKind Kind { get; } = MailKinds.Of(content);

    public string Subject => Vars.read_lok($"previewEmailText_0{(int)Kind}");

    /// <summary>Who wrote it, or whom it is about.</summary>
    public string Sender => Kind == MailKind.FightReport ? Text(IsOwnAttack ? "target_name" : "attacker_name")
        : _sender.user_name.Length > 0 ? People.NameOf(_sender) : Vars.read_lok($"emailcontent_0{(int)Kind}");

    public string Picture => Kind switch
    {
        MailKind.FightReport => "Swords",
        MailKind.Support or MailKind.Info when _sender.UserId == 0 => nameof(Symbol.Medal),
        _ => $"{People.FaceOf(_sender)}",
    };

    public string Title => Kind switch
    {
        MailKind.FightReport when IsDuel && Text("winner_id") == "-1" => $"{Vars.read_lok("mail_duel_drawn")} {Sender}",
        MailKind.FightReport when IsDuel =>
            $"{Vars.read_lok(HasAttackerWon == IsOwnAttack ? "emailtitletext_01a" : "emailtitletext_01b")} {Sender}",
        MailKind.FightReport when IsOwnAttack => $"{Vars.read_lok(HasAttackerWon ? "emailtitletext_01a" : "emailtitletext_01b")} {Text("target_name")}",
        MailKind.FightReport => Vars.read_lok(IsShip ? "mail_ship_attacked" : "emailtitletext_01"),
        _ => People.Words(content, content.notification.title),
    };

    public string Body => Kind switch
    {
        MailKind.FightReport when IsDuel => Vars.read_lok(HasFoughtToEnd ? "mail_duel_saved" : "mail_duel"),
        MailKind.FightReport when IsInLanes => Vars.read_lok(HasAttackerWon ? "mail_lane_won" : "mail_lane_left"),
        MailKind.FightReport when IsOwnAttack => Vars.read_lok(HasAttackerWon ? "mail_attack_won" : "mail_attack_lost"),
        MailKind.FightReport => $"{Text("attacker_name")} {Vars.read_lok((IsShip, HasAttackerWon) switch
        {
            (true, true) => "mail_ship_robbed",
            (true, false) => "mail_ship_held",
            (false, true) => "emailcontent_01a",
            (false, false) => "emailcontent_01b",
        })}",
        _ => People.Words(content, content.notification.body),
    };

    /// <summary>It was fought in an arena, which has no host.</summary>
    private bool IsDuel => Text(nameof(InvitesData.room)).Length > 0;

    /// <summary>A Commander's battle ended after this player's line or program. Mostly he has lost it by that.</summary>
    private bool IsInLanes => Text("lanes").Length > 0;

    /// <summary>It went for a ship in the harbour, not for the island.</summary>
    private bool IsShip => Text("ship").Length > 0;

    /// <summary>He was there, but did not wait until the server had saved it.</summary>
    private bool HasFoughtToEnd => Text("fought") == "true";

    private bool IsOwnAttack => Text("attacker_id") == $"{PlayerData.PlayerID}";

    private bool HasAttackerWon => Text("winner_id") == "0";

    private string Text(string key) => content.data.GetValueOrDefault(key, "");
}

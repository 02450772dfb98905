using Velmor.Engine;
using Velmor.Rules.Records;

namespace Velmor.Social;

/// <summary>What a letter is about. Its texts are numbered so.</summary>
public enum MailKind
{
    Unknown = -1,
    Invitation,
    FightReport,
    InGameInvitation,
    Confirmation,
    Support,
    Info,
}

public static class MailKinds
{
    public static MailKind Of(EmailContentData letter) => Of(letter.data.GetValueOrDefault("type") ?? "");

    public static MailKind Of(string type)
    {
        switch (type)
        {
            case InvitesData.Friend: return MailKind.Invitation;
            case "fight_report": return MailKind.FightReport;
            case InvitesData.InGame: return MailKind.InGameInvitation;
            case InvitesData.InGameConfirmation: return MailKind.Confirmation;
            case "support": return MailKind.Support;
            case "info": return MailKind.Info;
            default:
                Log.Error("Invalid mail type!");
                return MailKind.Unknown;
        }
    }
}

using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Records;
using Velmor.Social;

namespace Velmor.Fight;

/// <summary>Tells a player who still looks at the end of a fight that his friend wants one more round and waits for him.</summary>
internal sealed class RematchCall(int friend) : Component
{
    /// <summary>The friend goes home sooner.</summary>
    private const float Patience = 180;

    private InvitesData? _told;

    protected override void OnFrame()
    {
        var word = InvitePanelLogic.data;
        if (!InvitePanelLogic.ShouldOpen || ReferenceEquals(word, _told) || word.type != InvitesData.Fight || word.UserId != friend)
            return;
        Withdraw();
        _told = word;
        Notices.Show(LineOf(word), "Swords", Patience);
        // A question is still to be answered; that he has thought better of it is told once.
        InvitePanelLogic.ShouldOpen = !InvitePanel.IsRefusal(word);
    }

    /// <summary>Wherever the player goes, he is asked or told there.</summary>
    protected override void OnDestroyed() => Withdraw();

    private void Withdraw()
    {
        if (_told is not null)
            Notices.Withdraw(LineOf(_told));
    }

    private static string LineOf(InvitesData word) => RichLabel.Plain(InvitePanel.LineOf(word));
}

using Velmor.Engine.Scenes;
using Velmor.Fight;
using Velmor.Social;

namespace Velmor.Model;

/// <summary>Notices a player who turns away during the first tutorial fight.</summary>
public sealed class PlayerPresence : Component
{
    private const int FirstTutorialFight = 9501;

    protected override void OnFocus(bool focused)
    {
        if (!focused && Ph_SinglePlayerMainController.FightId == FirstTutorialFight)
            ReportBug.SendTutorialManual("4");
    }
}

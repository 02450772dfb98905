using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Reports;
using Velmor.Rules.Fight;

namespace Velmor.Fight;

/// <summary>Notices a player who turns away during the first tutorial fight.</summary>
public sealed class PlayerPresence : Component
{
    protected override void OnFocus(bool focused)
    {
        if (!focused && FightLaunch.Current is { IsLocal: true, FightId: FightIds.FirstGuidedFight })
            ReportBug.SendTutorialManual("4");
    }
}

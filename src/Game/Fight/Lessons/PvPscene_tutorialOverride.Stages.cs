using System.Collections;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Zurazar;

namespace Velmor.Fight;

/// <summary>Some scenarios teach in stages, each of which begins on an empty field.</summary>
public sealed partial class PvPscene_tutorialOverride
{
    /// <summary>Clears the field behind a dark screen and deals up to two cards with the energy that they cost.</summary>
    private IEnumerator SetupStageC(CardTypeE unitId, bool first = false)
    {
        DisableUnitSpawn();
        _battle.LessonGivesEnergy = false;
        var dark = new Shade { Opacity = 0 };
        UiRoot.OfOrder(GeneralSpeech.LayerOrder).Add(dark);
        dark.FadeTo(1, 0.5f);
        yield return WaitForSecondsC(0.6f);
        Unpause();
        KillUnitsOnScreen();
        ClearHand();
        SetStartEnergy(0);
        GiveUnitToPlayer(unitId, 0, _battle.Definitions.Unit((int)unitId, 0).Energy, first);
        yield return Wait.Until(() => IsGone(0) && IsGone(1));
        dark.FadeTo(0, 0.5f, dark.Destroy);
        yield return WaitForSecondsC(0.5f);
    }

    /// <summary>The last stage ends the fight.</summary>
    private void WinFight()
    {
        Unpause();
        _battle.HitGate(1, 9999);
    }

    private sealed class Shade : Overlay
    {
        public Shade() => (AlignX, AlignY, Solid) = (Align.Stretch, Align.Stretch, true);

        protected override bool IsPainted => true;

        protected override void Paint(SkiaSharp.SKCanvas canvas) => canvas.Fill(SkiaSharp.SKRect.Create(Size), 0, Theme.Night);
    }
}

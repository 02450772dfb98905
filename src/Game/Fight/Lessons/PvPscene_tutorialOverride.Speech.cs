using System.Collections;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Fight;

/// <summary>What the general says, and time, which waits for him.</summary>
public sealed partial class PvPscene_tutorialOverride
{
    private GeneralSpeech? _general;
    private int _texts;

    /// <summary>Stops the fight, says something and goes on with the player's tap.</summary>
    /// <param name="txt">Key of the text.</param>
    /// <param name="hideGen">He has nothing to add.</param>
    private IEnumerator GeneralTalkC(string txt, bool hideGen = false)
    {
        Pause();
        ShowGeneralText(txt);
        yield return WaitForClickC();
        if (hideGen)
            HideGeneral();
    }

    private void ShowGeneralText(string txt)
    {
        Log.Info($"General text: {++_texts}");
        if (!_general.Exists())
            UiRoot.OfOrder(GeneralSpeech.LayerOrder).Add(_general = new GeneralSpeech());
        _general.Say(Vars.read_lok(txt));
    }

    private void HideGeneral()
    {
        if (_general.Exists())
            _general.Leave();
        _general = null;
    }

    /// <summary>The next tap after this text has been read, or the sight of it.</summary>
    private IEnumerator WaitForClickC()
    {
        var general = _general;
        yield return Wait.Until(() => !general.Exists() || general.IsRead);
    }

    /// <summary>Only the fight stands still: input, speech and sound go on.</summary>
    private static void Pause() => Time.Scale = 0;

    private static void Unpause() => Time.Scale = 1;
}

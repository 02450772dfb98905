using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Fight;

namespace Velmor.Fight;

/// <summary>Holds the screen between the choice of a fight and its first moment; it outlives the change of scenes.</summary>
public sealed class PreFightCanvas
{
    private const int LayerOrder = 700;

    private static PreFightCanvas? s_instance;

    private readonly UiRoot _root = new(LayerOrder) { Name = "CanvasPreFight" };

    static PreFightCanvas() => GameLoop.OnReset(() => s_instance = null);

    private PreFightCanvas()
    {
        _root.Add(defaultPanel);
        SceneManager.Keep(_root);
    }

    public static PreFightCanvas instance => s_instance ??= new();

    public PreFightLoadingPanel defaultPanel { get; } = new() { Active = false };

    /// <summary>Another scene has come than that of the fight.</summary>
    /// <returns>Whether a fight was on its way.</returns>
    public static bool GiveUp() => s_instance?.defaultPanel.GiveUp() == true;

    public void OpenPreFightLoadingScreen(FightTypeEnum type, int fightId)
    {
        if (type == FightTypeEnum.PirateAttack && Vars.tutorialMode)
            Vars.tutorialFight = 3;
        defaultPanel.Open(type, fightId);
    }
}

using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.Fight;

/// <summary>Marks the edges of the screen where units are beyond them, each at its height. None stand there
/// while something else than the player leads the view: a lesson, or the end of the fight.</summary>
internal sealed class EdgeMarks(FightDisplay display, PvPCameraDragControll view, Overlay layer) : Component
{
    private const float Inset = 6;

    private readonly Dictionary<(int Unit, bool Right), phUnitIndicator> _marks = [];

    public override int Order => 20;

    protected override void OnLateFrame()
    {
        float width = UiRoot.ScreenSize.Width;
        foreach (var (key, mark) in _marks)
        {
            if (display.Units.TryGetValue(key.Unit, out var unit) && EdgeOf(unit) == key.Right)
                continue;
            mark.Destroy();
            _marks.Remove(key);
        }
        foreach (var unit in display.Units.Values)
        {
            if (EdgeOf(unit) is not { } isRight)
                continue;
            if (!_marks.TryGetValue((unit.spawnedId, isRight), out var mark))
                layer.Add(_marks[(unit.spawnedId, isRight)] = mark = new(unit.unitId, isRight, unit.IsOwn));
            mark.Show(unit.Node.Position.X, new(isRight ? width - Inset : Inset, display.ToInterface(unit.Middle).Y));
        }

        // True for the right one, null for a unit in view.
        bool? EdgeOf(phUnitVisual unit) => unit.hpBar is null || !view.allowDragging || view.IsNear ? null : display.ToInterface(unit.Middle).X switch
        {
            <= 0 => false,
            var x when x >= width => true,
            _ => null,
        };
    }
}

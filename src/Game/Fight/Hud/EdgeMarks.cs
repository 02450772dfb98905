using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.Fight;

/// <summary>Marks the edges of the screen where units are beyond them. Those at about the same height share one mark. None
/// stand there while a lesson leads the view.</summary>
internal sealed class EdgeMarks(FightDisplay display, PvPCameraDragControll view, Overlay layer) : Component
{
    private const float Band = 56;

    private readonly Dictionary<(bool Right, bool IsOwn, int Band), phUnitIndicator> _marks = [];
    private readonly Dictionary<(bool Right, bool IsOwn, int Band), (phUnitVisual Unit, int Count)> _found = [];

    public override int Order => 20;

    protected override void OnLateFrame()
    {
        _found.Clear();
        float width = UiRoot.ScreenSize.Width;
        foreach (var unit in display.Units.Values)
        {
            if (unit.hpBar is null || !view.allowDragging)
                continue;
            var at = display.ToInterface(unit.Middle);
            if (at.X > 0 && at.X < width)
                continue;
            var key = (at.X >= width, unit.IsOwn, (int)(at.Y / Band));
            _found[key] = _found.TryGetValue(key, out var other) ? (other.Unit, other.Count + 1) : (unit, 1);
        }
        foreach (var (key, mark) in _marks)
        {
            if (!_found.ContainsKey(key))
                mark.Active = false;
        }
        foreach (var (key, (unit, count)) in _found)
        {
            if (!_marks.TryGetValue(key, out var mark))
                layer.Add(_marks[key] = mark = new(key.Right, key.IsOwn));
            // Both sides may be out of view at one height.
            var at = new SKPoint(key.Right ? width - 6 : 6, (key.Band + 0.5f) * Band + (key.IsOwn ? 0 : 12));
            mark.Show(unit.unitId, count, unit.Node.Position.X, at);
        }
    }
}

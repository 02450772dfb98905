using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.Market;

/// <summary>What hangs over a berth: a face that calls, or quietly how long something takes.</summary>
internal sealed class BerthSign : Component
{
    private readonly Berth _berth;
    private readonly MapBubble _call = new("", 58) { CountSize = 15.5f, ShowsFace = true, Active = false };
    private readonly Icon _picture = new("", 36);
    private readonly Label _text = new("", Theme.Bright with { Size = 15 }) { AlignY = Align.Center };
    private readonly Row _wait;

    /// <param name="layer">Below the home screen.</param>
    public BerthSign(Berth berth, Widget layer, Action pressed)
    {
        _berth = berth;
        _call.Clicked = pressed;
        _wait = new Row { Solid = true, Gap = 2, Pivot = new(0.5f, 1), Active = false, Clicked = pressed, Children = { _picture, _text } };
        layer.Add(_call);
        layer.Add(_wait);
    }

    /// <summary>After the camera.</summary>
    public override int Order => 20;

    public void Call(string picture, string text)
    {
        if (!_call.Active)
            _call.PopIn();
        (_call.Active, _wait.Active, _call.Icon, _call.Count) = (true, false, picture, text);
    }

    public void Wait(string picture, string text) => (_call.Active, _wait.Active, _picture.Key, _text.Text) = (false, true, picture, text);

    public void Hide() => _call.Active = _wait.Active = false;

    protected override void OnLateFrame()
    {
        if (!_call.Active && !_wait.Active || Camera.Main is not { } camera)
            return;
        var pixel = camera.WorldToScreen(_berth.Top);
        _call.Pin = _wait.Pin = UiRoot.ToUnits(pixel.X, pixel.Y);
    }
}

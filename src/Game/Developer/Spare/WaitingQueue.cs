using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Developer;

/// <summary>A place in a queue for a server that is full, counting down.</summary>
internal sealed class WaitingQueue : Panel
{
    private const int ShortWait = 600, LongWait = 3600, LongestWait = 7600;

    private readonly Label _text = new("", Theme.Heading) { TextAlign = Align.Center, Wraps = true, MinHeight = 60 };
    private int _seconds, _place;
    private double _next;

    public WaitingQueue(bool isLong = false) : base(Vars.read_lok("start_blocked"))
    {
        Width = 460;
        _seconds = isLong ? Random.Shared.Next(LongWait, LongestWait) : (int)(ShortWait * (1.156 + Random.Shared.NextDouble() * 0.1796));
        _place = isLong ? Random.Shared.Next(_seconds, 3 * _seconds) : 2 * _seconds;
        Add(_text);
        Add(new Button("Quit", ButtonKind.Quiet) { AlignX = Align.Center, MinWidth = 150, Clicked = static () => Environment.Exit(0) });
        _next = Time.RealNow + 1;
        Show();
        Motion.Run(this, _ =>
        {
            Advance();
            return true;
        });
    }

    private void Advance()
    {
        if (Time.RealNow < _next || _seconds == 0)
            return;
        _next = Time.RealNow + 1;
        _seconds--;
        // The place shrinks as the time does, by whole places.
        _place = _seconds == 0 ? 0 : _place - (int)(_place / (float)_seconds);
        Show();
    }

    private void Show() => _text.Text =
        $"{Vars.read_lok("txtYourPosition")}{_place}\n{Vars.read_lok("txtApproximateTime")}{TimeSpan.FromSeconds(_seconds):hh\\:mm\\:ss}";
}

using System.Collections;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.Reports;

/// <summary>
/// For whoever is asked for the log: two unmarked corners of a screen, pressed one after the other, send it.
/// Three points say that it went off.
/// </summary>
/// <param name="seconds">How long the first press waits for the second.</param>
public sealed class SendLogToGameManager(double seconds) : Component
{
    private const int CornerSize = 56;

    private readonly Label _points = new("•••", Theme.Bright) { Floats = true, Active = false, AlignX = Align.Center, AlignY = Align.Start };

    private bool _first, _second;

    protected override void OnCreated()
    {
        var area = (Widget)Node;
        area.Add(Corner(1, Align.Start));
        area.Add(Corner(2, Align.End));
        area.Add(_points);
    }

    /// <param name="pInt">1 or 2, the corner that was pressed.</param>
    public void SendLogsPlox(int pInt)
    {
        if (pInt is not (1 or 2))
            return;
        Log.Info($"<color=red>tap {pInt}</color>");
        _first |= pInt == 1;
        _second |= pInt == 2;
        StopRoutine(nameof(TunrSendlogOffC));
        if (_first && _second)
            Send();
        else
            Run(nameof(TunrSendlogOffC), TunrSendlogOffC());
    }

    private void Send()
    {
        _first = _second = false;
        LogToFile.LogToServer();
        Log.Info("<color=red>Send Log To GameManager</color>");
        _points.Active = true;
        InvokeLater(ShutDown3Points, 1);
    }

    private void ShutDown3Points() => _points.Active = false;

    private IEnumerator TunrSendlogOffC()
    {
        yield return Wait.Seconds(seconds);
        Log.Info("<color=red>reset taps</color>");
        _first = _second = false;
    }

    private Overlay Corner(int number, Align side) => new()
    {
        Name = $"Corner {number}",
        Floats = true,
        Solid = true,
        Width = CornerSize,
        Height = CornerSize,
        AlignX = side,
        AlignY = Align.Start,
        Clicked = () => SendLogsPlox(number),
    };
}

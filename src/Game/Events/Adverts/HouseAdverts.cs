using Velmor.Analytics;
using Velmor.Engine.Scenes;
using Velmor.Engine.Services;
using Velmor.Engine.Ui;

namespace Velmor.Events;

/// <summary>Fills the time of every advert on the island with a film of our own.</summary>
public sealed class HouseAdverts : Component
{
    private static int s_next = Random.Shared.Next(100);

    private IAdverts? _adverts;
    private HouseAdvert? _film;

    protected override void OnShown()
    {
        _adverts = GameAdverts.Service;
        _adverts.Opened += Open;
        _adverts.Closed += Close;
    }

    protected override void OnHidden()
    {
        _adverts!.Opened -= Open;
        _adverts.Closed -= Close;
        // Nobody would see the rest of it.
        _adverts.Abort();
    }

    private void Open(string placement) => Modals.Open(_film = new HouseAdvert(_adverts!, s_next++), canClose: false);

    private void Close(string placement)
    {
        if (_film.Exists())
            Modals.Close(_film);
    }
}

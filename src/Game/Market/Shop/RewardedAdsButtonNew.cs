using Velmor.Analytics;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Records;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Market;

/// <summary>Plays a short film, which pays once it was watched to its end; then it rests for a while.</summary>
public sealed class RewardedAdsButtonNew : Button
{
    private readonly ShopOfferState _state;
    private readonly string _text;

    public RewardedAdsButtonNew(ShopOfferState state, string text, Action taken) : base(text)
    {
        (_state, _text) = (state, text);
        Name = $"Take {state.offer.id}";
        Icon = "play";
        Clicked = () => Till.Take(state, taken).LogFailure();
        Add(new Ticker(Refresh));
        Refresh();
    }

    private void Refresh()
    {
        int wait = _state.ready - GameTime.GetEpochSeconds();
        Enabled = wait <= 0 && GameAdverts.Service.IsAvailable;
        Text = wait > 0 ? Countdown.Text(wait) : _text;
    }
}

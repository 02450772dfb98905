using Velmor.Analytics;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Records;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Market;

/// <summary>Something is missing that a short film brings.</summary>
public sealed class FilmOfferPanel : Panel
{
    private FilmOfferPanel(ShopOfferState film, Refusal lack) : base(Vars.read_lok("txtReminderMissingTitle"))
    {
        Width = 400;
        Add(new RichLabel(lack.Text, Theme.Body with { Size = 17 }) { TextAlign = Align.Center });
        if (lack.Hint.Length > 0)
            Add(new RichLabel(Vars.read_lok(lack.Hint), Theme.Small with { Size = 14.5f }) { TextAlign = Align.Center });
        Add(new ShopCard(film) { AlignX = Align.Center, Taken = Close });
    }

    /// <param name="film">By which the shop knows it.</param>
    /// <param name="text">What the player is told beside the film.</param>
    /// <param name="otherwise">What the player is told when there is no such film today.</param>
    public static async Task Offer(string film, string text, Refusal otherwise)
    {
        string? answer = await HttpClient.ShopOffers();
        var state = answer.IsRefusal() ? null : GameJson.Read<ShopOfferState[]>(answer).FirstOrDefault(state => state.offer.film == film);
        if (UIController.uic is null)
            return;
        if (state is not null && state.ready <= GameTime.GetEpochSeconds() && GameAdverts.Service.IsAvailable)
            new FilmOfferPanel(state, otherwise with { TextKey = text }).Open();
        else
            Refusal.Raise(otherwise);
    }
}

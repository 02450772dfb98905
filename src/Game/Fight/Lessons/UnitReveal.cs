using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Ui;

namespace Velmor.Fight;

/// <summary>Shows the class of a new card's unit large, beside its picture, then puts the sign where it stands on every card.</summary>
internal sealed class UnitReveal
{
    private const float Size = 62;

    private readonly Ph_Card _card;
    private readonly TypeSign? _small;
    private TypeSign? _big;

    public UnitReveal(Ph_Card card)
    {
        _card = card;
        _small = card.SelfAndDescendants(false).OfType<TypeSign>().FirstOrDefault();
        if (_small is not null)
            _small.Opacity = 0;
    }

    public void ShowBig()
    {
        if (!_card.Exists())
            return;
        // The card may have been dealt in this very frame.
        UiRoot.LayOut();
        _big = new TypeSign(UnitHelper.GetUnitById(_card.cardId)?.typeE ?? UnitTypeE.None, Size)
        {
            Pin = _card.ToScreen(new(_card.Size.Width + 8 + Size / 2, _card.Size.Height / 2)),
        };
        // What the general speaks of stands before his shade.
        UiRoot.OfOrder(GeneralSpeech.LayerOrder + 1).Add(_big);
        _big.PopIn();
    }

    public void Settle()
    {
        if (!_card.Exists() || _small is null || _big is null)
        {
            _big?.Destroy();
            return;
        }
        var (from, to) = (Middle(_big), Middle(_small));
        Motion.Run(_big, 0.3f, t =>
        {
            _big.Offset = new((to.X - from.X) * t, (to.Y - from.Y) * t);
            _big.Zoom = 1 + (_small.Size.Width / Size - 1) * t;
        }, () =>
        {
            _small.Opacity = 1;
            _big.Destroy();
        });
    }

    private static SKPoint Middle(Widget widget) => widget.ToScreen(new(widget.Size.Width / 2, widget.Size.Height / 2));
}

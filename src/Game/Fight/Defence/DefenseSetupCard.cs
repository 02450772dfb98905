using Velmor.Engine.Ui;
using Velmor.Ui;

namespace Velmor.Fight.Defence;

/// <summary>A unit or spell with the number of those who stand guard nowhere yet.</summary>
internal sealed class DefenseSetupCard : Overlay
{
    private const float CardWidth = 84;

    private readonly Card _card;
    // Above the name, which may need two lines.
    private readonly Badge _count = new() { AlignX = Align.Start, AlignY = Align.End, Margin = (-8, 0, 0, 32) };

    public DefenseSetupCard(int id, int amount, Action<int> clicked)
    {
        (Id, Name, Margin) = (id, $"Defender {id}", (0, 8, 6, 0));
        _card = TroopCards.OfOwn(id, CardWidth);
        _card.Clicked = () => clicked(id);
        _card.Held = () => Tiles.Explain(id);
        _card.Add(_count);
        Add(_card);
        Amount = amount;
    }

    public int Id { get; }

    public int Amount
    {
        get;
        set
        {
            field = _count.Count = value;
            _card.Grey = value < 1;
        }
    }
}

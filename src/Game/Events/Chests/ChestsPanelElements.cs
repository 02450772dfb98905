using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Events;

/// <summary>One kind of lunchbox: a press opens it, or rattles at its lock.</summary>
public sealed class ChestsPanelElements : Box
{
    private readonly Icon _picture;
    private readonly Badge _amount = new() { Margin = (0, 4, 6, 0) };
    private readonly Label _name;
    private readonly Action _open;

    public ChestsPanelElements(int key, Action open)
    {
        (chestKey, _open) = (key, open);
        Padding = (8, 6, 8, 9);
        Gap = 0;
        _picture = new($"{key}", 118) { AlignX = Align.Center, Margin = (0, -2) };
        _name = new(EntityNames.Of(key), Theme.Heading with { Size = 16.5f }) { TextAlign = Align.Center };
        Add(_picture);
        Add(_name);
        Add(_amount);
        (Clicked, AwaitsAnswers) = (Open, true);
        Motion.Run(_picture, _ =>
        {
            // Each in its own time, those with something in them stir.
            float beat = (float)((Time.RealNow + key * 0.37) % 3.1);
            if (chestAmount > 0)
                _picture.Turn = beat < 0.5f ? 6 * MathF.Sin(beat * 40) * (1 - beat * 2) : 0;
            return true;
        });
    }

    /// <summary>The item that is such a lunchbox.</summary>
    public int chestKey { get; }

    public int chestAmount { get; private set; }

    public void CheckAmount()
    {
        chestAmount = PlayerData.GetValueForID(chestKey);
        _amount.Count = chestAmount;
        _picture.Grey = chestAmount == 0;
        _picture.Opacity = chestAmount > 0 ? 1 : 0.6f;
    }

    protected override void StateChanged() => Zoom = IsPressed ? 0.96f : IsHovered && chestAmount > 0 ? 1.03f : 1;

    private void Open()
    {
        if (chestAmount > 0)
        {
            _open();
            return;
        }
        GameAudio.Play("chest_locked");
        Notices.Show($"{Vars.read_lok("chest_none")} {IslandChests.SourceOf(chestKey)}".TrimEnd(), $"{chestKey}");
        Motion.Run(_picture, 0.4f, t => _picture.Turn = 7 * MathF.Sin(t * 22) * (1 - t), ease: Eases.Linear, name: "locked");
    }
}

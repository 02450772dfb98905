using Velmor.Engine.Sound;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Fight;
using Velmor.Rules.LaneFight.View;
using Zurazar;

namespace Velmor.LaneFight;

/// <summary>Says something with a picture: a choice in the corner, and bubbles below the two faces.</summary>
public sealed class EmojiesController : Overlay
{
    private const int FirstEmoji = 3700, LastEmoji = 3899;
    private const float BubbleTime = 2;

    /// <summary>Everybody has these.</summary>
    private static readonly int[] s_defaultEmoji = [3704, 3706, 3707, 3708];

    /// <summary>All there are. An emoji travels as its place in this list, which is the same for both players.</summary>
    private readonly int[] _emojis = [.. Vars.MetaItemsAllD.Keys.Where(static id => id is >= FirstEmoji and <= LastEmoji).Union(s_defaultEmoji).Order()];

    private readonly ToldFight _fight;
    private readonly Box _choice;
    private readonly Box?[] _bubbles = new Box?[2];

    public EmojiesController(ToldFight fight)
    {
        _fight = fight;
        (AlignX, AlignY, Grow) = (Align.Stretch, Align.Stretch, 1);
        _choice = new Box(BoxLook.Frame) { Name = "Emojis", AlignX = Align.Start, AlignY = Align.End, Margin = (12, 0, 0, 124), Padding = 8, Active = false };
        // Beside it lie the cards.
        var column = new Column { Gap = 6 };
        foreach (var (place, emoji) in _emojis.Index())
        {
            if (!s_defaultEmoji.Contains(emoji) && GameEntityStorage.Instance.Get(emoji) is null)
                continue;
            column.Add(new Button("", ButtonKind.Quiet)
            {
                Name = $"Emoji {emoji}",
                Icon = $"{emoji}",
                MinWidth = 58,
                MinHeight = 54,
                Clicked = () => Send(place),
            });
        }
        _choice.Add(column);
        Add(_choice);
        Add(new Button("", ButtonKind.Quiet)
        {
            Name = "Say",
            Icon = $"{s_defaultEmoji[0]}",
            AlignX = Align.Start,
            AlignY = Align.End,
            Margin = (16, 0, 0, 66),
            MinWidth = 54,
            MinHeight = 50,
            Clicked = ToggleScroll,
        });
        fight.EmojiShown += ShowEmoji;
        fight.Happened += (in FightEvent happened) => Active &= happened.Kind != FightEventKind.Ended;
    }

    public void ToggleScroll()
    {
        _choice.Active = !_choice.Active;
        if (_choice.Active)
            _choice.PopIn();
    }

    private void Send(int place)
    {
        _choice.Active = false;
        _fight.SendEmoji(place);
    }

    private void ShowEmoji(int side, int place)
    {
        if (side is not (0 or 1) || _emojis.ElementAtOrDefault(place) is not (> 0 and var emoji))
            return;
        _bubbles[side]?.Destroy();
        var bubble = new Box(BoxLook.Frame)
        {
            AlignX = side == 0 ? Align.Start : Align.End,
            AlignY = Align.Start,
            Margin = (26, 84, 26, 0),
            Padding = 8,
            Children = { new Icon($"{emoji}", 72) },
        };
        _bubbles[side] = bubble;
        Add(bubble);
        bubble.PopIn();
        GameAudio.Play($"emojie_{place:000}");
        Motion.Run(bubble, BubbleTime, _ => { }, () => bubble.FadeTo(0, 0.25f, bubble.Destroy));
    }
}

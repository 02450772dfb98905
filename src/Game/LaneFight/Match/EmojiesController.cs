using Velmor.Art;
using Velmor.Engine.Sound;
using Velmor.Engine.Ui;
using Velmor.Rules.Fight;
using Velmor.Rules.LaneFight.View;
using Zurazar;

namespace Velmor.LaneFight;

/// <summary>Says something with a picture: a choice in the corner, and bubbles below the two faces.</summary>
public sealed class EmojiesController : Overlay
{
    private const int FirstEmoji = 3700;
    private const float BubbleTime = 2;

    /// <summary>Everybody has these.</summary>
    private static readonly int[] s_defaultEmoji = [3704, 3706, 3707, 3708];

    private readonly ToldFight _fight;
    private readonly Box _choice;
    private readonly Box?[] _bubbles = new Box?[2];

    public EmojiesController(ToldFight fight)
    {
        _fight = fight;
        (AlignX, AlignY, Grow) = (Align.Stretch, Align.Stretch, 1);
        _choice = new Box(BoxLook.Frame) { Name = "Emojis", AlignX = Align.Start, AlignY = Align.End, Margin = (82, 0, 0, 66), Padding = 10, Active = false };
        var row = new Row { Gap = 6 };
        foreach (int emoji in Owned)
            row.Add(new Button("", ButtonKind.Quiet)
            {
                Name = $"Emoji {emoji}",
                Icon = $"{emoji}",
                MinWidth = 62,
                MinHeight = 62,
                Clicked = () => Send(emoji),
            });
        _choice.Add(row);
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

    private static IEnumerable<int> Owned =>
        GameEntityStorage.Instance.Get().Select(e => e.ID).Where(id => id is >= FirstEmoji and < FirstEmoji + 200).Union(s_defaultEmoji).Order();

    public void ToggleScroll()
    {
        _choice.Active = !_choice.Active;
        if (_choice.Active)
            _choice.PopIn();
    }

    private void Send(int emoji)
    {
        _choice.Active = false;
        _fight.SendEmoji(emoji - FirstEmoji);
    }

    private void ShowEmoji(int side, int emoji)
    {
        if (side is not (0 or 1) || Pictures.Of(emoji + FirstEmoji) is null)
            return;
        _bubbles[side]?.Destroy();
        var bubble = new Box(BoxLook.Frame)
        {
            AlignX = side == 0 ? Align.Start : Align.End,
            AlignY = Align.Start,
            Margin = (26, 84, 26, 0),
            Padding = 8,
            Children = { new Icon($"{emoji + FirstEmoji}", 72) },
        };
        _bubbles[side] = bubble;
        Add(bubble);
        bubble.PopIn();
        GameAudio.Play($"emojie_{emoji:000}");
        Motion.Run(bubble, BubbleTime, _ => { }, () => bubble.FadeTo(0, 0.25f, bubble.Destroy));
    }
}

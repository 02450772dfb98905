using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Records;
using Zurazar;

namespace Velmor.Social;

/// <summary>A letter in the list: what it is about, from whom, and how old it is.</summary>
public sealed class EmBtnLogic : Box
{
    private readonly IconButton _tick;

    public EmBtnLogic(long id, EmailContentData letter, bool isOpen, bool isSelected)
    {
        Name = $"Letter {id}";
        Padding = (12, 8, 10, 8);
        var look = letter.readed == 0 ? Theme.Heading : Theme.Heading with { Color = Theme.SoftBrown };
        var (sign, kind) = isSelected ? ("check", ButtonKind.Chosen) : ("", ButtonKind.Quiet);
        _tick = new IconButton(sign, 34, kind) { Name = $"Tick {id}", Clicked = () => Ticked?.Invoke() };
        if (!isSelected)
            _tick.Opacity = 0.45f;
        var mail = new MailText(letter);
        Add(new Row
        {
            Gap = 10,
            Children =
            {
                new Icon(mail.Picture, 46) { Opacity = letter.readed == 0 || isOpen ? 1 : 0.6f },
                new Column
                {
                    Grow = 1,
                    Gap = 0,
                    Children =
                    {
                        new Label(mail.Subject, look with { Size = 16 }),
                        new Label(mail.Sender, Theme.Body),
                        new Label(AgeOf(GameTime.GetEpochSeconds() - MailStore.TimeOf(id)), Theme.Small),
                    },
                },
                _tick,
            },
        });
    }

    /// <summary>The letter was chosen or left out.</summary>
    public Action? Ticked { get; init; }

    /// <summary>"1d 1h 1m 1s ago"; what is zero is left out.</summary>
    internal static string AgeOf(long seconds)
    {
        var age = TimeSpan.FromSeconds(Math.Abs(seconds));
        (int Amount, string Unit)[] parts = [(age.Days, "d"), (age.Hours, "h"), (age.Minutes, "m"), (age.Seconds, "s")];
        string amounts = string.Join(' ', parts.Where(static part => part.Amount > 0).Select(static part => $"{part.Amount}{part.Unit}"));
        // Some languages say "ago" first.
        return string.Format(Vars.read_lok("txtAgo"), amounts).Trim();
    }
}

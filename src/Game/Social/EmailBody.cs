using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Records;

namespace Velmor.Social;

/// <summary>An open letter.</summary>
public sealed class EmailBody : Column
{
    public EmailBody(EmailContentData content)
    {
        var letter = new MailText(content);
        Gap = 14;
        Add(new Icon(letter.Picture, 120) { AlignX = Align.Center });
        Add(new Label(letter.Title, Theme.Heading with { Size = 23 }) { Name = "Letter title", Wraps = true, TextAlign = Align.Center });
        Add(new Label(letter.Body, Theme.Body with { Size = 18 }) { Name = "Letter text", Wraps = true, TextAlign = Align.Center });
        if (letter.Kind == MailKind.Invitation)
            Add(new Button(Vars.read_lok("friends_accept"))
            {
                Name = "Accept friend",
                AlignX = Align.Center,
                MinWidth = 180,
                Clicked = () => Accepted?.Invoke(),
            });
    }

    /// <summary>The player would like to be friends, too.</summary>
    public Action? Accepted { get; init; }
}

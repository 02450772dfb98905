using System.Text.Json;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules;
using Velmor.Rules.Records;
using Zurazar;

namespace Velmor.Ui;

/// <summary>The player's record in the profile: fights won and lost.</summary>
public sealed class AvatarPanelValueSetter : Component
{
    private readonly Label _wonLost = new("0/0", Theme.Heading) { Name = "Won and lost" };

    private AvatarPanelValueSetter()
    {
    }

    public static Box Create()
    {
        var values = new AvatarPanelValueSetter();
        return new Box(BoxLook.Inset)
        {
            Padding = (14, 6),
            Components = { values },
            Children =
            {
                new Row
                {
                    Gap = 8,
                    Children =
                    {
                        new Label(Vars.read_lok("profile_won_lost"), Theme.Body with { Size = 17 }) { Grow = 1 },
                        new Icon("Swords", 32) { Margin = (0, -4) },
                        values._wonLost,
                    },
                },
            },
        };
    }

    protected override void OnShown() => SetTexts().LogFailure();

    private async Task SetTexts()
    {
        try
        {
            var user = GameJson.Read<PvpUsersResponse>(await HttpClient.GetPvpRank(1, 1) ?? "").user;
            _wonLost.Text = $"{user.match_won}/{user.match_lost}";
        }
        catch (JsonException error)
        {
            Log.Error(error, "profile");
        }
    }
}

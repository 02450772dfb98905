using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Quests;

/// <summary>One reward on its way: it jumps out, lets itself be read, and flies to where it is counted.</summary>
internal sealed class RewardsGoBtnElement : Row
{
    public const int LayerOrder = Modals.LayerOrder + 50;

    private const float Aside = 70, Up = 120;

    private readonly int _id;

    private RewardsGoBtnElement(GameEntity reward, SKPoint start)
    {
        _id = reward.ID;
        Gap = 2;
        Pin = start;
        Add(new Icon($"{reward.ID}", 58) { Margin = (0, -8) });
        Add(new Label($"x{reward.Amount.Grouped()}", Theme.Large with { Size = 25, Color = Theme.Rgb(0xFFF3B0) }));
    }

    public static void Fly(GameEntity reward, SKPoint start, bool goesRight)
    {
        var token = new RewardsGoBtnElement(reward, start);
        UiRoot.OfOrder(LayerOrder).Add(token);
        var top = new SKPoint(goesRight ? Aside : -Aside, -Up);
        Motion.Run(token, 0.55f, t =>
        {
            token.Zoom = 0.3f + 0.7f * t;
            token.Offset = new(top.X * t, top.Y * t);
        }, () => token.Land(start, top), Eases.Back);
    }

    private void Land(SKPoint start, SKPoint top)
    {
        // What has no counter of its own goes up in the air.
        var place = UIController.uic?.Screen.Header.PlaceOf(_id);
        var goal = place is { } counter ? counter - start : new SKPoint(top.X, top.Y - 60);
        Motion.Run(this, 0.6f, t =>
        {
            Offset = new(top.X + (goal.X - top.X) * t, top.Y + (goal.Y - top.Y) * t);
            Zoom = 1 - 0.5f * t;
            Opacity = place is null ? 1 - t : MathF.Min(1, (1 - t) * 5);
        }, Destroy, Eases.In, delay: 0.35f);
    }
}

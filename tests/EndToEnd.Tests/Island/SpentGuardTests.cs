using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Server.Domain;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>A troop's next level is paid for with its like, and the garrison counts those on guard.</summary>
public sealed class SpentGuardTests : IslandByHand
{
    private const int Redmond = 6106, Price = 10;
    private static readonly int[] s_posts = [13031, 13027];

    protected override string Start => "settled";

    [Theory]
    [InlineData(Price + 2, false)]
    [InlineData(Price + 1, true)]
    public void Whoever_would_spend_a_guard_is_asked_first(int held, bool isAsked)
    {
        int level = UnitController.GetLevelForUnit(Redmond);
        Show(held);
        Click("Raise");
        Assert.Equal((isAsked, isAsked ? held : held - Price), (UiTest.Has(Vars.read_lok("defence_gap")), Held(Redmond)));
        if (isAsked)
            Click("Confirm");
        Assert.Equal((held - Price, level + 1), (Held(Redmond), UnitController.GetLevelForUnit(Redmond)));
    }

    [Fact]
    public void Nobody_is_asked_about_a_window_that_he_has_left()
    {
        Show(Price + 1);
        HttpClient.AnswerWith(new LostAnswers());
        UiTest.Wait(0.4);
        UiTest.Click("Raise");
        Leave();
        Pass(0);
        Assert.Equal((0, Price + 1), (Modals.Count, Held(Redmond)));
    }

    [Fact]
    public void Whoever_presses_again_before_the_new_level_shows_pays_once()
    {
        const int Held = 100;
        int level = UnitController.GetLevelForUnit(Redmond);
        Show(Held);
        HttpClient.AnswerWith(new LostAnswers());
        var shown = new UpgradeUnit(Redmond);
        Assert.True(Wait(shown.Upgrade()));
        Assert.False(Do(shown.Upgrade()));
        Assert.Equal((Held - Price, level + 1), (PlayerData.GetValueForID(Redmond), UnitController.GetLevelForUnit(Redmond)));
    }

    private void Show(int held)
    {
        AtServer(turn =>
        {
            turn.Player.Items[Redmond] = held;
            foreach (int post in s_posts)
                turn.Player.Guards[post] = new Guard(Redmond, 1);
        });
        Synchronise();
        new Panel { Width = 400, Height = 600, Children = { new TroopGrowth(Redmond) { Grow = 1 } } }.Open();
    }
}

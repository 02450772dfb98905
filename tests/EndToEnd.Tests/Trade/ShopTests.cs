using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Market;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Ui;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

public sealed class ShopTests : IslandGame
{
    public ShopTests()
    {
        ShowHome();
        Pass(1);
    }

    [Fact]
    public void Whoever_lacks_rubies_is_led_to_a_film_and_buys_a_pack_once()
    {
        Refusal.Raise(Refusal.Rubies);
        Pass(0);
        Assert.Equal(ShopPage.FreeRubies, Assert.IsType<ShopPanel>(Modals.Top).Page);
        int rubies = Held(3002);
        Click("Take 11");
        UiTest.Wait(6);
        Pass(0);
        Assert.Equal(rubies + 3, Held(3002));
        Assert.True(GameLoop.StepUntil(() => Modals.Top is RewardShow));
        while (Modals.Top is RewardShow show)
        {
            show.Click();
            UiTest.Wait(0.6);
        }

        Assert.IsType<ShopPanel>(Modals.Top).Page = ShopPage.Packages;
        int gold = Held(3001);
        Click("Take 3316");
        // It takes more than half of them.
        Assert.Equal((gold, rubies + 3), (Held(3001), Held(3002)));
        Click("Confirm");
        Assert.Equal((gold + 1500, 1, rubies + 3 - 15), (Held(3001), Held(TokenIds.TokenStarterPack), Held(3002)));
        UIController.uic!.Checkpack();
        Pass(0);
        // What was bought shows first.
        Modals.CloseAll();
        UiTest.Wait(3);
        Assert.Null(UIController.uic!.WindowOf<StarterPackPanel>());

        // Gold is sold as often as there are rubies for it.
        var pot = new ShopOfferState { offer = new() { id = 1, rubies = 5 } };
        Owe(3002, 10);
        Do(HttpClient.AddRubies(10));
        Synchronise();
        rubies = Held(3002);
        for (int time = 0; time < 2; time++)
            Do(Till.Take(pot, static () => { }));
        Assert.Equal(rubies - 10, Held(3002));

        // The shop opens where the player has left it.
        Refusal.Raise(Refusal.Rubies);
        Pass(0);
        Assert.Equal(ShopPage.Packages, Assert.IsType<ShopPanel>(Modals.Top).Page);
        Compare();
    }

    private void Click(string button)
    {
        UiTest.Wait(0.6);
        UiTest.Click(UiTest.Find<Button>(button));
        Pass(0);
    }
}

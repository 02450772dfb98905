/*
 * Clicks at random through a freshly loaded island, then checks that the options can still be
 * opened and calls Compare. The constructor builds the scene and waits for the village; as the
 * test framework makes a new instance for each case, every seed starts from a new load.
 * CanBePressed decides what may be clicked, here and in the test of hurried presses.
 */
using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Startup;
using Velmor.Ui;

namespace Velmor.EndToEnd.Tests;

/// <summary>Somebody presses everything that can be pressed: the screen stays usable and shows what the server has.</summary>
public sealed partial class WildClicksTests : IslandGame
{
    private readonly UIController _hub;

    public WildClicksTests()
    {
        Localization.ReadXml();
        // A readonly field cannot be assigned inside a lambda, so the hub is handed over through a
        // local.
        UIController? hub = null;
        SceneManager.Register("Wild island", scene =>
        {
            scene.Add(new Node("Buildings") { Components = { new BuildingsController() } });
            hub = HomeScreen.AddTo(scene);
            IslandControls.AddTo(scene);
        });
        SceneManager.Load("Wild island");
        GameLoop.Step();
        // The village arrives some frames after the scene, and the tests need its slots.
        Assert.True(GameLoop.StepUntil(() => BuildingsController.BuildingControlerLoadedVillage));
        _hub = hub!;
        Pass(1);
    }

    protected override string Start => "settled";

    [Theory]
    [InlineData(11)]
    [InlineData(12)]
    public void Nothing_locks_and_nothing_gets_lost(int seed)
    {
        var random = new Random(seed);
        for (var i = 0; i < 160; i++)
        {
            // Without a panel on the screen, two rounds in three hit a slot, which may open one.
            if (!_hub.panelIsOnScreen && random.Next(3) > 0)
            {
                var slots = Village.slots.Where(slot => slot.IsUnlocked).ToList();
                CameraClickOnObject.cameraClickOnObject!.HitSorter(slots[random.Next(slots.Count)].Node);
            }
            var buttons = UiTest.Shown.Where(CanBePressed).ToList();
            if (buttons.Count > 0)
                UiTest.Click(buttons[random.Next(buttons.Count)]);
            if (random.Next(8) == 0)
                Pass(random.Next(600));
            UiTest.Wait(random.NextDouble() * 0.4);
        }

        // What the last clicks have brought may come up at any moment.
        var isOpen = false;
        // Up to 100 tries to reach the options. Panels in the way are closed by Escape; where that
        // does nothing, or a reward is being shown, a click on the screen is tried.
        for (var i = 0; i < 100 && !isOpen; i++)
        {
            if (!_hub.panelIsOnScreen)
            {
                UiTest.Click("Options");
                isOpen = _hub.WindowOf<OptionPanel>() is not null;
            }
            else if (!UiTest.Press(Key.Escape) || UiTest.Shown.OfType<RewardShow>().Any())
            {
                UiTest.ClickAt(new(590, 350));
            }
            UiTest.Wait(0.4);
        }
        Assert.True(isOpen, string.Join(" | ", UiTest.Texts));
        Compare();
    }

    /// <summary>
    /// The "or" belongs to the pattern and binds before "&amp;&amp;", so buttons too must be usable
    /// and must not have the excluded name.
    /// </summary>
    private static bool CanBePressed(Widget widget) =>
        // Linking the account leaves the island.
        widget is Button or { Clicked: not null } && widget.IsUsable && widget.Name != "Link account";
}

using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Startup;
using Velmor.Ui;

namespace Velmor.EndToEnd.Tests;

/// <summary>Plays the island by its screen alone: taps on buildings, presses on buttons.</summary>
public abstract class IslandByHand : IslandGame
{
    protected const int FarmSlot = 5006, MillSlot = 5007, MixerSlot = 5008, HallSlot = 5001, ArmyLabSlot = 5015, BarracksSlot = 5005;

    protected IslandByHand()
    {
        Localization.ReadXml();
        Open();
    }

    protected void Open()
    {
        SceneManager.Register("Island by hand", scene =>
        {
            scene.Add(new Node("Buildings") { Components = { new BuildingsController() } });
            HomeScreen.AddTo(scene);
            IslandControls.AddTo(scene);
        });
        SceneManager.Load("Island by hand");
        GameLoop.Step();
        Assert.True(GameLoop.StepUntil(() => BuildingsController.BuildingControlerLoadedVillage));
        Pass(1);
    }

    protected void Click(string button)
    {
        UiTest.Wait(0.4);
        UiTest.Click(button);
        Pass(0);
    }

    protected void Leave()
    {
        while (Modals.Count > 0)
            UiTest.Press(Key.Escape);
        UiTest.Wait(1);
    }

    protected void Tap(int location)
    {
        CameraMover.CM!.GoToDestination(Village.slots.Single(slot => slot.locationID == location).Node.WorldPosition);
        UiTest.Wait(1.5);
        var pixel = Camera.Main!.WorldToScreen(Village.slots.Single(slot => slot.locationID == location).Node.WorldPosition
            + new System.Numerics.Vector3(0, 0.3f, 0));
        foreach (var kind in new[] { InputKind.PointerDown, InputKind.PointerUp })
        {
            var input = new InputEvent(kind, X: pixel.X, Y: pixel.Y, Button: PointerButton.Left);
            if (!UiRoot.Handle(input))
                WorldInput.Send(input);
            GameLoop.Step();
        }
        Pass(0);
    }
}

using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.Engine.Tests.Ui;

public sealed class MotionTests : IDisposable
{
    public MotionTests() => GameLoop.Reset();

    public void Dispose() => GameLoop.Reset();

    [Fact]
    public void Who_is_nudged_on_his_way_still_arrives()
    {
        var notice = new Label("Mill: upgrade finished");
        UiTest.Show(notice);
        notice.SlideIn(0, -150);
        UiTest.Wait(0.1);
        notice.Bounce();
        UiTest.Wait(1);
        Assert.Equal((0f, 1f), (notice.Offset.Y, notice.Zoom));
    }

    [Fact]
    public void A_window_that_goes_before_it_was_painted_takes_its_motions_along()
    {
        var window = new Box { AwaitsPaint = true };
        UiTest.Show(window);
        var motion = Motion.Run(window, static _ => true);
        window.Destroy();
        UiTest.Wait(0.1);
        Assert.True(motion.IsDone);
    }
}

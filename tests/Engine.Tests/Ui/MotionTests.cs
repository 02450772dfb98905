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
}

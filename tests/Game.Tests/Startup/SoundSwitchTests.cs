using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Model;
using Velmor.Startup;

namespace Velmor.Game.Tests.Startup;

public sealed class SoundSwitchTests : IDisposable
{
    public SoundSwitchTests() => GameLoop.Reset();

    public void Dispose() => GameLoop.Reset();

    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 0)]
    public void What_was_switched_off_is_silent_from_the_first_moment(int music, int effects)
    {
        StoredSettings.Set(Vars.prefValueMusic, music);
        StoredSettings.Set(Vars.prefSoundFX, effects);
        GameStart.OpenSound();
        Assert.Equal((music == 0, effects == 0), (GameAudio.Device.IsMuted(SoundBus.Music), GameAudio.Device.IsMuted(SoundBus.Effects)));
    }
}

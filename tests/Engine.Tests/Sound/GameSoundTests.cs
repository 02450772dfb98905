/*
 * Checks the sound output at two levels. GameSound.Silent runs on a fake clock and shows how long
 * voices live when there is no device; Mixer is called directly, and the samples it writes are
 * compared with calculated values. Samples lie in pairs, left then right, so a block of 4800
 * numbers holds 2400 frames, and neighbours on the same side are two places apart. Volume changes
 * take effect gradually while blocks are mixed, so a test has to mix on before it reads the final
 * level.
 */
using Microsoft.Extensions.Time.Testing;
using Velmor.Engine.Sound;

namespace Velmor.Engine.Tests.Sound;

public class GameSoundTests
{
    /// <summary>
    /// One second of stereo at a constant quarter of full level (8192 of 32767). As the clip itself
    /// never changes, any movement in the mixed output comes from gain.
    /// </summary>
    private static readonly Clip s_steady = new("steady", [.. Enumerable.Repeat((short)8192, Clip.Rate * 2)]);

    [Fact]
    public void Without_a_device_sounds_end_when_they_would_have_been_heard()
    {
        var clock = new FakeTimeProvider();
        using var sound = GameSound.Silent(clock);
        var once = sound.Play(s_steady);
        var fast = sound.Play(s_steady, pitch: 2);
        var late = sound.Play(s_steady, at: 2);
        var loop = sound.Play(s_steady, SoundBus.Music, loop: true);

        // The time adds up from call to call. At 0.6 the fast one is over, having lasted half a
        // second; at 1.1 the plain one; the late one counts as playing while it waits, runs from 2
        // to 3, and so is still there at 2.9 and gone at 3.1.
        Assert.Equal("once fast late loop", Playing(0));
        Assert.Equal("once late loop", Playing(0.6));
        Assert.Equal("late loop", Playing(0.5));
        Assert.Equal("late loop", Playing(1.8));
        Assert.Equal("loop", Playing(0.2));
        Assert.Equal("loop", Playing(100));
        // A stopped voice reports at once that it is not playing; the voices are counted after a
        // further 0.1 seconds have passed.
        sound.Stop(loop);
        Assert.Equal("", Playing(0));
        Assert.Equal("", Playing(0.1));
        Assert.Equal(0, sound.Voices);

        string Playing(double passed)
        {
            clock.Advance(TimeSpan.FromSeconds(passed));
            // The update has to follow the advance, so that voices whose time has run out are
            // dropped before they are asked about.
            sound.Update();
            (string, int)[] all = [("once", once), ("fast", fast), ("late", late), ("loop", loop)];
            return string.Join(' ', all.Where(voice => sound.IsPlaying(voice.Item2)).Select(voice => voice.Item1));
        }
    }

    [Fact]
    public void A_flood_of_short_sounds_never_stops_the_music()
    {
        using var sound = GameSound.Silent(new FakeTimeProvider());
        var music = sound.Play(s_steady, SoundBus.Music, loop: true);
        // The clock stands still, so no sound ends by itself. Each new one must still get a voice
        // once the limit is reached, at the cost of other effects and not of the music, although
        // that is the oldest voice.
        for (var i = 0; i < 500; i++)
            Assert.NotEqual(0, sound.Play(s_steady));
        Assert.True(sound.IsPlaying(music));
        Assert.Equal(Mixer.MaxVoices, sound.Voices);
    }

    [Fact]
    public void Each_bus_has_its_own_volume_and_changes_without_a_click()
    {
        var mixer = new Mixer();
        mixer.Play(s_steady, SoundBus.Music, 1, 1, loop: true, 0);
        mixer.Play(s_steady, SoundBus.Effects, 1, 1, loop: true, 0);
        // Two voices of 0.25 add up to 0.5. With the music at 0 the effects' 0.25 remains, and
        // half the effects volume leaves 0.125.
        Assert.Equal(0.5f, Mix(mixer)[^1], 0.001f);
        mixer.SetBus(SoundBus.Music, 0);
        var fading = Mix(mixer);
        Assert.Equal(0.25f, fading[^1], 0.001f);
        // Compares each sample with the next one on the same side. A sudden change would show as a
        // step of 0.25, far above the 0.001 allowed.
        Assert.True(fading.Zip(fading.Skip(2), (a, b) => Math.Abs(a - b)).Max() < 0.001f);
        mixer.SetBus(SoundBus.Effects, 0.5f);
        Mix(mixer);
        Assert.Equal(0.125f, Mix(mixer)[^1], 0.001f);
    }

    [Fact]
    public void Unseen_everything_falls_silent_and_comes_back_without_a_click()
    {
        var mixer = new Mixer();
        mixer.Play(s_steady, SoundBus.Music, 1, 1, loop: true, 0);
        mixer.SetVolume(0);
        // Eight blocks leave the fade enough time to reach exactly 0. Later the blocks of the
        // return are joined to these, so the jump test also covers the joins between blocks.
        var heard = Enumerable.Range(0, 8).SelectMany(_ => Mix(mixer)).ToArray();
        Assert.Equal(0, heard[^1]);
        mixer.SetVolume(1);
        heard = [.. heard, .. Enumerable.Range(0, 8).SelectMany(_ => Mix(mixer))];
        Assert.Equal(0.25f, heard[^1], 0.001f);
        Assert.True(heard.Zip(heard.Skip(2), (a, b) => Math.Abs(a - b)).Max() < 0.001f);
    }

    [Fact]
    public void What_is_called_off_before_it_begins_is_never_heard()
    {
        var mixer = new Mixer();
        // Frame 500 lies inside the first block, so a stop that merely began to fade would let the
        // start be heard there.
        int tune = mixer.Play(s_steady, SoundBus.Music, 1, 1, loop: false, start: 500);
        mixer.Stop(tune, fadeSeconds: 1);
        Assert.All(Mix(mixer), static sample => Assert.Equal(0, sample));
    }

    [Fact]
    public void A_loop_continues_without_a_seam_across_blocks_of_any_size()
    {
        // A rising ramp on the left, 300 frames long, with silence on the right: a repeated,
        // skipped or misplaced frame changes the value at once.
        var saw = new Clip("saw", [.. Enumerable.Range(0, 300).SelectMany(i => new[] { (short)(i * 50), (short)0 })]);
        var mixer = new Mixer();
        mixer.Play(saw, SoundBus.Effects, 1, 1, loop: true, 37);
        var heard = new List<float>();
        // The blocks end at frames 10, 522, 523 and 1300, away from the loop's own seams at 337,
        // 637, 937 and 1237. Frame 336 must hold 299 * 50 and frame 337 must be 0 again.
        foreach (var frames in new[] { 10, 512, 1, 777 })
        {
            var block = new float[frames * 2];
            mixer.Mix(block);
            heard.AddRange(block.Where((_, i) => i % 2 == 0));
        }
        Assert.All(heard.Index(), at => Assert.Equal(at.Index < 37 ? 0 : (at.Index - 37) % 300 * 50 / 32767f, at.Item, 0.0001f));
    }

    [Fact]
    public void Many_loud_sounds_at_once_stay_within_the_range()
    {
        var mixer = new Mixer();
        // Forty voices of 0.25 would add up to 10. The result must stay loud, at least 0.9,
        // without going beyond 1.
        for (var i = 0; i < 40; i++)
            mixer.Play(s_steady, SoundBus.Effects, 1, 1, false, 0);
        Assert.InRange(Mix(mixer).Max(), 0.9f, 1f);
    }

    private static float[] Mix(Mixer mixer)
    {
        var block = new float[4800];
        mixer.Mix(block);
        return block;
    }
}

/*
 * Keeps the music and effects switches in StoredSettings and plays the island's sounds by name.
 * SetMusic and SetSfx store a switch and then have ToggleMusic pass both on to the audio device.
 * Sounds take one of two ways: PlaySound remembers its sound in s_own and stops the one before,
 * while the private Play lets sounds overlap.
 */
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Model;
using Velmor.Rules.Entities;

namespace Velmor.Ui;

/// <summary>The player's switches for music and effects, and the sounds of the island's actions.</summary>
public static class AudioContorller
{
    /// <summary>
    /// Set by PlaySound alone; sounds started straight through Play are not cut off.
    /// </summary>
    private static PlayingSound? s_own;

    static AudioContorller() => GameLoop.OnReset(() => s_own = null);

    /// <summary>
    /// On until the player has chosen, as a missing setting reads as 1.
    /// </summary>
    public static bool playMusic => StoredSettings.GetInt(Vars.prefValueMusic, 1) != 0;

    public static bool playSfx => StoredSettings.GetInt(Vars.prefSoundFX, 1) != 0;

    /// <summary>Applies the stored switches.</summary>
    public static void ToggleMusic()
    {
        // Flips nothing despite the name: it mutes each bus whose stored switch is off, so calling
        // it again changes nothing.
        GameAudio.Device.Mute(SoundBus.Music, !playMusic);
        GameAudio.Device.Mute(SoundBus.Effects, !playSfx);
    }

    public static void SetMusic(bool on) => Switch(Vars.prefValueMusic, on);

    public static void SetSfx(bool on) => Switch(Vars.prefSoundFX, on);

    /// <summary>Cuts off the last sound that was played this way: quick taps must not pile up.</summary>
    public static void PlaySound(string name, float gain = 1)
    {
        s_own?.Stop();
        s_own = Play(name, gain);
    }

    /// <summary>
    /// Shares s_own with the building click, so either of the two cuts the other short.
    /// </summary>
    public static void PlayInstaCompleteSound() => PlaySound("InstaComplete");
    public static void PlayBuildingClickSound() => PlaySound("BuildingClickAudio");
    public static void PlayRubiesBuySound() => Play("RubiesBuy");
    public static void PlayTraderBuySound() => Play("TraderBuy");
    public static void PlayTraderSellSound() => Play("TraderSell");
    public static void PlayMinusClickSound() => Play("MinusAudio");
    public static void PlayPlusClickSound() => Play("PlusAudio");
    public static void PlayScoutSound() => Play("ScoutAudio");
    public static void PlayUnlockSpecialSound() => Play("UnlockSpecial");
    public static void PlayBuildSound() => Play("BuildAudio");
    public static void PlayPrasentSound() => Play("ClickPrasentAudio");
    public static void PlaySlotSound() => Play("SlotAudio");
    public static void PlayDestroySound() => Play("DestroyAudio");
    public static void PlayProduceSound() => Play("ProduceBtnsAudio");
    public static void PlayUpgradeSound() => Play("UpgaradeSounds");
    public static void PlayResearchSound() => Play("ResearchAudio");

    /// <param name="building">The bank has a sound of its own.</param>
    public static void PlayCollectSound(int building) => Play(building == BuildingIds.Bank ? "BankCollectAudio" : "RegularCollectAudio");

    public static void PlayAirplaneSound()
    {
        // Two sounds at once, the second at half gain. PlaySound would not do here, as the second
        // would stop the first.
        Play("AirplaneAudio2");
        Play("AirplaneAudio", 0.5f);
    }

    public static void PlayClickShipSound()
    {
        Play("WaterAudio");
        Play("SeaGullAudio", 0.5f);
    }

    public static void PlayClickShipSound2()
    {
        Play("WaterAudio2");
        Play("SeaGullAudio2", 0.2f);
    }

    private static PlayingSound Play(string name, float gain = 1) => GameAudio.Play(name, gain);

    private static void Switch(string key, bool on)
    {
        // Must be stored before ToggleMusic, which reads the switches back from the settings.
        StoredSettings.Set(key, on ? 1 : 0);
        ToggleMusic();
    }
}

/*
 * Gives the loudness of a stereo sound in decibels, taken from its loudest window. Both channels
 * are weighted and their squares added into one energy array, over which a window slides to find
 * the largest sum. The clip overload only unpacks samples and hands them on.
 */
namespace Velmor.Engine.Sound.Synthesis;

/// <summary>How loud a sound is to the ear: broadcast weighting (low notes count less), over the loudest fifth of a second.</summary>
public static class Loudness
{
    private const double Window = 0.2;

    public static double Measure(ReadOnlySpan<float> left, ReadOnlySpan<float> right, double window = Window)
    {
        var size = (int)(window * Clip.Rate);
        var energy = new double[left.Length];
        Weigh(left, energy);
        Weigh(right, energy);
        double sum = 0, loudest = 0;
        for (var i = 0; i < energy.Length; i++)
        {
            // The sum gains the newest sample and loses the one that left the window, so each step
            // costs the same whatever the window's length.
            sum += energy[i];
            if (i >= size)
                sum -= energy[i - size];
            loudest = Math.Max(loudest, sum);
        }
        // Dividing by the full window makes shorter sounds count as quieter: one half as long
        // reads about 3 dB lower. Silence has no logarithm and gives negative infinity.
        return loudest <= 0 ? double.NegativeInfinity : 10 * Math.Log10(loudest / size) - 0.69;
    }

    public static double Measure(Clip clip, double window = Window)
    {
        var left = new float[clip.Frames];
        var right = new float[clip.Frames];
        for (var i = 0; i < clip.Frames; i++)
            (left[i], right[i]) = (clip.Samples[2 * i] / 32768f, clip.Samples[2 * i + 1] / 32768f);
        return Measure(left, right, window);
    }

    // The two filters of ITU-R BS.1770 for 48 kHz.
    private static void Weigh(ReadOnlySpan<float> channel, double[] energy)
    {
        double a1 = 0, a2 = 0, b1 = 0, b2 = 0;
        for (var i = 0; i < channel.Length; i++)
        {
            var a = channel[i] + 1.69065929318241 * a1 - 0.73248077421585 * a2;
            var shelf = 1.53512485958697 * a - 2.69169618940638 * a1 + 1.19839281085285 * a2;
            (a2, a1) = (a1, a);
            var b = shelf + 1.99004745483398 * b1 - 0.99007225036621 * b2;
            // A constant level cancels out here, as 1 - 2 + 1 is 0.
            var weighted = b - 2 * b1 + b2;
            (b2, b1) = (b1, b);
            energy[i] += weighted * weighted;
        }
    }
}

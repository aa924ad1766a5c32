namespace Tarrowind.Bench;

/// <summary>
/// Loudness as broadcasters and game stores measure it (ITU-R BS.1770): weighted like an ear, over 0.4 s at a time, without the
/// pauses. Expects interleaved stereo samples at 44,100 Hz.
/// </summary>
internal sealed class LoudnessMeter
{
    private const int Rate = 44100, StepsInBlock = 4, Step = Rate / 10 * 2;
    private const double Silence = -70, BelowMean = 10;

    private readonly List<double> steps = [];
    private readonly Ear left = new(), right = new();
    private double power;
    private int counted;

    /// <summary>Of everything heard, in LUFS.</summary>
    public double Loudness
    {
        get
        {
            var loud = Blocks().Where(static block => Lufs(block) > Silence).ToArray();
            if (loud.Length == 0)
                return Silence;
            var pause = Lufs(loud.Average()) - BelowMean;
            return Lufs(loud.Where(block => Lufs(block) > pause).Average());
        }
    }

    /// <summary>Loudness of the loudest 0.4 s, in LUFS: what counts for a short sound.</summary>
    public double Loudest => Math.Max(Silence, Lufs(Blocks().Max()));

    /// <summary>The highest amplitude so far. 1 is the most that a device can play.</summary>
    public float Peak { get; private set; }

    public void Hear(ReadOnlySpan<float> samples)
    {
        for (var i = 0; i < samples.Length; i++)
        {
            Peak = MathF.Max(Peak, MathF.Abs(samples[i]));
            power += Math.Pow((i % 2 == 0 ? left : right).Weigh(samples[i]), 2);
            if (++counted < Step)
                continue;
            steps.Add(power / (Step / 2));
            power = 0;
            counted = 0;
        }
    }

    private static double Lufs(double power) => -0.691 + 10 * Math.Log10(power + 1e-12);

    private IEnumerable<double> Blocks()
    {
        double[] all = [.. steps, power / (Step / 2)];
        return all.Length < StepsInBlock
            ? [all.Sum() / StepsInBlock]
            : Enumerable.Range(0, all.Length - StepsInBlock + 1).Select(i => all.AsSpan(i, StepsInBlock).ToArray().Average());
    }

    /// <summary>Weights sound as a listener's head and ears do: high notes are raised, and the lowest hardly heard.</summary>
    private sealed class Ear
    {
        private readonly Filter shelf, lows;

        public Ear()
        {
            const double Gain = 1.5848647011308556, Middle = 1.2587209302325582;

            var k = Math.Tan(Math.PI * 1681.974450955533 / Rate);
            var q = 0.7071752369554196;
            shelf = new Filter(
                [Gain + Middle * k / q + k * k, 2 * (k * k - Gain), Gain - Middle * k / q + k * k], k, q);
            k = Math.Tan(Math.PI * 38.13547087602444 / Rate);
            q = 0.5003270373238773;
            // Cancels the division in Filter: the standard sets these coefficients to 1, -2 and 1.
            var whole = 1 + k / q + k * k;
            lows = new Filter([whole, -2 * whole, whole], k, q);
        }

        public double Weigh(double sample) => lows.Pass(shelf.Pass(sample));
    }

    private sealed class Filter(double[] b, double k, double q)
    {
        private readonly double whole = 1 + k / q + k * k;
        private double first, second;

        public double Pass(double sample)
        {
            var passed = b[0] / whole * sample + first;
            first = b[1] / whole * sample - 2 * (k * k - 1) / whole * passed + second;
            second = b[2] / whole * sample - (1 - k / q + k * k) / whole * passed;
            return passed;
        }
    }
}

namespace KITRA.Debug;

/// <summary>Loudness as broadcasters measure it (ITU-R BS.1770), of samples that come left and right in turn.</summary>
sealed class LoudnessMeter
{
    const int StepsAWindow = 4,
        StepLength = AudioRecorder.Rate / 10;
    const double Silence = -70,
        Gate = 10;

    /// <summary>A filter of the second order with what it remembers of each side.</summary>
    sealed class Filter(double b0, double b1, double b2, double a1, double a2)
    {
        readonly double[] first = new double[2],
            second = new double[2];

        public double Pass(double x, int side)
        {
            var y = b0 * x + first[side];
            first[side] = b1 * x - a1 * y + second[side];
            second[side] = b2 * x - a2 * y;
            return y;
        }
    }

    // The head lifts the treble, and the ear takes little notice of the lowest notes.
    readonly Filter head = Shelf(1681.97445, .70717524, 3.99984385),
        ear = HighPass(38.1354709, .50032704);
    readonly List<double> steps = [];
    double sum;
    int count;

    static Filter Shelf(double hertz, double q, double gain)
    {
        double k = Math.Tan(Math.PI * hertz / AudioRecorder.Rate),
            high = Math.Pow(10, gain / 20),
            band = Math.Pow(high, .49966678),
            scale = 1 / (1 + k / q + k * k);
        return new(
            (high + band * k / q + k * k) * scale,
            2 * (k * k - high) * scale,
            (high - band * k / q + k * k) * scale,
            2 * (k * k - 1) * scale,
            (1 - k / q + k * k) * scale
        );
    }

    static Filter HighPass(double hertz, double q)
    {
        double k = Math.Tan(Math.PI * hertz / AudioRecorder.Rate),
            scale = 1 / (1 + k / q + k * k);
        return new(1, -2, 1, 2 * (k * k - 1) * scale, (1 - k / q + k * k) * scale);
    }

    public void Add(float left, float right)
    {
        double l = ear.Pass(head.Pass(left, 0), 0),
            r = ear.Pass(head.Pass(right, 1), 1);
        sum += l * l + r * r;
        if (++count < StepLength)
            return;
        steps.Add(sum / count);
        sum = count = 0;
    }

    static double Decibels(double power) => -.691 + 10 * Math.Log10(power + 1e-12);

    /// <summary>Of each window of 400 ms, ten a second.</summary>
    public double[] Windows =>
        [
            .. Enumerable
                .Range(0, Math.Max(0, steps.Count - StepsAWindow + 1))
                .Select(i => Decibels(steps[i..(i + StepsAWindow)].Average())),
        ];

    /// <summary>Of everything but its pauses.</summary>
    public double Whole
    {
        get
        {
            var heard = Windows.Where(window => window > Silence).Select(window => Math.Pow(10, (window + .691) / 10)).ToArray();
            if (heard.Length == 0)
                return Silence;
            var gate = Decibels(heard.Average()) - Gate;
            return Decibels(heard.Where(power => Decibels(power) > gate).Average());
        }
    }
}

namespace Engine;

using System.Numerics;

/// <summary>How the samples fade at both ends before their frequencies are counted.</summary>
public enum SpectrumWindow
{
    Rectangular,
    Triangle,
    Hamming,
    Hanning,
    Blackman,
    BlackmanHarris,
}

/// <summary>Splits samples into frequencies; a full sine gives 1 at its place. Main thread only.</summary>
static class Spectrum
{
    public const int MostValues = 4096;

    static readonly Dictionary<(SpectrumWindow, int), float[]> windows = [];
    static readonly Complex32[] wave = new Complex32[MostValues * 2];
    static readonly Complex32[] turns = new Complex32[MostValues];

    struct Complex32(float re, float im)
    {
        public float Re = re,
            Im = im;
    }

    static Spectrum()
    {
        for (var i = 0; i < turns.Length; i++)
        {
            var (sin, cos) = Math.SinCos(-Math.PI * i / turns.Length);
            turns[i] = new((float)cos, (float)sin);
        }
    }

    /// <summary>Twice as many samples as values are needed, both powers of two.</summary>
    public static void Analyse(ReadOnlySpan<float> samples, Span<float> values, SpectrumWindow window)
    {
        var size = samples.Length;
        var shape = Window(window, size);
        var shift = 32 - BitOperations.Log2((uint)size);
        for (var i = 0; i < size; i++)
            wave[Reverse((uint)i) >> shift] = new(samples[i] * shape[i], 0);
        for (var half = 1; half < size; half *= 2)
        for (var start = 0; start < size; start += half * 2)
        for (var i = 0; i < half; i++)
        {
            var turn = turns[i * (turns.Length / half)];
            ref var a = ref wave[start + i];
            ref var b = ref wave[start + i + half];
            float re = b.Re * turn.Re - b.Im * turn.Im,
                im = b.Re * turn.Im + b.Im * turn.Re;
            b = new(a.Re - re, a.Im - im);
            a = new(a.Re + re, a.Im + im);
        }
        for (var i = 0; i < values.Length; i++)
            values[i] = MathF.Sqrt(wave[i].Re * wave[i].Re + wave[i].Im * wave[i].Im);
    }

    static uint Reverse(uint bits)
    {
        bits = (bits >> 1 & 0x55555555) | (bits & 0x55555555) << 1;
        bits = (bits >> 2 & 0x33333333) | (bits & 0x33333333) << 2;
        bits = (bits >> 4 & 0x0F0F0F0F) | (bits & 0x0F0F0F0F) << 4;
        return System.Buffers.Binary.BinaryPrimitives.ReverseEndianness(bits);
    }

    static float[] Window(SpectrumWindow window, int size)
    {
        if (windows.TryGetValue((window, size), out var shape))
            return shape;
        shape = new float[size];
        for (var i = 0; i < size; i++)
        {
            var x = 2 * Math.PI * i / size;
            shape[i] = (float)(
                window switch
                {
                    SpectrumWindow.Triangle => 1 - Math.Abs(2.0 * i / size - 1),
                    SpectrumWindow.Hamming => .54 - .46 * Math.Cos(x),
                    SpectrumWindow.Hanning => .5 - .5 * Math.Cos(x),
                    SpectrumWindow.Blackman => .42 - .5 * Math.Cos(x) + .08 * Math.Cos(2 * x),
                    SpectrumWindow.BlackmanHarris => .35875
                        - .48829 * Math.Cos(x)
                        + .14128 * Math.Cos(2 * x)
                        - .01168 * Math.Cos(3 * x),
                    _ => 1,
                }
            );
        }
        var sum = shape.Sum();
        for (var i = 0; i < size; i++)
            shape[i] *= 2 / sum;
        windows[(window, size)] = shape;
        return shape;
    }
}

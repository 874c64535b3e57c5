namespace KITRA.Debug;

/// <summary>How loud a screen is, and how its music and all else that is heard get on.</summary>
sealed class SoundMeasurement
{
    /// <summary>Further apart, a player turns the volume up and down between two screens.</summary>
    const double FarthestScreens = 5;

    readonly LoudnessMeter all = new(),
        music = new(),
        rest = new();

    public SoundMeasurement() =>
        (AudioRecorder.Current ?? throw new DriveException("sound is measured only with --record")).Heard = Add;

    void Add(ReadOnlySpan<float> musicSamples, ReadOnlySpan<float> restSamples)
    {
        for (var i = 0; i < musicSamples.Length; i += 2)
        {
            music.Add(musicSamples[i], musicSamples[i + 1]);
            rest.Add(restSamples[i], restSamples[i + 1]);
            all.Add(musicSamples[i] + restSamples[i], musicSamples[i + 1] + restSamples[i + 1]);
        }
    }

    /// <param name="earlier">How loud the screens were that have been measured so far; this one joins them.</param>
    /// <param name="leastMusic">The share of the time, in percent, in which the music is to be louder than the rest.</param>
    public string[] Describe(List<double> earlier, double? leastMusic)
    {
        AudioRecorder.Current!.Heard = null;
        var loudness = all.Whole;
        earlier.Add(loudness);
        var leads = music.Windows.Zip(rest.Windows, static (song, others) => song >= others ? 100 : 0).Average();
        return
        [
            Measurement.Figure("loudness", loudness, "LUFS", null),
            Measurement.Figure(
                "from the other screens up to",
                earlier.Max(other => Math.Abs(other - loudness)),
                "dB",
                FarthestScreens
            ),
            Measurement.Figure("music", music.Whole - rest.Whole, "dB above the rest", null),
            Measurement.Figure("drowned", 100 - leads, "% of the time", 100 - leastMusic),
        ];
    }
}

namespace Engine;

using System.Numerics;

/// <summary>Plays one clip, and any number of one-shots over it. A hidden or switched off player is silent.</summary>
public class SoundPlayer : Component, IVoice
{
    /// <summary>About a fiftieth of a second: a syllable has several.</summary>
    const int LoudnessSamples = 1024;

    static readonly float[] latest = new float[Spectrum.MostValues * 2];

    [Field]
    internal AudioClip? clip;

    [Field]
    internal bool loop,
        mute;

    [Field]
    internal float volume = 1;

    [Field]
    internal int priority = 128;

    readonly List<Voice> shots = [];
    Voice? voice;

    /// <summary>The rate of the clip. The values of a spectrum reach from 0 Hz to half of it.</summary>
    public int SampleRate => clip?.SampleRate ?? 44100;

    /// <summary>Another clip ends the one that plays.</summary>
    public AudioClip? Clip
    {
        get => clip;
        set
        {
            if (clip == value)
                return;
            voice?.Stop();
            clip = value;
            voice = null;
        }
    }

    public bool Loop
    {
        get => loop;
        set
        {
            loop = value;
            if (voice != null)
                voice.Loop = value;
        }
    }

    /// <summary>0 to 1; holds for running one-shots too.</summary>
    public float Volume
    {
        get => volume;
        set
        {
            volume = Math.Clamp(value, 0, 1);
            SetGain();
        }
    }

    public bool Mute
    {
        get => mute;
        set
        {
            mute = value;
            SetGain();
        }
    }

    /// <summary>0 is the most important: of too many sounds those with high numbers fall silent. Counts from the next start on.</summary>
    public int Priority
    {
        get => priority;
        set => priority = value;
    }

    /// <summary>How loud it is at full volume: balances one kind of sound against others.</summary>
    public float Level
    {
        get;
        set
        {
            field = value;
            SetGain();
        }
    } = 1;

    /// <summary>2 plays twice as fast and an octave higher. Counts from the next start on.</summary>
    public float Speed { get; set; } = 1;

    float Gain => mute ? 0 : volume * Level;

    /// <summary>True from the start on, until the sound is paused, stopped or at its end.</summary>
    public bool IsPlaying
    {
        get
        {
            if (voice is { Paused: false, HasEnded: false })
                return true;
            foreach (var shot in shots)
                if (shot is { Paused: false, HasEnded: false })
                    return true;
            return false;
        }
    }

    /// <summary>Where the clip stands, in seconds.</summary>
    public double Time => voice == null || clip == null || voice.HasEnded ? 0 : (double)voice.Position / clip.SampleRate;

    /// <summary>Plays the clip from its start, or from so many seconds on. Without a clip nothing plays.</summary>
    public void Play(double from = 0)
    {
        voice?.Stop();
        voice = CanPlay && clip != null ? new Voice(clip, loop, Gain, priority, from, Speed) : null;
    }

    /// <summary>Plays a clip once over whatever plays already.</summary>
    public void PlayOneShot(AudioClip? shot)
    {
        if (!CanPlay || shot == null)
            return;
        shots.RemoveAll(static s => s.HasEnded);
        shots.Add(new Voice(shot, false, Gain, priority, 0, Speed));
    }

    public void Stop()
    {
        voice?.Stop();
        voice = null;
        foreach (var shot in shots)
            shot.Stop();
        shots.Clear();
    }

    public void Pause() => SetPaused(true);

    public void Resume() => SetPaused(false);

    /// <summary>Fills the span with the samples heard last, from -1 to 1 and before the volume: what lips move by.</summary>
    public void GetSamples(Span<float> samples, int channel = 0)
    {
        if ((voice is { HasEnded: false } ? voice : shots.Find(static s => !s.HasEnded)) is { } heard)
            heard.CopyTo(samples, channel);
        else
            samples.Clear();
    }

    /// <inheritdoc/>
    public float Loudness
    {
        get
        {
            var samples = latest.AsSpan(0, LoudnessSamples);
            GetSamples(samples);
            var sum = 0f;
            foreach (var sample in samples)
                sum += sample * sample;
            return MathF.Sqrt(sum / LoudnessSamples);
        }
    }

    /// <summary>Fills the span, 64 to 4,096 values and a power of two, with the strength of each frequency.</summary>
    public void GetSpectrum(Span<float> values, int channel, SpectrumWindow window)
    {
        if (values.Length is < 64 or > Spectrum.MostValues || !BitOperations.IsPow2(values.Length))
            throw new ArgumentException("A spectrum has 64 to 4,096 values, a power of two.", nameof(values));
        var samples = latest.AsSpan(0, values.Length * 2);
        GetSamples(samples, channel);
        Spectrum.Analyse(samples, values, window);
    }

    protected internal override void OnDisable() => Stop();

    bool CanPlay => this.Exists() && Enabled && Node.ActiveInTree;

    void SetGain()
    {
        if (voice != null)
            voice.Gain = Gain;
        foreach (var shot in shots)
            shot.Gain = Gain;
    }

    void SetPaused(bool on)
    {
        if (voice != null)
            voice.Paused = on;
        foreach (var shot in shots)
            shot.Paused = on;
    }
}

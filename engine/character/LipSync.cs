namespace Engine;

/// <summary>A sound whose loudness can be asked for while it plays.</summary>
public interface IVoice
{
    bool IsPlaying { get; }

    /// <summary>Mean loudness of the last moments, 0 to 1.</summary>
    float Loudness { get; }
}

/// <summary>Moves the lips of the character on its node: by a voice, or by itself while text is spoken without one.</summary>
public sealed class LipSync : Component
{
    LayeredCharacter? character;
    float level,
        shown,
        since;
    int syllable;

    /// <summary>The voice to follow; null for none.</summary>
    public IVoice? Target { get; set; }

    /// <summary>Speak without a voice as long as it is on.</summary>
    public bool Automatic { get; set; }

    /// <summary>How wide the loudest sound opens the mouth; 6 is all of it.</summary>
    public float Range { get; set; } = 6;

    /// <summary>The loudness that counts as loudest.</summary>
    public float DynamicRange { get; set; } = .2f;

    /// <summary>Above 1, quiet sounds open the mouth too.</summary>
    public float Gamma { get; set; } = 3;

    /// <summary>What part of the mouth's old place stays in each sixtieth of a second.</summary>
    public float Smoothing { get; set; } = .15f;

    /// <summary>Seconds from one shape of the mouth to the next.</summary>
    public float Interval { get; set; } = .13f;

    protected internal override void OnFrame()
    {
        character ??= Get<LayeredCharacter>();
        if (!character.Exists())
            return;
        since += Clock.Delta;
        if (Target is { IsPlaying: true } voice)
        {
            // Between two shapes only a louder sound counts, else short words would be missed.
            var now = MathF.Pow(Math.Clamp(voice.Loudness / DynamicRange, 0, 1), 1 / Gamma) * Math.Clamp(Range / 6, 0, 1);
            if (since >= Interval || now > level)
            {
                level = now < .25f ? 0 : now;
                since = 0;
            }
        }
        else if (!Automatic)
            level = 0;
        else if (since >= Interval)
        {
            since = 0;
            syllable++;
            level = Syllable(syllable + Node.Id * 31);
        }
        shown += (level - shown) * (1 - MathF.Pow(Math.Clamp(Smoothing, 0, .99f), Clock.Delta * 60));
        character.Voice = shown;
    }

    protected internal override void OnDisable()
    {
        level = 0;
        shown = 0;
        if (character.Exists())
            character.Voice = 0;
    }

    /// <summary>How far the mouth is open at a moment of made-up speech.</summary>
    internal static float Speech(float time, int speaker)
    {
        float at = time / .13f,
            part = PuppetSkin.Smooth((at - MathF.Floor(at)) * 2);
        var n = (int)at + speaker * 31;
        return Syllable(n - 1) * (1 - part) + Syllable(n) * part;
    }

    // Vowels of many sizes, closed lips after every few.
    static float Syllable(int n)
    {
        var hash = (uint)n * 2654435761u;
        hash ^= hash >> 15;
        return hash % 5 == 0 ? 0 : .3f + .6f * (hash >> 8 & 255) / 255;
    }
}

namespace Sound;

public enum SoundType
{
    None,
    BGM,
    SE,
}

/// <summary>One playing sound, found again by its id.</summary>
public sealed class SoundObject : BehaviourBase
{
    SoundPlayer? player;

    public SoundType SoundType { get; private set; }
    public string Id { get; private set; } = "";

    /// <summary>Removes its node once it is silent.</summary>
    public bool IsDestroyIfFinished { get; set; }

    public SoundPlayer? Player => player.Exists() ? player : null;
    public bool IsPlaying => Player is { IsPlaying: true };
    public bool IsMute
    {
        get => Player is { Mute: true };
        set
        {
            if (Player is { } p)
                p.Mute = value;
        }
    }
    public float Volume
    {
        get => Player?.Volume ?? 0;
        set
        {
            if (Player is { } p)
                p.Volume = value;
        }
    }

    protected override void OnCreate() => player = Node.Need<SoundPlayer>();

    protected override void OnFrame()
    {
        if (IsDestroyIfFinished && !IsPlaying)
            Node.Destroy();
    }

    public void Init(SoundType type, string id)
    {
        SoundType = type;
        Id = id;
    }

    public void Play(AudioClip clip, bool bLoop, float volume, bool mute, double from = 0) =>
        Prepare(clip, bLoop, volume, mute)?.Play(from);

    /// <summary>Raises the next start by so many half-tones.</summary>
    public void Tune(int halfTones) => Player?.Speed = MathF.Pow(2, halfTones / 12f);

    public void PlayOneShot(AudioClip clip, bool bLoop, float volume, bool mute) =>
        Prepare(clip, bLoop, volume, mute)?.PlayOneShot(clip);

    SoundPlayer? Prepare(AudioClip clip, bool bLoop, float volume, bool mute)
    {
        if (Player is not { } p)
            return null;
        p.Level = SoundType == SoundType.BGM ? Manager.MusicLevel : 1;
        p.Clip = clip;
        p.Loop = bLoop;
        p.Volume = volume;
        p.Mute = mute;
        p.Priority = SoundType == SoundType.BGM ? 0 : 128;
        return p;
    }

    /// <summary>A paused sound does not go on after it either.</summary>
    public void Stop() => Player?.Stop();

    public void Pause() => Player?.Pause();

    public void UnPause() => Player?.Resume();

    // ---- fades

    /// <summary>The volume it has or is on its way to.</summary>
    internal float TargetVolume { get; private set; }

    internal bool IsFading => this.Exists() && Tween.Of(Node, TweenKind.Volume) is { Enabled: true };

    /// <summary>Takes over from the present volume; 0 seconds apply at once.</summary>
    internal Tween Fade(float volume, float seconds)
    {
        TargetVolume = volume;
        return Tween.Volume(Node, volume, seconds);
    }

    internal void SetVolume(float volume)
    {
        if (IsFading)
            Tween.Of(Node, TweenKind.Volume)!.Stop();
        TargetVolume = volume;
        Volume = volume;
    }
}

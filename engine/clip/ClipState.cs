namespace Engine;

using System.Numerics;

/// <summary>A clip on one player: its time, speed and what it moves there.</summary>
public sealed class ClipState
{
    // Sums of frame times must not cost a frame more.
    const double Slack = 1e-6;

    readonly ClipPlayer? player;
    readonly Component owner;
    Channel?[]? channels;
    double time;

    /// <summary>Events at time 0 are still to come.</summary>
    bool isAtStart = true;

    internal ClipState(Component owner, Clip clip)
    {
        this.owner = owner;
        Clip = clip;
        player = owner as ClipPlayer;
    }

    public Clip Clip { get; }
    public string Name => Clip.Name;
    public float Length => Clip.Length;
    public float Speed { get; set; } = 1;

    /// <summary>A jump fires no events.</summary>
    public float Time
    {
        get => (float)time;
        set
        {
            time = value;
            isAtStart = value == 0;
        }
    }
    public float NormalizedTime
    {
        get => Length > 0 ? Time / Length : 0;
        set => Time = value * Length;
    }

    /// <summary>Whether it is the clip that plays; switching it on goes on from its time, off keeps that.</summary>
    public bool Enabled
    {
        get => player?.Current == this;
        set => player?.Switch(this, value);
    }

    internal int Rounds { get; private set; }

    internal void Rewind()
    {
        Time = 0;
        Rounds = 0;
    }

    /// <summary>Puts its nodes where they stand at its time.</summary>
    public void Sample() => Apply(1, null);

    /// <summary>Mixes the pose with an earlier one: share 1 is the clip alone.</summary>
    internal void Apply(float share, Vector4[]? from)
    {
        var at = Time;
        var tracks = Clip.Tracks;
        var found = Channels;
        for (var i = 0; i < tracks.Length; i++)
        {
            if (found[i] is not { IsAlive: true } channel)
                continue;
            if (tracks[i].Kind == TrackKind.Sprite)
            {
                channel.Show(tracks[i].SpriteAt(at));
                continue;
            }
            var value = tracks[i].At(at);
            channel.Write(from != null ? from[i] + (value - from[i]) * share : value);
        }
    }

    internal Vector4[] Pose()
    {
        var found = Channels;
        var pose = new Vector4[found.Length];
        for (var i = 0; i < pose.Length; i++)
            pose[i] = found[i] is { IsAlive: true } channel ? channel.Read() : Clip.Tracks[i].At(Time);
        return pose;
    }

    Channel?[] Channels => channels ?? Find();

    /// <summary>Looks for its nodes again if one has gone or was not there.</summary>
    internal void Refresh()
    {
        if (channels == null)
            return;
        foreach (var channel in channels)
        {
            channel?.Forget();
            if (channel is not { IsAlive: true })
                channels = null;
            if (channels == null)
                return;
        }
    }

    Channel?[] Find()
    {
        channels = new Channel?[Clip.Tracks.Length];
        for (var i = 0; i < channels.Length; i++)
            channels[i] = Channel.Find(owner.Node, Clip.Tracks[i]);
        return channels;
    }

    /// <summary>Moves on in time; true once the end is reached, where the time then stands.</summary>
    internal bool Advance(double seconds)
    {
        if (seconds == 0 || Speed == 0)
            return false;
        var length = Length;
        var from = time;
        var to = time + seconds * Speed;
        if (Speed > 0)
        {
            while (to >= length - Slack && (!Clip.Loop || length > 0))
            {
                Pass(from, length);
                if (!Clip.Loop)
                {
                    time = length;
                    return true;
                }
                from = 0;
                to = Math.Max(0, to - length);
                isAtStart = true;
                Rounds++;
            }
            Pass(from, to);
        }
        else
            while (to <= Slack && (!Clip.Loop || length > 0))
            {
                if (!Clip.Loop)
                {
                    time = 0;
                    return true;
                }
                to += length;
            }
        time = to;
        return false;
    }

    void Pass(double from, double to)
    {
        foreach (var one in Clip.Events)
            if ((one.Time > from || (isAtStart && one.Time == 0)) && one.Time <= to + Slack)
                Animations.Fire(owner, one);
        isAtStart = false;
    }
}

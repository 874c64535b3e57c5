namespace Engine;

/// <summary>Shows one still and plays its clips on numbered tracks: 0 moves the lips, 1 all the rest.</summary>
public class AnimatedStill : Graphic
{
    /// <summary>How many clips can play at once.</summary>
    public const int Tracks = 4;

    const int Face = 0,
        Waiting = Puppet.MainSlots,
        Action = Puppet.MainSlots + 1;

    [Field]
    string? still;

    /// <summary>How large a picture without a person is drawn at most. It then hangs from the upper edge, and words fit below.</summary>
    [Field]
    internal float largestPrint = float.MaxValue;
    readonly StillTrack?[] tracks = new StillTrack?[Tracks];
    Puppet? puppet;
    float time;

    public StillData? Data { get; private set; }

    /// <summary>Shows another still, with all tracks empty; null for none.</summary>
    public void Load(StillData? data)
    {
        Data = data;
        Array.Clear(tracks);
        puppet = data?.Person is { } person ? new Puppet(person.Mesh, person.Motions, Node.Id) : null;
    }

    /// <summary>What plays on a track, its last clip after its end too.</summary>
    public StillTrack? Current(int track) => track >= 0 && track < tracks.Length ? tracks[track] : null;

    /// <summary>Plays a clip at once; null if the still has none of this name.</summary>
    public StillTrack? Set(int track, string clip, bool loop)
    {
        if (Make(track, clip, loop) is not { } entry)
            return null;
        Start(track, entry);
        return entry;
    }

    /// <summary>Plays a clip after the last one of the track: when that has been played once, or after a delay.</summary>
    public StillTrack? Add(int track, string clip, bool loop, float delay = 0)
    {
        if (Make(track, clip, loop) is not { } entry)
            return null;
        if (tracks[track] is not { } last)
        {
            Start(track, entry);
            return entry;
        }
        while (last.Next != null)
            last = last.Next;
        last.Next = entry;
        last.NextAt = delay;
        return entry;
    }

    /// <summary>Ends what plays on a track.</summary>
    public void Empty(int track, float fade = 0)
    {
        if (Current(track) == null)
            return;
        tracks[track] = null;
        if (track == 0 || puppet == null)
            return;
        puppet.BlendTime = Math.Max(.01f, fade);
        puppet.Play(Face, null);
        puppet.Play(Action, null);
    }

    StillTrack? Make(int track, string clip, bool loop) =>
        track >= 0 && track < tracks.Length && Data?.Clips.TryGetValue(clip, out var found) == true ? new(found, loop) : null;

    void Start(int track, StillTrack entry)
    {
        tracks[track] = entry;
        if (track == 0 || puppet == null)
            return;
        puppet.BlendTime = Math.Max(.01f, entry.MixTime);
        puppet.Play(Face, entry.Clip.Face);
        // The waiting loop goes on below an action, and is not begun anew after it, so that nobody freezes or jerks.
        var waits = entry.Clip.Motion is { } motion && Data!.Person!.Motions.GetValueOrDefault(motion) is { Loops: true };
        puppet.Play(Action, waits ? null : entry.Clip.Motion);
        if (waits && !puppet.IsPlaying(Waiting))
            puppet.Play(Waiting, entry.Clip.Motion);
    }

    protected internal override void OnCreate()
    {
        if (still != null && Data == null)
            Load(StillData.Load(still));
        if (tracks[1] == null)
            Set(1, "wait01", true);
    }

    protected internal override void OnFrame()
    {
        if (Data == null || Color.A <= 0)
            return;
        time += Clock.Delta;
        for (var i = 0; i < tracks.Length; i++)
        {
            if (tracks[i] is not { } entry)
                continue;
            entry.Advance(Clock.Delta);
            // A listener may have put another clip here.
            if (
                tracks[i] == entry
                && entry.Next is { } next
                && (entry.NextAt > 0 ? entry.Time >= entry.NextAt : entry.IsComplete)
            )
                Start(i, next);
        }
        if (puppet == null)
            return;
        puppet.Voice =
            tracks[0] is { Clip.Speaks: true } lip && (lip.Loop || !lip.IsComplete) ? LipSync.Speech(lip.Time, Node.Id) : 0;
        puppet.Advance(Clock.Delta);
    }

    protected internal override void Draw(Painter painter)
    {
        if (Data == null)
            return;
        var canvas = painter.Canvas;
        // Person and place are made for one frame, so both fill their rectangles alike.
        var scale = painter.Size.X > 0 ? Math.Max(painter.Size.X / Data.Size.Width, painter.Size.Y / Data.Size.Height) : 1;
        var middle = painter.Size.Y / 2;
        if (puppet == null && scale > largestPrint)
        {
            scale = largestPrint;
            middle = Data.Size.Height * scale / 2;
        }
        canvas.Translate(painter.Size.X / 2, middle);
        canvas.Scale(scale);
        canvas.Translate(-Data.Size.Width / 2, -Data.Size.Height / 2);
        var alpha = Color.A * painter.Alpha;
        foreach (var layer in Data.Layers)
            layer.Draw(canvas, Data.Size.Height, time, alpha, painter.Paint);
        if (puppet == null)
            return;
        canvas.Translate(Data.Place.X, Data.Place.Y);
        canvas.Scale(Data.Scale);
        puppet.Draw(canvas, Color with { A = alpha });
    }
}

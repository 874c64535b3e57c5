namespace Engine;

using System.Numerics;

/// <summary>What a track sets.</summary>
public enum TrackKind : byte
{
    Pos,
    Shift,
    Size,
    Turn,
    Scale,
    Alpha,
    Color,
    Shown,
    Sprite,
    Field,
}

/// <summary>A value at a time; the curve leads to it.</summary>
public readonly record struct ClipKey(float Time, Vector4 Value, Curve Curve, string? Sprite = null);

/// <summary>One value of one node over a clip's time.</summary>
public sealed class Track(string node, TrackKind kind, params ClipKey[] keys) : IShared
{
    /// <summary>A name or Parent/Child below the player; empty for its own node.</summary>
    public string Node => node;
    public TrackKind Kind => kind;
    public ClipKey[] Keys => keys;

    /// <summary>0 or 1 for x or y alone.</summary>
    public int? Axis { get; init; }

    /// <summary>"Class.field" for fields; ".fill" on any component that has it.</summary>
    public string Field { get; init; } = "";
    internal Place Place { get; init; }

    public Vector4 At(float time)
    {
        var next = NextKey(time);
        if (next == 0)
            return keys[0].Value;
        if (next == keys.Length)
            return keys[^1].Value;
        ref readonly var from = ref keys[next - 1];
        ref readonly var to = ref keys[next];
        return from.Value + (to.Value - from.Value) * to.Curve.At((time - from.Time) / (to.Time - from.Time));
    }

    /// <summary>The picture that holds at a time.</summary>
    public string? SpriteAt(float time) => keys[Math.Max(0, NextKey(time) - 1)].Sprite;

    int NextKey(float time)
    {
        var next = 0;
        while (next < keys.Length && keys[next].Time <= time)
            next++;
        return next;
    }
}

/// <summary>Calls a method on the player's node when its time is passed.</summary>
public sealed record ClipEvent(float Time, string Method, string? Value = null)
{
    internal Place Place { get; init; }
}

/// <summary>A timeline: a function of its time, shared by all that play it.</summary>
public sealed class Clip(string name, params Track[] tracks) : IShared
{
    public string Name => name;
    public Track[] Tracks => tracks;
    public ClipEvent[] Events { get; init; } = [];
    public bool Loop { get; init; }
    internal Place Place { get; init; }

    public float Length
    {
        get => field > 0 ? field : Last;
        init;
    }

    float Last { get; } = tracks.SelectMany(static t => t.Keys).Select(static k => k.Time).DefaultIfEmpty().Max();
}

/// <summary>The clips of a player in their written order.</summary>
public sealed class ClipSet(IEnumerable<Clip> clips) : IShared
{
    public static readonly ClipSet Empty = new([]);

    public Clip[] All { get; } = [.. clips];

    public int IndexOf(string? name)
    {
        if (name == null)
            return All.Length > 0 ? 0 : -1;
        return Array.FindIndex(All, c => c.Name == name);
    }
}

/*
 * Binds one track of a clip or tween to the thing that it changes. Find picks the target by the
 * kind of track: the node itself, a component on it, a numeric member or the setter of a picture.
 * From then on Read and Write pass values as a Vector4, whose meaning depends on the kind, while
 * pictures go through Show by name. An exception in Write or Show is logged and marks the channel
 * as failed for good. Neither of them checks IsAlive, so that is up to the caller.
 */
namespace Engine;

using System.Collections.Concurrent;
using System.Numerics;

/// <summary>The end of a track: one value of one node, found once and then set each frame.</summary>
sealed class Channel
{
    readonly Node node;
    readonly TrackKind kind;
    readonly int axis;
    /// <summary>
    /// True if every key of a colour track has alpha 1. Such a track sets only the hue and leaves
    /// the alpha to others.
    /// </summary>
    readonly bool keepsAlpha;
    readonly Component? part;
    readonly NumberMember? number;
    readonly Action<Sprite?>? picture;
    /// <summary>
    /// Name of the picture set last, so that the same one is not looked up and set each frame.
    /// </summary>
    string? shown;
    bool failed;

    Channel(Node node, Track track, Component? part, NumberMember? number, Action<Sprite?>? picture)
    {
        this.node = node;
        kind = track.Kind;
        // -1 stands for both axes, 0 for x only and 1 for y only.
        axis = track.Axis ?? -1;
        this.part = part;
        this.number = number;
        this.picture = picture;
        keepsAlpha = kind == TrackKind.Color && Array.TrueForAll(track.Keys, static k => k.Value.W == 1);
    }

    /// <summary>
    /// A channel without a component depends on its node alone.
    /// </summary>
    public bool IsAlive => !failed && node.Exists() && (part == null || part.Exists());

    /// <summary>Finds what a track sets; null and one line if it is not there.</summary>
    public static Channel? Find(Node root, Track track)
    {
        // An empty path means the root itself.
        var node = track.Node.Length == 0 ? root : root.Find(track.Node);
        if (node == null)
            return Miss(root, track, $"no node {track.Node}");
        switch (track.Kind)
        {
            // A group on the node comes first, then the graphic of a node without children, else a
            // group is added. So this kind always finds a target, but finding it may change the
            // node.
            case TrackKind.Alpha:
                // Whoever fades a button means its label too.
                var fades = node.Get<Group>()
                    ?? (node.Children.Count == 0 ? node.Get<Graphic>() : null)
                    ?? (Component)node.Add<Group>();
                return new(node, track, fades, null, null);
            case TrackKind.Color:
                return node.Get<Graphic>() is { } graphic
                    ? new(node, track, graphic, null, null)
                    : Miss(root, track, $"nothing to colour on {node.Name}");
            // The first component with a writable property of this name and type is taken. The
            // setter becomes a delegate bound to it, so reflection is needed only here.
            case TrackKind.Sprite:
                foreach (var c in node.Components)
                    if (c.GetType().GetProperty("Sprite") is { CanWrite: true } p && p.PropertyType == typeof(Sprite))
                        return new(node, track, c, null, p.SetMethod!.CreateDelegate<Action<Sprite?>>(c));
                return Miss(root, track, $"no picture on {node.Name}");
            // The order of the components decides if several have such a member.
            case TrackKind.Field:
                foreach (var c in node.Components)
                    if (NumberMember.Named(c.GetType(), track.Field) is { } member)
                        return new(node, track, c, member, null);
                return Miss(root, track, $"no {track.Field} on {node.Name}");
            default:
                return new(node, track, null, null, null);
        }
    }

    /// <summary>
    /// One made-up track for each kind, shared by all tweens. Its empty path makes Find take the
    /// given node, and as its key's alpha is 0 and not 1, a colour tween writes alpha too.
    /// </summary>
    static readonly ConcurrentDictionary<TrackKind, Track> tracks = new();

    /// <summary>What a tween of a node sets; of fields only the volume.</summary>
    public static Channel? ForTween(Node node, TrackKind kind) =>
        Find(node, tracks.GetOrAdd(kind, static k => new("", k, new ClipKey(0, default, Curve.Linear)) { Field = ".volume" }));

    /// <summary>
    /// Returns null so that Find can report and give up in one expression.
    /// </summary>
    static Channel? Miss(Node root, Track track, string what)
    {
        Log.Once($"{(track.Place.File != null ? track.Place.ToString() : "clip")}: {root.Name} has {what}");
        return null;
    }

    public Vector4 Read()
    {
        switch (kind)
        {
            case TrackKind.Pos:
                return Pair(node.AnchoredPosition);
            case TrackKind.Shift:
                return Pair(node.Shift);
            case TrackKind.Size:
                return Pair(node.Size);
            case TrackKind.Scale:
                return Pair(node.Scale);
            case TrackKind.Turn:
                // Single numbers fill all four components; Set uses only X of them.
                return new(node.Rotation);
            case TrackKind.Alpha:
                return new(part is Group group ? group.Alpha : ((Graphic)part!).Alpha);
            case TrackKind.Color:
                var c = ((Graphic)part!).Color;
                return new(c.R, c.G, c.B, c.A);
            case TrackKind.Shown:
                return new(node.Active ? 1 : 0);
            case TrackKind.Sprite:
                // A picture has no number to start from.
                return default;
            default:
                return new(number!.Read(part!));
        }
    }

    static Vector4 Pair(Vector2 v) => new(v, 0, 0);

    public void Write(Vector4 value)
    {
        // Setters of components may run code that throws; this keeps it from reaching whoever
        // plays the clip.
        try
        {
            Set(value);
        }
        catch (Exception e)
        {
            Fail(e);
        }
    }

    void Set(Vector4 value)
    {
        switch (kind)
        {
            case TrackKind.Pos:
                // With both axes set the present value would be ignored, so it is not read.
                node.AnchoredPosition = Along(value, axis < 0 ? default : node.AnchoredPosition);
                break;
            case TrackKind.Shift:
                node.Shift = Along(value, node.Shift);
                break;
            case TrackKind.Size:
                node.Size = Along(value, axis < 0 ? default : node.Size);
                break;
            case TrackKind.Scale:
                node.Scale = Along(value, node.Scale);
                break;
            case TrackKind.Turn:
                node.Rotation = value.X;
                break;
            case TrackKind.Alpha when part is Group group:
                group.Alpha = value.X;
                break;
            // Held between 0 and 1 for a graphic, so 1.2 becomes 1; a group above gets the value
            // as it is.
            case TrackKind.Alpha:
                ((Graphic)part!).Alpha = Math.Clamp(value.X, 0, 1);
                break;
            case TrackKind.Color:
                var graphic = (Graphic)part!;
                // With keepsAlpha, a graphic faded to .4 stays at .4 while its colour changes.
                graphic.Color = new(value.X, value.Y, value.Z, keepsAlpha ? graphic.Alpha : value.W);
                break;
            case TrackKind.Shown:
                node.Active = value.X > .5f;
                // Exactly .5 still hides the node.
                break;
            case TrackKind.Sprite:
                break;
            default:
                number!.Write(part!, value.X);
                break;
        }
    }

    /// <summary>What a component does with a new value may fail; the clip then goes on without this track.</summary>
    void Fail(Exception e)
    {
        // Nothing resets this, so IsAlive stays false.
        failed = true;
        Log.Error((part ?? (object)node).ToString()!, e);
    }

    /// <summary>
    /// Replaces only the track's axis: with axis 0, a value of (30, 0) over (10, 20) gives (30,
    /// 20).
    /// </summary>
    Vector2 Along(Vector4 value, Vector2 now) =>
        axis switch
        {
            0 => new(value.X, now.Y),
            1 => new(now.X, value.Y),
            _ => new(value.X, value.Y),
        };

    /// <summary>Sets the picture when the track comes to another one.</summary>
    public void Show(string? sprite)
    {
        if (sprite == shown || picture == null)
            return;
        // Noted before the setter runs, so a picture that fails is not tried again at each call.
        shown = sprite;
        try
        {
            // A null or empty name takes the picture away.
            picture(string.IsNullOrEmpty(sprite) ? null : Assets.Sprite(sprite));
        }
        catch (Exception e)
        {
            Fail(e);
        }
    }

    /// <summary>
    /// Makes the next Show set its picture even if it is the one set last.
    /// </summary>
    public void Forget() => shown = null;
}

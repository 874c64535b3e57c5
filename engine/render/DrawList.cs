namespace Engine;

using System.Numerics;
using System.Runtime.CompilerServices;
using SkiaSharp;

/// <summary>One graphic of a frame with all that is needed to draw it again, even after its node has moved or gone.</summary>
struct DrawCommand
{
    public Graphic Graphic;

    /// <summary>From the rectangle's top left, y down, to the layout's.</summary>
    public Matrix3x2 Matrix;
    public Vector2 Size;
    public float Alpha;
    public int Clip,
        Look;

    /// <summary>The mask at whose edges it fades out, or -1.</summary>
    public int FadingClip;

    /// <summary>The group that fades as one picture with it, a place in <see cref="DrawOrder.Scopes"/>; or -1.</summary>
    public int FadingGroup;

    /// <summary>Tells the masks around it from all others.</summary>
    public long ClipStamp;

    /// <summary>For how many frames it has stood in this place, and for how many nothing about it has changed nor taken it out of a still picture.</summary>
    public int Rest,
        Still;

    /// <summary>What it may cover, in layout units.</summary>
    public SKRect Box;

    /// <summary>Other than anew, it is a part of that <see cref="StillPicture"/>.</summary>
    public DrawLayer Layer;

    /// <summary>It stands still enough for the picture that is being made or checked.</summary>
    public bool IsFound;
}

/// <summary>A mask's rectangle inside an outer one.</summary>
struct ClipCommand
{
    public int Outer;
    public Matrix3x2 Matrix;
    public Vector2 Size;
    public float Radius;
    public long Stamp;

    /// <summary>Its place in <see cref="DrawOrder.Scopes"/>.</summary>
    public int Scope;

    /// <summary>All of its rectangle, in layout units.</summary>
    public SKRect Box;
    public EdgeFades Fades;

    /// <summary>What it or a mask around it cuts may fade.</summary>
    public bool CanFade;

    /// <summary>The innermost mask around it, or itself, that has anything fade.</summary>
    public int FadingClip;

    /// <summary>Among what fades at its edges is something that no still picture can hold.</summary>
    public bool FadesAnew;
}

/// <summary>What one camera shows, or the part of it below a blur, and the effects on it and all below.</summary>
struct DrawPart
{
    public int Start,
        End;
    public EffectState Effects;

    /// <summary>Tells this picture, lower cameras included, from any other; 0 if something in it may change unseen.</summary>
    public long Stamp;

    /// <summary>Tells which graphics are shown, wherever they stand.</summary>
    public long Cast;
}

/// <summary>The commands of one frame: gathered from the scene, then drawn once or again.</summary>
sealed partial class DrawList
{
    DrawCommand[] commands = new DrawCommand[256],
        old = new DrawCommand[256];
    ClipCommand[] clips = new ClipCommand[16];
    DrawPart[] parts = new DrawPart[8];
    ScopeState[] scopes = new ScopeState[32];
    int count,
        oldCount,
        olderCount,
        clipCount,
        partCount,
        partStart,
        nextOld,
        search;

    public float Width { get; private set; }
    public float Height { get; private set; }
    public int Count => count;

    /// <summary>A group or mask as it stands in this frame.</summary>
    struct ScopeState
    {
        public float Alpha;
        public int Clip;

        /// <summary>The group that fades as one picture, or -1; all in it is drawn as if that were solid.</summary>
        public int FadingGroup;

        /// <summary>How solid that picture is, if this is its group.</summary>
        public float PictureAlpha;

        /// <summary>What the masks leave open, in layout units, y down.</summary>
        public SKRect Open;

        /// <summary>How far what this mask cuts should fade out.</summary>
        public EdgeFades Fades;
    }

    /// <summary>Gathers what is to be seen of the whole screen.</summary>
    public void Collect()
    {
        Width = Screen.Width;
        Height = Screen.Height;
        (commands, old) = (old, commands);
        olderCount = oldCount;
        oldCount = count;
        Restart();
        clipCount = 0;
        nextOld = 0;
        search = 50_000;
        var entries = DrawOrder.Entries;
        var cameras = DrawOrder.Cameras;
        MeasureScopes();
        var blur = BlurEffect.BelowCanvas();
        var at = 0;
        for (var i = 0; i <= cameras.Count; i++)
        {
            var camera = i < cameras.Count ? cameras[i] : null;
            var view = View(camera, camera?.HalfHeight ?? Height / 200);
            partStart = count;
            for (; at < entries.Length && entries[at].Camera == camera; at++)
            {
                if (blur?.EndsBefore(entries[at]) == true)
                {
                    Close(partStart, new() { Blur = blur.Size, BlurPicture = blur.Picture });
                    partStart = count;
                    blur = null;
                }
                TryAdd(entries[at], view);
            }
            Close(partStart, camera == null ? default : EffectState.Of(camera));
        }
        KeepFades();
        Forget();
    }

    /// <summary>Gathers what one camera sees, on or off, for a picture of its own size.</summary>
    public void Collect(Camera camera, float halfHeight, float width, float height)
    {
        Width = width;
        Height = height;
        olderCount = count;
        oldCount = 0;
        Restart();
        clipCount = 0;
        DrawOrder.BuildFor(camera);
        MeasureScopes();
        var view = View(camera, halfHeight);
        foreach (ref readonly var entry in DrawOrder.Built)
            TryAdd(entry, view);
        Close(0, default);
        KeepFades();
        DrawOrder.Forget();
        Forget();
    }

    /// <summary>From the world (y up) to the layout from its top left (y down).</summary>
    Matrix3x2 View(Camera? camera, float halfHeight)
    {
        var scale = Height / (2 * halfHeight);
        var centre = camera?.Node.Position ?? default;
        return new(scale, 0, 0, -scale, Width / 2 - centre.X * scale, Height / 2 + centre.Y * scale);
    }

    void MeasureScopes()
    {
        var all = DrawOrder.Scopes;
        if (scopes.Length < all.Length)
            Array.Resize(ref scopes, all.Length * 2);
        for (var i = 0; i < all.Length; i++)
        {
            ref readonly var scope = ref all[i];
            var state =
                scope.Outer < 0
                    ? new ScopeState
                    {
                        Alpha = 1,
                        Clip = -1,
                        FadingGroup = -1,
                        Open = new(-1e9f, -1e9f, 1e9f, 1e9f),
                    }
                    : scopes[scope.Outer];
            if (scope.Group is { IsOn: true } group)
            {
                state.Alpha *= group.Alpha;
                if (group.asOnePicture && state is { FadingGroup: < 0, Alpha: > 0 and < 1 })
                {
                    state.FadingGroup = i;
                    state.PictureAlpha = state.Alpha;
                    state.Alpha = 1;
                }
            }
            // Masks are placed with their first graphic: only there is the camera known.
            if (scope.Mask is { IsOn: true })
                state.Clip = -2 - i;
            scopes[i] = state;
        }
    }

    void TryAdd(in DrawEntry entry, in Matrix3x2 view)
    {
        try
        {
            Add(entry, view);
        }
        catch (Exception e)
        {
            Log.ErrorOnce($"{entry.Graphic} cannot be drawn", e);
        }
    }

    void Add(in DrawEntry entry, in Matrix3x2 view)
    {
        var graphic = entry.Graphic;
        if (!graphic.IsOn)
            return;
        float alpha = 1;
        int clip = -1,
            fadingClip = -1,
            fadingGroup = -1;
        var open = new SKRect(0, 0, Width, Height);
        if (entry.Scope >= 0)
        {
            alpha = scopes[entry.Scope].Alpha;
            if (alpha <= 0)
                return;
            fadingGroup = scopes[entry.Scope].FadingGroup;
            clip = PlaceMask(entry.Scope, view, ref open);
            if (open.IsEmpty)
                return;
        }
        if (graphic.Color.A <= 0)
            return;

        var node = graphic.Node;
        var world = node.LocalToWorld;
        var covered = open;
        if (graphic.DrawnArea is { } area)
        {
            if (area is { Width: 0, Height: 0 })
                return;
            var placed = world * view;
            var box = Box(area, placed);
            if (box.Left >= open.Right || box.Right <= open.Left || box.Top >= open.Bottom || box.Bottom <= open.Top)
                return;
            if (clip >= 0)
            {
                var whole = Box(node.Rect, placed);
                if (clips[clip].CanFade && !open.Contains(whole))
                    alpha *= AskForFades(clip, whole);
                fadingClip = clips[clip].FadingClip;
            }
            // What lies inside its mask anyway needs none.
            if (clip >= 0 && fadingClip < 0 && open.Contains(box))
                clip = -1;
            covered = SKRect.Intersect(box, open);
            var canHide = HidesMuch(covered) && alpha >= 1 && fadingClip < 0 && fadingGroup < 0 && placed is { M12: 0, M21: 0 };
            if (canHide && graphic.SolidArea is { } solid)
            {
                var cover = SKRect.Intersect(Box(solid, placed), open);
                if (IsWholeScreen(cover))
                    DropAllBelow();
                else if (clip < 0)
                    Cover(cover);
            }
        }
        if (count == commands.Length)
            Array.Resize(ref commands, count * 2);
        var rect = node.Rect;
        ref var command = ref commands[count];
        command.Graphic = graphic;
        command.Matrix = new Matrix3x2(1, 0, 0, -1, rect.X, rect.Top) * world * view;
        command.Size = rect.Size;
        command.Alpha = alpha;
        command.Clip = clip;
        command.FadingClip = fadingClip;
        command.FadingGroup = fadingGroup;
        command.Box = covered;
        // A fading picture is only right as a whole, so no part of it may be kept.
        command.Look = fadingGroup < 0 ? graphic.Look : 0;
        if (command.Look != 0 && graphic.Material is { } material)
            command.Look = HashCode.Combine(command.Look, material.Look) | 1;
        command.ClipStamp = clip < 0 ? 0 : clips[clip].Stamp;
        Age(ref command);
        count++;
    }

    bool IsWholeScreen(SKRect box) =>
        box.Left <= .01f && box.Top <= .01f && box.Right >= Width - .01f && box.Bottom >= Height - .01f;

    void DropAllBelow()
    {
        Array.Clear(commands, 0, count);
        Restart();
    }

    void Restart()
    {
        count = 0;
        partCount = 0;
        partStart = 0;
        coverAt = 0;
        cover = default;
    }

    void Age(ref DrawCommand command)
    {
        command.Rest = 0;
        command.Still = 0;
        command.Layer = DrawLayer.Anew;
        var at = Before(command.Graphic);
        if (at < 0)
            return;
        ref var before = ref old[at];
        if (before.Matrix == command.Matrix)
            command.Rest = before.Rest + 1;
        var isSame =
            command.Rest > 0
            && command.Look != 0
            && before.Look == command.Look
            && before.Alpha == command.Alpha
            && before.Size == command.Size
            && before.ClipStamp == command.ClipStamp;
        if (!isSame)
            return;
        command.Still = before.Still + 1;
        command.Layer = before.Layer;
    }

    /// <summary>Where a graphic stood in the frame before: mostly next in line, further on where others have gone.</summary>
    int Before(Graphic graphic)
    {
        for (var i = nextOld; i < oldCount; i++)
        {
            if (old[i].Graphic == graphic)
            {
                nextOld = i + 1;
                return i;
            }
            // A wholly new screen needs no comparing of each with all.
            if (--search < 0)
                break;
        }
        return -1;
    }

    /// <summary>Gives the mask around a scope, and narrows the open area to it.</summary>
    int PlaceMask(int scope, in Matrix3x2 view, ref SKRect open)
    {
        ref var state = ref scopes[scope];
        if (state.Clip <= -2)
        {
            var at = -2 - state.Clip;
            var entry = DrawOrder.Scopes[at];
            ref var own = ref scopes[at];
            if (own.Clip <= -2)
            {
                var outer = new SKRect(0, 0, Width, Height);
                var outerClip = entry.Outer < 0 ? -1 : PlaceMask(entry.Outer, view, ref outer);
                var node = entry.Mask!.Node;
                var rect = node.Rect;
                var world = node.LocalToWorld;
                if (clipCount == clips.Length)
                    Array.Resize(ref clips, clipCount * 2);
                var clip = new ClipCommand
                {
                    Outer = outerClip,
                    Matrix = new Matrix3x2(1, 0, 0, -1, rect.X, rect.Top) * world * view,
                    Size = rect.Size,
                    Radius = entry.Mask.radius,
                    Scope = at,
                    Box = Box(rect, world * view),
                    Fades = entry.Mask.Fades,
                    CanFade = entry.Mask.MostFades.Any || (outerClip >= 0 && clips[outerClip].CanFade),
                    FadingClip =
                        entry.Mask.Fades.Any ? clipCount
                        : outerClip < 0 ? -1
                        : clips[outerClip].FadingClip,
                };
                clip.Stamp = Mix(outerClip < 0 ? 17 : clips[outerClip].Stamp, clip.Matrix.GetHashCode(), clip.Size.GetHashCode());
                clip.Stamp = Mix(clip.Stamp, clip.Fades.GetHashCode(), 0);
                clips[clipCount] = clip;
                own.Clip = clipCount++;
                own.Open = SKRect.Intersect(clip.Box, outer);
            }
            state.Clip = own.Clip;
            state.Open = own.Open;
        }
        if (state.Clip >= 0)
            open = state.Open;
        return state.Clip;
    }

    void Close(int start, EffectState effects)
    {
        if (count == start && !effects.Any)
            return;
        if (partCount == parts.Length)
            Array.Resize(ref parts, partCount * 2);
        var known = !effects.Any || effects is { Noise: 0, Motion: 0 };
        long stamp = 17,
            cast = 17;
        if (partCount > 0)
        {
            ref var below = ref parts[partCount - 1];
            known = known && below.Stamp != 0;
            stamp = below.Stamp;
            cast = below.Cast;
        }
        for (var i = start; i < count; i++)
        {
            ref var c = ref commands[i];
            var id = RuntimeHelpers.GetHashCode(c.Graphic);
            cast = Mix(cast, id, 0);
            known &= c.Look != 0;
            if (!known)
                continue;
            stamp = Mix(stamp, id, c.Look);
            stamp = Mix(stamp, c.Matrix.M11.GetHashCode() ^ c.Matrix.M12.GetHashCode(), c.Matrix.M31.GetHashCode());
            stamp = Mix(stamp, c.Matrix.M32.GetHashCode(), c.Alpha.GetHashCode());
            stamp = Mix(stamp, c.Size.X.GetHashCode(), c.Size.Y.GetHashCode()) + c.ClipStamp;
        }
        stamp = known ? Mix(stamp, effects.Look, 1) | 1 : 0;
        parts[partCount++] = new()
        {
            Start = start,
            End = count,
            Effects = effects,
            Stamp = stamp,
            Cast = cast,
        };
    }

    static long Mix(long stamp, int a, int b) => (stamp ^ ((long)a << 32 | (uint)b)) * 0x5851F42D4C957F2D + (stamp >>> 29);

    /// <summary>Lets go of graphics that this array held two frames ago.</summary>
    void Forget()
    {
        if (olderCount > count)
            Array.Clear(commands, count, olderCount - count);
    }

    public void Clear()
    {
        Array.Clear(commands);
        Array.Clear(old);
        count = 0;
        oldCount = 0;
        olderCount = 0;
        clipCount = 0;
        partCount = 0;
    }

    static SKRect Box(Rect rect, in Matrix3x2 m)
    {
        var centre = Vector2.Transform(rect.Centre, m);
        var x = (MathF.Abs(m.M11) * rect.Width + MathF.Abs(m.M21) * rect.Height) / 2;
        var y = (MathF.Abs(m.M12) * rect.Width + MathF.Abs(m.M22) * rect.Height) / 2;
        return new(centre.X - x, centre.Y - y, centre.X + x, centre.Y + y);
    }
}

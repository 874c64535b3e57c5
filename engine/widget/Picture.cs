namespace Engine;

/// <summary>How a picture fills its rectangle; the last three show a part: from the left, upwards, or clockwise from the top.</summary>
public enum PictureDraw
{
    Plain,
    Slice,
    Tile,
    Left,
    Up,
    Round,
}

/// <summary>A sprite, or a plain area without one. Without a colour too it draws nothing but still takes touches.</summary>
public partial class Picture : Graphic
{
    // Looks white, and still does after a change of alpha alone.
    static readonly Color unset = Color.White with { R = 1.0000001f };

    [Field]
    internal Sprite? sprite;

    [Field]
    internal PictureDraw draw;

    [Field]
    internal float fill = 1,
        outlineWidth = 3;

    [Field]
    internal Color outline = Color.Clear;

    [Field]
    internal bool aspect;

    Sprite? face;

    public Picture()
    {
        touch = true;
        color = unset;
    }

    public virtual Sprite? Sprite
    {
        get => sprite;
        set => sprite = value;
    }
    public PictureDraw DrawMode
    {
        get => draw;
        set => draw = value;
    }

    /// <summary>The part that is shown, 0 to 1, where the way of drawing has parts.</summary>
    public float FillAmount
    {
        get => fill;
        set => fill = float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1);
    }

    /// <summary>Keeps the sprite's proportions and centres it.</summary>
    public bool KeepAspect
    {
        get => aspect;
        set => aspect = value;
    }

    /// <summary>A rim around what the sprite shows; clear for none.</summary>
    public Color OutlineColor
    {
        get => outline;
        set => outline = value;
    }
    public float OutlineWidth
    {
        get => outlineWidth;
        set => outlineWidth = value;
    }

    /// <summary>Another sprite for a control's state.</summary>
    internal Sprite? Face
    {
        get => face;
        set => face = value;
    }

    /// <summary>What stands there now: the sprite, or what a control shows for its state.</summary>
    public Sprite? Shown => face ?? sprite;
    bool IsEmpty => Shown == null && color.R == unset.R;

    /// <summary>The rectangle, and the light around it that belongs to the sprite.</summary>
    protected internal override Rect? DrawnArea
    {
        get
        {
            if (IsEmpty)
                return default(Rect);
            var r = Node.Rect;
            if (Shown is not { } s)
                return r;
            var x = draw == PictureDraw.Slice ? 1 : r.Width / s.Size.Width;
            var y = draw == PictureDraw.Slice ? 1 : r.Height / s.Size.Height;
            float left = Math.Max(0, -s.Box.Left * x),
                right = Math.Max(0, (s.Box.Right - s.Size.Width) * x);
            float top = Math.Max(0, -s.Box.Top * y),
                bottom = Math.Max(0, (s.Box.Bottom - s.Size.Height) * y);
            var rim = outline.A > 0 ? outlineWidth : 0;
            return new(r.X - left - rim, r.Y - bottom - rim, r.Width + left + right + 2 * rim, r.Height + top + bottom + 2 * rim);
        }
    }

    internal override Rect? SolidArea
    {
        get
        {
            if (IsEmpty || fill < 1 || outline.A > 0 || material != null || (color * Tint).A < 1)
                return null;
            var rect = Node.Rect;
            if (Shown is not { } shown)
                return rect;
            // A low one shrinks as a whole. One that was never drawn is not decoded for this.
            if (draw != PictureDraw.Slice || rect.Height < shown.Size.Height || !shown.Texture.IsLoaded || !shown.HasSolidMiddle)
                return null;
            var edges = shown.Slice;
            return new(
                rect.X + edges.Left,
                rect.Y + edges.Bottom,
                Math.Max(0, rect.Width - edges.Left - edges.Right),
                Math.Max(0, rect.Height - edges.Top - edges.Bottom)
            );
        }
    }

    internal override Texture? HeldTexture => Shown?.Texture;

    protected internal override int Look =>
        HashCode.Combine(
            Shown,
            color,
            Tint,
            draw,
            fill,
            aspect,
            outline,
            HashCode.Combine(outlineWidth, IsReady, Shown?.Texture.Copies)
        ) | 1;

    /// <summary>False while a worker decodes what is to be shown.</summary>
    bool IsReady => Shown?.Texture.IsReady() != false;
}

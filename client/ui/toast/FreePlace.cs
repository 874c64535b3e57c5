namespace KITRA.Common;

using System.Numerics;
using global::Common.Modal;
using KITRA.Common.Loading;
using VemraUtil.Scene;

/// <summary>
/// Where a bar covers no control, text or face of the present screen: its upper left corner, from that of the screen.
/// Whatever comes and goes by itself asks for its place here, and leaves it when something opens beneath.
/// </summary>
public readonly record struct FreePlace(Vector2 Corner, bool IsAtFoot)
{
    const float SideMargin = 48,
        EdgeMargin = 16,
        LeastMargin = 4,
        Gap = 2,
        Step = 2,
        PictureRim = 8,
        DialogRim = 16;

    /// <summary>So many frames pass between two looks at what lies beneath a bar.</summary>
    const int LookInterval = 5;

    /// <summary>The middle of what stands at the upper edge. A tall bar keeps it, or it would lie on the panel below.</summary>
    const float HeaderMiddle = 52;

    /// <summary>Between the edge's controls and the screen's middle.</summary>
    const float SecondRow = 104;

    /// <summary>How bad it is to cover something.</summary>
    enum Harm
    {
        /// <summary>A large picture without a face that is known.</summary>
        Picture = 0,
        Hair = 1,

        /// <summary>A dialog's ground, between its words. What is said in a large dialog finds no other place.</summary>
        Dialog = 2,

        /// <summary>It is gone for a moment, and no half of it looks out.</summary>
        WholeText = 3,
        PartOfText = 10,

        /// <summary>A picture or a person that remains easy to tap.</summary>
        LargeControl = 9,
        DialogEdge = 11,
        ControlOrFace = 100,
    }

    /// <summary>In heights of the face below it.</summary>
    const float HairHeight = .8f;

    /// <summary>From this on a control or a picture is large, in square units. A person's is, on a wide screen too.</summary>
    const float LargeArea = 120_000;

    /// <summary>A screen that has been shown for so long stays. What is opened where a dialog has just closed is there by then, too.</summary>
    public const float SettleSeconds = .7f;

    // A bar looks several times a second while it stands.
    static readonly List<DrawEntry> seen = [];
    static readonly List<(Rect Area, Harm Harm)> found = [];

    /// <summary>The bar with a narrow rim, in layout units from the screen's upper left corner.</summary>
    Rect Area { get; init; }

    float Height { get; init; }

    /// <summary>What was read or tapped beneath the bar from the start, where no place was quite free.</summary>
    int FirstHarm { get; init; }

    /// <summary>Even here the bar covers something that is read.</summary>
    public bool HidesWords { get; private init; }

    /// <summary>Even here the bar lies across a dialog's frame.</summary>
    public bool CrossesFrame { get; private init; }

    int DialogsBefore { get; init; }

    /// <summary>
    /// The corner of a bar that has changed its height since: it keeps its middle, but does not leave the screen; at the
    /// screen's foot it grows upwards.
    /// </summary>
    public Vector2 CornerAt(float height)
    {
        var growth = height - Height;
        var rise = IsAtFoot ? growth : Math.Min(growth / 2, -Corner.Y - LeastMargin);
        return Corner + new Vector2(0, rise);
    }

    /// <summary>
    /// Whether a dialog has opened, or a control, a text or a face has come beneath this bar. It looks for these every few
    /// frames only, so ask in each.
    /// </summary>
    public bool HasBeenTaken(Node bar) =>
        DialogsBefore != InFront.Openings
        || Clock.Frame % LookInterval == 0 && HarmOf(Area, Obstacles(bar), Harm.PartOfText) >= FirstHarm + (int)Harm.PartOfText;

    /// <summary>A dialog is open, or something else that wants the player's whole attention.</summary>
    public static bool IsBelowDialog => InFront.Top is not (null or BlurBelow) || SeriesVeil.IsShown || Hold.Has(Off.Notices);

    /// <summary>No loading hides what there is to leave free.</summary>
    public static bool IsScreenShown =>
        !SceneManager.IsLoading
        && !SceneManager.IsCovered()
        && !LoadingManager.IsViewSimple
        && !LoadingManager.IsSplash
        && !LoadingManager.IsScreenCapVisible;

    /// <summary>Whether a bar that stands already lies across a dialog's frame.</summary>
    internal static bool IsAcrossFrame(Node bar) => IsAcrossFrame(OnScreen(bar, bar.Rect), Obstacles(bar));

    static bool IsAcrossFrame(Rect bar, List<(Rect Area, Harm Harm)> obstacles) =>
        obstacles.Exists(other => Touch(bar, other.Area) && Done(bar, other.Area, other.Harm) == Harm.DialogEdge);

    /// <summary>
    /// The first of the rows at the upper and the lower edge in which the bar covers least, in the middle of its free space.
    /// Where each of them would cost a control, it rather stands at the foot of a large picture.
    /// </summary>
    /// <param name="isAbove">Only at the upper edge, for a bar that a lesson at the lower edge explains.</param>
    public static FreePlace For(Node bar, Vector2 size, bool isAbove = false)
    {
        // A story is about to write at the foot, and to bring faces close in the middle, even where that is empty now.
        var isStory = SceneManager.CurrentSceneId == SceneId.SceneAdv;
        isAbove |= isStory;
        var obstacles = Obstacles(bar);
        var foot = Screen.Height - size.Y;
        var best = (Harm: int.MaxValue, X: 0f, Row: 0f);
        void Try(float row, float left, float right)
        {
            var last = Math.Min(right, Screen.Width - SideMargin) - size.X;
            var (harm, from, to) = LeastIn(row, Math.Max(left, SideMargin), last, size, obstacles);
            if (harm < best.Harm)
                best = (harm, isStory ? from : (from + to) / 2, row);
        }

        var top = Math.Clamp(HeaderMiddle - size.Y / 2, LeastMargin, EdgeMargin);
        float[] rows = isAbove ? [top] : [top, foot - EdgeMargin, foot - SecondRow, SecondRow];
        foreach (var row in rows)
            Try(row, 0, Screen.Width);
        if (!isAbove && best.Harm >= (int)Harm.ControlOrFace)
            foreach (var (picture, _) in obstacles.Where(obstacle => obstacle.Harm == Harm.Picture))
                if (picture.Top <= Screen.Height)
                    Try(picture.Top - size.Y - PictureRim, picture.X + PictureRim, picture.Right - PictureRim);
        var area = AreaAt(best.X, best.Row, size);
        return new(new(best.X, -best.Row), best.Row > Screen.Height / 2)
        {
            Area = area,
            Height = size.Y,
            FirstHarm = HarmOf(area, obstacles, Harm.PartOfText),
            HidesWords = obstacles.Exists(obstacle => obstacle.Harm == Harm.PartOfText && Touch(area, obstacle.Area)),
            CrossesFrame = IsAcrossFrame(area, obstacles),
            DialogsBefore = InFront.Openings,
        };
    }

    static (int Harm, float From, float To) LeastIn(
        float row,
        float from,
        float to,
        Vector2 size,
        List<(Rect Area, Harm Harm)> obstacles
    )
    {
        var best = (Harm: int.MaxValue, From: 0f, To: 0f);
        for (var x = from; x <= to; x += Step)
        {
            var harm = HarmOf(AreaAt(x, row, size), obstacles);
            if (harm < best.Harm)
                best = (harm, x, x);
            else if (harm == best.Harm && x == best.To + Step)
                best.To = x;
        }
        return best;
    }

    static Rect AreaAt(float x, float row, Vector2 size) => Grown(new(x, row, size.X, size.Y), Gap);

    /// <param name="least">Lesser harm is not counted.</param>
    static int HarmOf(Rect bar, List<(Rect Area, Harm Harm)> obstacles, Harm least = Harm.Picture)
    {
        var sum = 0;
        foreach (var (area, harm) in obstacles)
            if (Touch(bar, area) && Done(bar, area, harm) is var done && done >= least)
                sum += (int)done;
        return sum;
    }

    /// <summary>The harm done to one thing: less if the bar hides it whole, or lies well within it.</summary>
    static Harm Done(Rect bar, Rect area, Harm harm) =>
        harm switch
        {
            Harm.PartOfText when Contains(bar, area) => Harm.WholeText,
            Harm.DialogEdge when Contains(area, Grown(bar, DialogRim)) => Harm.Dialog,
            _ => harm,
        };

    static Rect Grown(Rect area, float rim) => new(area.X - rim, area.Y - rim, area.Width + rim * 2, area.Height + rim * 2);

    static bool Touch(Rect bar, Rect area) => bar.X < area.Right && area.X < bar.Right && bar.Y < area.Top && area.Y < bar.Top;

    static bool Contains(Rect bar, Rect area) =>
        bar.X <= area.X && area.Right <= bar.Right && bar.Y <= area.Y && area.Top <= bar.Top;

    /// <summary>In layout units from the screen's upper left corner, until the next call.</summary>
    static List<(Rect Area, Harm Harm)> Obstacles(Node bar)
    {
        found.Clear();
        Surface.AddSeen(seen);
        foreach (var entry in seen)
        {
            var node = entry.Graphic.Node;
            if (node.IsWithin(bar))
                continue;
            void Add(Rect area, Harm harm)
            {
                if (Uncut(area, entry.Scope) is { Width: > 0, Height: > 0 } seen)
                    found.Add((seen, harm));
            }
            if (node.Get<PassingBar>() != null)
                Add(OnScreen(node, node.Rect), Harm.ControlOrFace);
            else if (entry.Graphic is Text { LineArea: { } lines })
                Add(OnScreen(node, lines), Harm.PartOfText);
            else if (entry.Graphic is LayeredCharacter { FaceArea: { } face })
            {
                var area = OnScreen(node, face);
                Add(area, Harm.ControlOrFace);
                Add(area with { Y = area.Y - area.Height * HairHeight, Height = area.Height * HairHeight }, Harm.Hair);
            }
            else if (entry.Graphic is Picture { Sprite.Name: "parts/dialog-frame-9" or "parts/crest" })
                Add(OnScreen(node, node.Rect), Harm.DialogEdge);
            else if (node.Get<PaintedWords>() != null)
                Add(OnScreen(node, node.Rect), Harm.PartOfText);
            else if (node.Get<PaintedFace>() is { } painted)
                Add(OnScreen(node, painted.Area), Harm.ControlOrFace);
            else if (InputSystem.TakesTouches(entry) && InputSystem.TakesClicks(node))
            {
                var area = OnScreen(node, node.Rect);
                Add(area, IsLarge(area) ? Harm.LargeControl : Harm.ControlOrFace);
            }
            else if (entry.Graphic is RawPicture && OnScreen(node, node.Rect) is var picture && IsLarge(picture))
                Add(picture, Harm.Picture);
        }
        seen.Clear();
        return found;
    }

    /// <summary>What the masks of a list leave of it.</summary>
    static Rect Uncut(Rect area, int scope)
    {
        for (; scope >= 0; scope = DrawOrder.Scopes[scope].Outer)
            if (DrawOrder.Scopes[scope].Mask is { IsActive: true } mask)
            {
                var window = OnScreen(mask.Node, mask.Node.Rect);
                float x = Math.Max(area.X, window.X),
                    y = Math.Max(area.Y, window.Y);
                area = new(x, y, Math.Min(area.Right, window.Right) - x, Math.Min(area.Top, window.Top) - y);
            }
        return area;
    }

    static bool IsLarge(Rect area) => area.Width * area.Height > LargeArea;

    static Rect OnScreen(Node node, Rect area)
    {
        var one = node.ToScreen(area.Corner);
        var other = node.ToScreen(area.Corner + area.Size);
        var low = Vector2.Min(one, other);
        var high = Vector2.Max(one, other);
        return new(low.X, Screen.Height - high.Y, high.X - low.X, high.Y - low.Y);
    }
}

/// <summary>This bar comes and goes by itself, and others of its kind stand beside it.</summary>
public sealed class PassingBar : Component;

/// <summary>This picture is read.</summary>
public sealed class PaintedWords : Component;

/// <summary>Somebody looks out of this picture.</summary>
public sealed class PaintedFace : Component
{
    public float width;

    /// <summary>Where the middle of the face is, as a share of the picture's width.</summary>
    public float middle = .5f;

    public Rect Area => Node.Rect with { X = Node.Rect.X + Node.Width * middle - width / 2, Width = width };
}

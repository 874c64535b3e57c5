namespace KITRA.Common;

using System.Numerics;

/// <summary>One piece of a reward on its way.</summary>
public sealed class FlyingReward : UIBase
{
    public const float FlightSeconds = JumpSeconds + .45f;
    const float JumpSeconds = .1f,
        JumpHeight = 18,
        ScaleAtEnd = .66f,
        RiseSeconds = 1.2f,
        ReadSeconds = .3f,
        RiseHeight = 40,
        FadeSeconds = .12f;

    public required Text countText;
    public required RawPicture loaded;
    public required Picture drawn;

    /// <summary>Where it rises from; nowhere for what flies to a counter.</summary>
    public Vector2 Start { get; private set; } = new(float.NegativeInfinity);

    public bool IsRising => float.IsFinite(Start.X);

    /// <summary>Shows the drawing, or what the tile shows, or the sign of experience.</summary>
    public void Show(Node tile, Sprite? drawing)
    {
        var picture = tile.GetAll<RawPicture>().Find(view => view.Texture != null && view.Node.ActiveInTree);
        var isLoaded = drawing == null && picture != null;
        Node.Active = true;
        loaded.Node.Active = isLoaded;
        drawn.Node.Active = !isLoaded;
        loaded.Texture = picture?.Texture;
        if (drawing != null)
            drawn.Sprite = drawing;
    }

    public void ShowItem(string path)
    {
        drawn.Node.Active = false;
        PictureRequest.LoadInPlace(path, loaded);
    }

    /// <summary>Jumps out of its tile and flies in an arc, shrinking on the way.</summary>
    public void Fly(Vector2 from, Vector2 to, float delay, Action? onHit)
    {
        var top = from + new Vector2(0, JumpHeight);
        var way = to - top;
        var bend = top + new Vector2(way.X * .2f - 50, way.Y * .8f);
        void Pose(float share)
        {
            var jump = Math.Min(1, share * FlightSeconds / JumpSeconds);
            var flight = Curve.InOut.At(Math.Max(0, (share * FlightSeconds - JumpSeconds) / (FlightSeconds - JumpSeconds)));
            var place = Vector2.Lerp(Vector2.Lerp(top, bend, flight), Vector2.Lerp(bend, to, flight), flight);
            Node.AnchoredPosition = place - new Vector2(0, (1 - jump) * JumpHeight);
            Node.Scale = new(float.Lerp(1, ScaleAtEnd, flight) * float.Lerp(.7f, 1, jump));
        }
        Node.Scale = default;
        Tween
            .Run(Node, Pose, FlightSeconds, delay: delay)
            .OnFinished(() =>
            {
                onHit?.Invoke();
                Node.Destroy();
            });
    }

    /// <summary>For what has no counter. When its tile leaves the list, it goes too: another row takes the place.</summary>
    /// <param name="before">How many rise already: they are read in turn, and go in turn.</param>
    public void Rise(Vector2 start, string count, Node tile, int before)
    {
        Start = start;
        var shown = 1f;
        countText.Node.Active = count != "";
        countText.Value = count;
        var group = Node.Need<Group>();
        void Pose(float share)
        {
            var risen = Curve.Names["out"].At(share);
            Node.AnchoredPosition = start with { Y = start.Y + RiseHeight * risen };
            Node.Scale = new(1 + .35f * risen);
            if (!tile.Exists())
                shown -= Clock.Delta / FadeSeconds;
            group.Alpha = Math.Max(0, Math.Min(shown, 4 * (1 - share)));
        }
        Pose(0);
        Tween.Run(Node, Pose, RiseSeconds + ReadSeconds * before).OnFinished(Node.Destroy);
    }
}

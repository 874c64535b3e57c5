namespace KITRA.SceneCardStory.Detail;

using System.Numerics;

/// <summary>The key that flies to a story and unlocks it. Its own node is hidden at first, so run its routines on another one.</summary>
public sealed class FlyingKey : UIBase
{
    const float FlightSeconds = .4f,
        ArcWidth = 90;

    public required ClipPlayer anim;

    public IEnumerator Fly(Node from, Node to)
    {
        Vector2 PlaceOf(Node node) => Node.Parent!.ToLocal(node.ToWorld(node.Rect.Centre));
        var start = PlaceOf(from);
        var end = PlaceOf(to);
        void Pose(float share) =>
            Node.AnchoredPosition = Vector2.Lerp(start, end, share) + new Vector2(ArcWidth * MathF.Sin(share * MathF.PI), 0);
        Pose(0);
        SetActive(this, true);
        anim.Play("Key_Fly");
        yield return Tween.Run(Node, Pose, FlightSeconds, Curve.InOut);
    }

    /// <summary>It turns in the lock and vanishes in sparks.</summary>
    public IEnumerator Turn()
    {
        SePlayer.PlaySE(SeId.DecideBig, false);
        anim.Stop();
        yield return anim.Play("Key_Turn");
        SetActive(this, false);
    }
}

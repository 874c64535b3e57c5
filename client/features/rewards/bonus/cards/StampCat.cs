namespace KITRA.LoginBonus.UI;

using System.Collections;
using System.Numerics;
using Engine;

/// <summary>The cat behind a card, who presses her paw on today's field.</summary>
public sealed class StampCat : Component
{
    const float RiseSeconds = .5f,
        ReachSeconds = .09f,
        PressSeconds = .16f,
        PawLength = 56;

    /// <summary>Where the stamp lies on a field, as a share of its size from the middle.</summary>
    static readonly Vector2 StampPlace = new(.27f, .3f);

    public ClipPlayer? clips;

    /// <summary>Her head is behind the card and her paws are before it.</summary>
    public Node behind = null!,
        before = null!,
        leg = null!,
        glow = null!;

    /// <summary>She comes up over the field; otherwise she stays where she is and stretches.</summary>
    public bool walks;

    /// <summary>Ends in the moment in which her paw lands.</summary>
    public IEnumerator Stamp(Node field)
    {
        GoTo(field);
        clips?.Play("Rise");
        yield return Wait.Seconds(RiseSeconds);

        var way = before.ToLocal(field.ToWorld(field.Size * StampPlace)) - leg.AnchoredPosition;
        var stretched = new Vector2(leg.Width, way.Length() + PawLength / 2);
        var resting = stretched with { Y = PawLength };
        leg.Rotation = float.RadiansToDegrees(MathF.Atan2(way.X, -way.Y));
        leg.Size = resting;
        leg.Active = true;
        yield return Tween.Size(leg, stretched, ReachSeconds);
        clips?.Play("Pleased");
        Tween.Size(leg, resting, PressSeconds, Curve.Names["fall"], PressSeconds).OnFinished(() => leg.Active = false);
    }

    /// <summary>Shows her as she is after the stamp.</summary>
    public void Finish(Node field)
    {
        GoTo(field);
        leg.Active = false;
        clips?.Play("Pleased");
    }

    void GoTo(Node field)
    {
        var place = Node.ToLocal(field.ToWorld(Vector2.Zero));
        glow.AnchoredPosition = place;
        if (!walks)
            return;
        behind.AnchoredPosition = behind.AnchoredPosition with
        {
            X = place.X - leg.AnchoredPosition.X + field.Width * StampPlace.X,
        };
        before.AnchoredPosition = behind.AnchoredPosition;
    }
}

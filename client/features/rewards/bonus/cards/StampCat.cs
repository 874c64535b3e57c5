namespace KITRA.LoginBonus.UI;

using System.Numerics;

/// <summary>The cat behind a card, who presses her paw on today's field.</summary>
public sealed class StampCat : Component
{
    const float RiseSeconds = .5f,
        ReachSeconds = .09f,
        PressSeconds = .16f,
        Folded = .3f;

    /// <summary>From the shoulder to the stamp in each drawing of her arm.</summary>
    static readonly float[] Reaches = [94, 170, 300, 570];

    /// <summary>Where the stamp lies on a field, as a share of its size from the middle.</summary>
    static readonly Vector2 StampPlace = new(.27f, .3f);

    public required ClipPlayer clips;

    /// <summary>Her head is behind the card and her paws are before it.</summary>
    public required Node behind,
        before,
        leg,
        glow;

    /// <summary>Her arm, from short to long.</summary>
    public required Node[] arms;

    /// <summary>She comes up over the field; otherwise she stays where she is and stretches.</summary>
    public bool walks;

    /// <summary>Ends in the moment in which her paw lands.</summary>
    public IEnumerator Stamp(Node field)
    {
        GoTo(field);
        clips.Play("Rise");
        yield return Wait.Seconds(RiseSeconds);

        var way = before.ToLocal(field.ToWorld(field.Size * StampPlace)) - leg.AnchoredPosition;
        var reach = way.Length();
        var arm =
            reach < 125 ? 0
            : reach < 225 ? 1
            : reach < 420 ? 2
            : 3;
        for (var i = 0; i < arms.Length; i++)
            arms[i].Active = i == arm;
        var stretched = new Vector2(MathF.Max(.8f, reach / Reaches[arm]));
        leg.Rotation = float.RadiansToDegrees(MathF.Atan2(way.X, -way.Y));
        leg.Scale = stretched * Folded;
        leg.Active = true;
        yield return Tween.Scale(leg, stretched, ReachSeconds);
        clips.Play("Pleased");
        Tween
            .Scale(leg, stretched * Folded, PressSeconds, Curve.Names["fall"], PressSeconds)
            .OnFinished(() => leg.Active = false);
    }

    /// <summary>Shows her as she is after the stamp.</summary>
    public void Finish(Node field)
    {
        GoTo(field);
        leg.Active = false;
        clips.Play("Pleased");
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

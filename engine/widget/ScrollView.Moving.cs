namespace Engine;

using System.Numerics;

public partial class ScrollView
{
    const float WheelPace = 16,
        Rubber = .55f,
        Slowest = 1,
        EdgeFade = 40;

    // macOS tells of a notch for every ten points that two fingers go. The content goes further than they, as no glide follows.
    static readonly float wheelStep = OperatingSystem.IsMacOS() ? 30 : 90;

    Vector2 grip,
        start,
        wheel,
        lastPlace;
    Rect lastView,
        lastAll;
    int finger;

    public virtual void OnPotentialDrag(PointerEvent e) => StopMovement();

    public virtual void OnBeginDrag(PointerEvent e)
    {
        // A second finger must not tear the content away from the first.
        if (!content.Exists() || IsDragging && e.Id != finger)
            return;
        finger = e.Id;
        grip = Viewport.FromScreen(e.Position);
        start = content.AnchoredPosition;
        lastPlace = start;
        IsDragging = true;
    }

    public virtual void OnDrag(PointerEvent e)
    {
        if (!IsDragging || e.Id != finger || !Measure(out var view, out var all))
            return;
        var place = start + Axes(Viewport.FromScreen(e.Position) - grip);
        var move = place - content!.AnchoredPosition;
        var beyond = Beyond(view, all, move);
        if (movement == ScrollMovement.Clamped)
            move += beyond;
        else if (movement == ScrollMovement.Elastic)
            for (var axis = 0; axis < 2; axis++)
                if (beyond[axis] != 0)
                    move[axis] += beyond[axis] - Stretch(beyond[axis], view.Size[axis]);
        Shift(move);
    }

    public virtual void OnEndDrag(PointerEvent e)
    {
        if (e.Id == finger)
            IsDragging = false;
    }

    public virtual void OnWheel(PointerEvent e)
    {
        if (!Measure(out var view, out var all))
            return;
        // What turns up and down moves a list that only goes sideways too. Two fingers on a touchpad never go quite straight.
        var turn = horizontal && !vertical && Math.Abs(e.Wheel.Y) > Math.Abs(e.Wheel.X) ? new(e.Wheel.Y, 0) : -e.Wheel;
        var step = Axes(turn) * wheelStep;
        if (movement != ScrollMovement.Free)
            step += Beyond(view, all, wheel + step);
        // At its end, what lies around it may scroll.
        if (step.Length() < .5f)
            e.PassOn(Node.Parent);
        else
            wheel += step;
    }

    /// <summary>It stands still while a shade lights something in it, which it could take out of reach.</summary>
    protected bool IsHeld => content.Exists() && HoleShade.LightsWithin(content);

    Vector2 Axes(Vector2 way) => IsHeld ? default : new(horizontal ? way.X : 0, vertical ? way.Y : 0);

    /// <summary>How the further a finger pulls, the less the content follows.</summary>
    static float Stretch(float beyond, float length) =>
        length <= 0 ? 0 : (1 - 1 / (MathF.Abs(beyond) * Rubber / length + 1)) * length * MathF.Sign(beyond);

    /// <summary>What is missing for the moved content to fill the view, or to stand at its upper left if it is smaller.</summary>
    Vector2 Beyond(Rect view, Rect all, Vector2 move)
    {
        var back = default(Vector2);
        var low = all.Corner + move;
        var high = all.Corner + all.Size + move;
        if (horizontal)
        {
            if (low.X > view.X || all.Width <= view.Width)
                back.X = view.X - low.X;
            else if (high.X < view.Right)
                back.X = view.Right - high.X;
        }
        if (vertical)
        {
            if (high.Y < view.Top || all.Height <= view.Height)
                back.Y = view.Top - high.Y;
            else if (low.Y > view.Y)
                back.Y = view.Y - low.Y;
        }
        return back;
    }

    protected internal override void OnLateFrame()
    {
        if (!Measure(out var view, out var all))
            return;
        var time = Clock.UnscaledDelta;
        if (IsDragging)
            Velocity =
                inertia && time > 0
                    ? Vector2.Lerp(Velocity, (content!.AnchoredPosition - lastPlace) / time, Math.Min(1, time * 10))
                    : default;
        else if (time > 0)
            Glide(view, all, time);
        Tell();
    }

    void Glide(Rect view, Rect all, float time)
    {
        var beyond = movement == ScrollMovement.Free ? default : Beyond(view, all, default);
        if (Velocity == default && wheel == default && beyond == default)
            return;
        var speed = Velocity;
        var move = default(Vector2);
        for (var axis = 0; axis < 2; axis++)
        {
            if (movement == ScrollMovement.Elastic && MathF.Abs(beyond[axis]) > .01f)
                move[axis] = Ease(beyond[axis], ref speed, axis, time);
            else
            {
                speed[axis] = inertia ? speed[axis] * MathF.Pow(deceleration, time) : 0;
                if (MathF.Abs(speed[axis]) < Slowest)
                    speed[axis] = 0;
                move[axis] = speed[axis] * time;
            }
            var roll = MathF.Abs(wheel[axis]) < .5f ? wheel[axis] : wheel[axis] * (1 - MathF.Exp(-time * WheelPace));
            wheel[axis] -= roll;
            move[axis] += roll;
        }
        if (movement == ScrollMovement.Clamped)
        {
            var back = Beyond(view, all, move);
            if (back.X != 0)
                speed.X = 0;
            if (back.Y != 0)
                speed.Y = 0;
            move += back;
        }
        Velocity = speed;
        Shift(move);
    }

    /// <summary>A spring without overshoot takes the content back to its end.</summary>
    float Ease(float way, ref Vector2 speed, int axis, float time)
    {
        var omega = 2 / Math.Max(.001f, elasticity);
        var x = omega * time;
        var decay = 1 / (1 + x + .48f * x * x + .235f * x * x * x);
        // Measured from the end: the content stands at -way and goes to 0.
        var push = (speed[axis] - omega * way) * time;
        var left = (push - way) * decay;
        speed[axis] = (speed[axis] - omega * push) * decay;
        if (MathF.Abs(left) < .1f && MathF.Abs(speed[axis]) < Slowest)
        {
            left = 0;
            speed[axis] = 0;
        }
        return left + way;
    }

    /// <summary>A new place is told at once, so that lists fill before they are drawn; what layout changed, in the next frame.</summary>
    void Tell()
    {
        Measure(out var view, out var all);
        var place = content!.AnchoredPosition;
        var moved = place != lastPlace;
        if (!moved && view == lastView && all == lastAll)
            return;
        lastPlace = place;
        lastView = view;
        lastAll = all;
        if (movement != ScrollMovement.Clamped && Viewport.Get<ClipMask>() is { } mask)
            mask.MostFades = FadesFor(view, all);
        VerticalBar?.Show();
        HorizontalBar?.Show();
        if (moved)
            Changed.Invoke(NormalizedPosition);
        else
            LateEvents.Add(this);
    }

    /// <summary>Rows fade out at an edge beyond which there is more. What stops at its ends is a scenery and fills its frame.</summary>
    EdgeFades FadesFor(Rect view, Rect all)
    {
        var fades = default(EdgeFades);
        // A list that is held still is as long as before.
        if (vertical || !horizontal)
            fades = new(FadeFor(all.Top - view.Top), FadeFor(view.Y - all.Y), 0, 0);
        if (horizontal || !vertical)
            fades = fades with { Left = FadeFor(view.X - all.X), Right = FadeFor(all.Right - view.Right) };
        return fades;
    }

    /// <summary>What has no ends goes on at both sides, whatever its content measures.</summary>
    float FadeFor(float hidden) => movement == ScrollMovement.Free ? EdgeFade : Math.Clamp(hidden, 0, EdgeFade);

    void ILateEvent.Raise() => Changed.Invoke(NormalizedPosition);
}

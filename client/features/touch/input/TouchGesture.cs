namespace KITRA.SceneTouch;

using System.Numerics;

/// <summary>
/// Follows one touch on the character, and tells a tap from a stroke. A stroke goes there and back: the finger has moved much
/// further than straight to where it is.
/// </summary>
/// <param name="hitTest">The hit area at a point of the screen, if there is one.</param>
public sealed class TouchGesture(Func<Vector2, Node?> hitTest)
{
    const float longPressCheckTime = .5f,
        longPressDistance = 15,
        tapDistance = 90,
        strokeDetour = 85;

    /// <summary>A hand that rests moves less, which would add up to a stroke within seconds.</summary>
    const float trembling = 6;

    Node? startingTouchCollideObj;
    Vector2 startingTouchPos,
        oldTouchPos,
        strokedTo;
    float touchTimer,
        touchMovedDistance,
        strokedDistance;
    bool isTouchStart,
        isOutTouchCollideParts;

    /// <summary>Null until the touch has lasted long enough to tell.</summary>
    bool? isLongPress;

    /// <summary>The part at which the gesture began.</summary>
    public CharaPartType Part => PartOf(startingTouchCollideObj);

    /// <summary>The finger is moving over the character.</summary>
    public bool IsStroking => isTouchStart && Part > CharaPartType.HIGHTOUCH && touchMovedDistance > longPressDistance;

    public static CharaPartType PartOf(Node? area) =>
        area?.Tag switch
        {
            VemraUtil.Tag.Top => CharaPartType.HEAD,
            VemraUtil.Tag.Face => CharaPartType.FACE,
            VemraUtil.Tag.Body => CharaPartType.BODY,
            VemraUtil.Tag.RightArm or VemraUtil.Tag.LeftArm => CharaPartType.ARM,
            VemraUtil.Tag.RightHighTouch or VemraUtil.Tag.LeftHighTouch => CharaPartType.HIGHTOUCH,
            _ => CharaPartType.NONE,
        };

    public void Begin(Vector2 at)
    {
        Reset();
        isTouchStart = true;
        startingTouchPos = at;
        oldTouchPos = at;
        strokedTo = at;
        startingTouchCollideObj = hitTest(at);
    }

    /// <summary>Follows the finger for one frame; gives the part that it has just stroked, or NONE.</summary>
    public CharaPartType Move(Vector2 at, float seconds, bool takesSwipes)
    {
        if (!isTouchStart)
            return CharaPartType.NONE;
        touchMovedDistance += Vector2.Distance(oldTouchPos, at);
        oldTouchPos = at;
        if (Vector2.Distance(strokedTo, at) is >= trembling and var step)
        {
            strokedDistance += step;
            strokedTo = at;
        }
        touchTimer += seconds;
        if (touchTimer > longPressCheckTime)
            isLongPress ??= touchMovedDistance < longPressDistance;

        var hit = hitTest(at);
        if (startingTouchCollideObj != null && PartOf(hit) != Part)
            isOutTouchCollideParts = true;
        if (Part == CharaPartType.NONE || !takesSwipes)
        {
            // A stroke that begins beside the character is measured from where it first reaches a part.
            if (hit != null)
            {
                startingTouchCollideObj = hit;
                startingTouchPos = at;
                strokedTo = at;
                strokedDistance = 0;
            }
            return CharaPartType.NONE;
        }

        if (strokedDistance - Vector2.Distance(startingTouchPos, at) < strokeDetour)
            return CharaPartType.NONE;
        var stroked = Part;
        Reset();
        return stroked == CharaPartType.HIGHTOUCH ? CharaPartType.NONE : stroked;
    }

    /// <summary>The finger is lifted; gives the part that it has tapped, or NONE.</summary>
    public CharaPartType End(Vector2 at)
    {
        var isTap =
            isTouchStart
            && touchMovedDistance < tapDistance
            && !isOutTouchCollideParts
            && isLongPress != true
            && hitTest(at) == startingTouchCollideObj;
        var tapped = isTap ? Part : CharaPartType.NONE;
        Reset();
        return tapped;
    }

    public void Reset()
    {
        startingTouchCollideObj = null;
        isTouchStart = false;
        isOutTouchCollideParts = false;
        touchTimer = 0;
        touchMovedDistance = 0;
        strokedDistance = 0;
        isLongPress = null;
    }
}

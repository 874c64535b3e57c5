namespace KITRA.SceneTouch;

using System.Numerics;

/// <summary>Follows one touch on the character, and tells a tap from a stroke, which goes away and comes back.</summary>
/// <param name="hitTest">The hit area at a point of the screen, if there is one.</param>
public sealed class TouchGesture(Func<Vector2, Node?> hitTest)
{
    const float longPressCheckTime = .5f,
        longPressDistance = 15,
        awaySwipedRange = 90,
        swipeBackRatio = .65f,
        swipeBackEnableRange = awaySwipedRange * swipeBackRatio;

    Node? startingTouchCollideObj;
    Vector2 startingTouchPos,
        farthestTouchPos,
        oldTouchPos;
    float touchTimer,
        touchMovedDistance;
    bool isTouchStart,
        isAwayedSwipeChecked,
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
        farthestTouchPos = at;
        oldTouchPos = at;
        startingTouchCollideObj = hitTest(at);
    }

    /// <summary>Follows the finger for one frame; gives the part that it has just stroked, or NONE.</summary>
    public CharaPartType Move(Vector2 at, float seconds, bool takesSwipes)
    {
        if (!isTouchStart)
            return CharaPartType.NONE;
        touchMovedDistance += Vector2.Distance(oldTouchPos, at);
        oldTouchPos = at;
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
                farthestTouchPos = at;
            }
            return CharaPartType.NONE;
        }

        // Who begins in the middle rubs to both sides: the swing then counts from where it has turned.
        if (!isAwayedSwipeChecked && Vector2.Distance(farthestTouchPos, at) > awaySwipedRange)
            startingTouchPos = farthestTouchPos;
        var distance = Vector2.Distance(startingTouchPos, at);
        if (distance > Vector2.Distance(startingTouchPos, farthestTouchPos))
            farthestTouchPos = at;
        isAwayedSwipeChecked |= distance > awaySwipedRange;
        if (!isAwayedSwipeChecked || distance >= swipeBackEnableRange)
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
            && touchMovedDistance < awaySwipedRange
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
        isAwayedSwipeChecked = false;
        isOutTouchCollideParts = false;
        touchTimer = 0;
        touchMovedDistance = 0;
        isLongPress = null;
    }
}

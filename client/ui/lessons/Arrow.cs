namespace KITRA.Tutorial;

using System.Numerics;

/// <summary>Where an arrow points.</summary>
public enum ArrowDir
{
    BottomRight,
    BottomLeft,
    TopRight,
    TopLeft,
    Top,
}

/// <summary>What an arrow asks the player to do.</summary>
public enum ArrowAnimationKey
{
    Tap,
    LongTap,
    Swipe,
}

/// <summary>Points at a control, and shows whether to tap, hold or swipe it.</summary>
public sealed class Arrow : UIBase
{
    const float FadeSeconds = .15f;

    public required ClipPlayer anim;

    /// <summary>How long the player still has to hold. It lies on what the arrow points at.</summary>
    public required Slider slider;
    ArrowDir dir;
    Node? target;
    float offsetX,
        offsetY;

    static readonly Dictionary<ArrowAnimationKey, string> AnimationNames = new()
    {
        [ArrowAnimationKey.Tap] = "Tutorial_Arrow_Tap",
        [ArrowAnimationKey.LongTap] = "Tutorial_Arrow_LongTap",
        [ArrowAnimationKey.Swipe] = "Tutorial_Arrow_Swipe",
    };

    /// <summary>Its turn, and the corner it stands at, as shares of the target's size.</summary>
    static readonly (float Turn, Vector2 Corner)[] places =
    [
        (-45, new(0, 1)),
        (225, new(1, 1)),
        (45, new(0, 0)),
        (135, new(1, 0)),
        (90, new(.5f, .5f)),
    ];

    protected override void OnCreate() => SetDir(ArrowDir.BottomRight);

    public ArrowDir Dir
    {
        get => dir;
        set => SetDir(value);
    }

    public void SetDir(ArrowDir value)
    {
        dir = value;
        if (Enum.IsDefined(value))
            Node.Rotation = places[(int)value].Turn;
        if (slider.Exists())
            slider.Node.Rotation = -Node.Rotation;
        SetTarget(target, offsetX, offsetY);
    }

    /// <summary>Puts it at the corner that fits its direction, some units of the target further on.</summary>
    public void SetTarget(Node? trans, float x, float y)
    {
        target = trans;
        offsetX = x;
        offsetY = y;
        if (!trans.Exists())
            Node.LocalPosition = new(x, y, Node.LocalPosition.Z);
        else if (!Enum.IsDefined(dir))
            SetPos(trans, x, y);
        else
        {
            var rect = trans.Rect;
            var corner = rect.Corner + rect.Size * places[(int)dir].Corner;
            SetPos(trans, corner.X + x, corner.Y + y);
        }
    }

    /// <summary>Puts it at a point of the target itself.</summary>
    public void SetPos(Node? trans, float x, float y)
    {
        if (!trans.Exists())
            return;
        var place = trans.ToWorld(new(x, y));
        if (Node.Parent is { } parent)
            place = parent.ToLocal(place);
        Node.LocalPosition = new(place, Node.LocalPosition.Z);
    }

    public void SetAnimation(ArrowAnimationKey key)
    {
        if (anim.Exists() && AnimationNames.TryGetValue(key, out var clip))
            anim.Play(clip);
    }

    /// <summary>Fades out and goes.</summary>
    public void Leave() => Tween.Fade(Node, 0, FadeSeconds).OnFinished(Node.Destroy);

    /// <summary>The gauge is seen only while the player holds.</summary>
    public void SetSliderValue(float delta)
    {
        SetActive(slider, delta > 0);
        SetSliderValue(slider, delta);
    }
}

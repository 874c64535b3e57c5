namespace KITRA.LoginBonus.UI;

using System.Numerics;
using KITRA.Common.Item;
using VemraUtil.Animation;

/// <summary>The field of one day on a stamp card.</summary>
public sealed class LoginBonusIcon : UIBase
{
    const float PopSeconds = .3f,
        PopDelay = .2f,
        PopStep = .04f;

    public required AnimationBase anim;

    /// <summary>All that is drawn, at the size of the artwork.</summary>
    public required Node body;
    public required RawPicture imageBg,
        imageIconItem;
    public required Text textNo,
        textNum;
    public required Node imageIconItemDefaultObj,
        cardSTrans,
        imageBgBlack,
        noNumberMark,
        stamps;
    public required ItemSUI collectionIcon;

    Vector2 fullScale = Vector2.One;
    Action<AnimationBase?>? showPastStamp;

    public void Resize(float size)
    {
        Node.Size = new(size);
        fullScale = new(size / body.Width);
        body.Scale = fullScale;
    }

    /// <summary>Pops up after the fields before it.</summary>
    public void PopIn(int index)
    {
        body.Scale = Vector2.Zero;
        Tween.Scale(body, fullScale, PopSeconds, Curve.Names["spring"], PopDelay + index * PopStep);
    }

    public void EndPop() => Tween.Scale(body, fullScale, 0);

    /// <summary>Stamped, and paler than today.</summary>
    public void ShowAsPast(Action<AnimationBase?> showStamp)
    {
        imageBgBlack.Active = true;
        showPastStamp = showStamp;
    }

    // A card is filled while it is hidden, and then no clip can be shown yet.
    protected override void OnEnable() => showPastStamp?.Invoke(anim);

    /// <summary>A text that is no colour leaves the label as it is.</summary>
    public static void SetTextColor(Text? text, string htmlString)
    {
        if (Color.TryParse(htmlString, out var color))
            SetColor(text, color);
    }

    public static void SetOutlineColor(Text? text, string htmlString)
    {
        if (Color.TryParse(htmlString, out var color))
            text?.OutlineColor = color;
    }
}

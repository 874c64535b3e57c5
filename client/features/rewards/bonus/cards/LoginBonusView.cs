namespace KITRA.LoginBonus.UI;

using KITRA.SceneTouch.UI;
using VemraUtil.Animation;

/// <summary>What every stamp card has. A kind without a speaker has no message box.</summary>
public abstract class LoginBonusView : UIBase
{
    public required AnimationInOut animInOut;
    public required Canvas canvasBG,
        canvas2D;
    public required RawPicture imageBg,
        imageCMSPattern,
        imageTitle;
    public required Node touchScreenObj,
        transParentEffect;
    public required Button buttonTouch;
    public required Text textTouch;
    public TouchMessageBoxUI? messageBox;
    public required StampCat cat;

    public void ShowCanvases(bool isShown)
    {
        canvasBG.Node.Active = isShown;
        canvas2D.Node.Active = isShown;
    }
}

/// <summary>The card of every week: one row of days.</summary>
public sealed class LoginBonusNormalView : LoginBonusView
{
    public required Node parentTrans;
    public required Button buttonSkip;
}

/// <summary>The members' card, behind a curtain.</summary>
public sealed class LoginBonusVipView : LoginBonusView
{
    public required Node parentTrans,
        lightObj;
    public required VipCurtain vipCurtain;
}

/// <summary>A card that runs for some days, with someone who presents it.</summary>
public sealed class LoginBonusPeriodSpecialView : LoginBonusView
{
    public required Text textPeriod;

    /// <summary>By the number of rewards.</summary>
    public LoginBonusItemSet?[] itemSets = [];
}

/// <summary>A card whose rewards all come on one day.</summary>
public sealed class LoginBonusDaySpecialView : LoginBonusView
{
    public required LoginBonusItemSet item01Set,
        item03Set,
        item05Set,
        item07Set;
}

/// <summary>The places of a card's icons, in the order of the rewards.</summary>
public sealed class LoginBonusItemSet : UIBase
{
    public Node[] itemTransforms = [];
}

/// <summary>The curtain that parts before the members' card.</summary>
public sealed class VipCurtain : UIBase
{
    public required AnimationInOut animInOut;

    public IEnumerator Play()
    {
        Node.Active = true;
        yield return animInOut.In();
    }
}

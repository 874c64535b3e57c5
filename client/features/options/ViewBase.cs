using System.Collections;
using Engine;
using KITRA.Common.Loading;
using VemraUtil.Animation;

namespace KITRA.Option;

public enum ViewKind
{
    Top,
    Notification,
    System,
    UserProfile,
    UserIcon,
    Download,
    Inherit,
}

/// <summary>One page of the options app.</summary>
public abstract class ViewBase : UIBase
{
    public AnimationInOut? anmInOut;
    public CatPose catPose;

    public Action? OnReturn { get; set; }
    public abstract string ViewTitleLocalizeLabel { get; }

    public virtual void Init(OptionRoot optionRoot) { }

    public virtual IEnumerator In(bool bImmediate)
    {
        Node.Active = true;
        if (anmInOut.Exists())
            yield return anmInOut.In(bImmediate: bImmediate);
        // A page that is still loading keeps its overlay.
        if (!bImmediate && !LoadingManager.IsViewSimpleLoading)
            LoadingManager.SetTouchBlock(false);
    }

    public virtual IEnumerator Out()
    {
        if (!LoadingManager.IsViewSimple)
            LoadingManager.SetTouchBlock(true);
        if (anmInOut.Exists())
            yield return anmInOut.Out();
        Node.Active = false;
    }
}

namespace KITRA.Option;

using global::System.Collections;
using KITRA.Common;
using VemraUtil.Animation;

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
    public required AnimationInOut anmInOut;
    public CatPose catPose;

    public Action? OnReturn { get; set; }
    public abstract string ViewTitleLocalizeLabel { get; }

    /// <summary>Something differs from what is saved. Whoever leaves the page so is told that it was dropped.</summary>
    protected virtual bool IsChanged => false;

    public virtual void Init(OptionRoot optionRoot) { }

    public virtual IEnumerator In(bool bImmediate)
    {
        Node.Active = true;
        using var hold = bImmediate ? null : new Hold(Off.Input);
        if (anmInOut.Exists())
            yield return anmInOut.In(bImmediate: bImmediate);
    }

    public virtual IEnumerator Out()
    {
        if (IsChanged)
            ToastCommonManager.SetToastCommon(LocalizeManager.Get("OPTION_NOT_SAVED"));
        using (new Hold(Off.Input))
            if (anmInOut.Exists())
                yield return anmInOut.Out();
        Node.Active = false;
    }
}

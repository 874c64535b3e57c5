namespace KITRA.Option;

using global::System.Collections;
using KITRA.Common;
using KITRA.SceneHome.App;
using VemraUtil.Animation;
using VemraUtil.Scene;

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

    /// <summary>Something differs from what is saved. Whoever leaves the page so, by whatever way, is told that it was dropped.</summary>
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
        using (new Hold(Off.Input))
            if (anmInOut.Exists())
                yield return anmInOut.Out();
        Node.Active = false;
    }

    protected override void OnDisable()
    {
        if (IsChanged)
            SceneManager.StartCoroutineByInstance(TellUnsaved());
    }

    /// <summary>A message goes with the screen in which it is said, so it waits for the one that comes next.</summary>
    static IEnumerator TellUnsaved()
    {
        yield return Wait.While(() => AppSceneManager.IsCovered);
        ToastCommonManager.SetToastCommon(LocalizeManager.Get("OPTION_NOT_SAVED"));
    }
}

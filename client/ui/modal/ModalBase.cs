namespace KITRA.Modal;

using global::Common.Modal;
using VemraUtil.Animation;

/// <summary>Base of custom dialogs: comes and goes with its clips while touches are blocked. It destroys itself.</summary>
public abstract class ModalBase : UIBase
{
    public required Canvas canvas;
    public required ModalBlur blur;
    public Button? buttonBg;
    public required AnimationInOut anmInOut;

    protected override void OnCreate() => canvas.SetCanvasCamera();

    public virtual IEnumerator Open()
    {
        using (new Hold(Off.Input))
            yield return anmInOut.In();
    }

    public virtual IEnumerator Close()
    {
        if (blur.Exists())
            blur.Close();
        using (new Hold(Off.Input))
            yield return anmInOut.Out();
    }
}

/// <summary>"Don't show this again" in popups.</summary>
public sealed class HideFilter : UIBase
{
    public required Text textHideFilter;
    public required Toggle toggleHideFilter;

    public bool IsOn => toggleHideFilter.Exists() && toggleHideFilter.Value;

    protected override void OnCreate() => textHideFilter.Value = LocalizeManager.Get("POPUP_DONT_SHOW");
}

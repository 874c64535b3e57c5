namespace KITRA.Common;

/// <summary>A code that a click copies, for whoever wants to send it to somebody.</summary>
public sealed class CopyButton : UIBase
{
    public required Button button;
    public required Text label;

    protected override void OnCreate() => SetButtonListener(button, Copy);

    void Copy()
    {
        Device.Clipboard = label.Value;
        ToastCommonManager.SetToastCommon(LocalizeManager.Get("OPTION_COPY_TOAST"));
    }
}

namespace KITRA.Option.Inherit;

using KITRA.Common;
using DialogButton = KITRA.Modal.Button;

/// <summary>The account's transfer code, with a button that copies it.</summary>
public sealed class InheritCode : UIBase
{
    public required Text textId;
    public required DialogButton buttonCopy;

    public static string Code => ResponseCache.UserLogin?.takeover.GetCodeByType(TakeoverType.TakeoverCode) ?? "";

    public void Init()
    {
        textId.Value = Code;
        buttonCopy.SetButtonListener(OnCopy, false);
    }

    static void OnCopy()
    {
        Device.Clipboard = Code;
        ToastCommonManager.SetToastCommon(LocalizeManager.Get("OPTION_COPY_TOAST"));
    }
}

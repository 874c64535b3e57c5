namespace KITRA.Shop;

using KITRA.SceneHome.UI;
using KITRA.SceneHome.UI.NoticeWid;

/// <summary>Keeps notice toasts off during a purchase. However often it is held, it restores the state it found first.</summary>
public sealed class NoticeToastHold
{
    bool? cachedEnableNoticeToast;

    public bool IsHeld => cachedEnableNoticeToast != null;

    public void Hold()
    {
        cachedEnableNoticeToast ??= NoticeWidManager.EnableNoticeToast;
        NoticeWidManager.SetEnableNoticeToastImmediate(false, false);
    }

    public void Release(bool isEventTop = false)
    {
        if (cachedEnableNoticeToast is { } wasEnabled)
            NoticeWidManager.SetEnableNoticeToastImmediate(wasEnabled, isEventTop);
        cachedEnableNoticeToast = null;
    }
}

/// <summary>Draws the phone's frame with the screen, below dialogs, until it is released.</summary>
public sealed class PhoneFrameHold
{
    PhoneUIManager.RenderType? prevPhoneRenderType;

    public void Hold()
    {
        if (PhoneUIManager.Instance is not { } phone)
            return;
        prevPhoneRenderType ??= phone.CurrentRenderType;
        phone.CurrentRenderType = PhoneUIManager.RenderType.TypeUI;
    }

    public void Release()
    {
        if (prevPhoneRenderType is { } previous && PhoneUIManager.Instance is { } phone)
            phone.CurrentRenderType = previous;
        prevPhoneRenderType = null;
    }
}

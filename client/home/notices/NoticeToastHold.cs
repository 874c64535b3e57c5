namespace KITRA.SceneHome.UI.NoticeWid;

/// <summary>Keeps notices from sliding in until it is released. However often it is held, it restores the state it found first.</summary>
public sealed class NoticeToastHold
{
    bool? cachedEnableNoticeToast;
    bool hadShade;

    public bool IsHeld => cachedEnableNoticeToast != null;

    public void Hold()
    {
        if (!IsHeld)
        {
            cachedEnableNoticeToast = NoticeWidManager.EnableNoticeToast;
            hadShade = NoticeWidManager.Enable;
        }
        NoticeWidManager.SetEnableNoticeToastImmediate(false, false);
    }

    public void Release(bool isEventTop = false)
    {
        if (cachedEnableNoticeToast is not { } wasEnabled)
            return;
        cachedEnableNoticeToast = null;
        NoticeWidManager.SetEnableNoticeToastImmediate(wasEnabled, isEventTop);
        // At home the call above also switches the shade's button, which may have been on without the toasts.
        if (hadShade && HomeSystem.IsInHome)
            NoticeWidManager.Enable = true;
    }
}

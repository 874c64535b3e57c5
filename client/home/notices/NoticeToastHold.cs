namespace KITRA.SceneHome.UI.NoticeWid;

/// <summary>Keeps notices from sliding in until it is released. However often it is held, it restores the state it found first.</summary>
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

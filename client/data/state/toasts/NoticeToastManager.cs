namespace KITRA.Data;

using KITRA.Network.Api;
using KITRA.Notice;

/// <summary>Raises the notices that any answer may ask for.</summary>
public static class NoticeToastManager
{
    public static void ReceiveData(ApiResponseBase.NoticeToast? notices)
    {
        foreach (var type in (notices?.list ?? []).Select(x => x.type).Distinct())
            Notices.Raise((ToastType)type);
    }
}

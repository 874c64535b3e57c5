namespace KITRA.Chat.Room.History;

using KITRA.Common;
using VemraUtil.Scene;

/// <summary>One past chat: it is replayed, or says why it cannot be.</summary>
public sealed class HistoryListItem : UIBase
{
    public required Button button;
    public required Node goUnlock,
        goLock,
        goMovieMark,
        goPhotoMark,
        goUnread;
    public required Text textTitle;

    public Action<int>? OnClick { get; set; }

    public void Init(int collectionId, bool bGet, bool bClear, bool bLock, bool isUnread, Node? parent)
    {
        goUnread.Active = isUnread;
        var master = ResponseCache.MetaGetData?.GetChat(collectionId);
        SetText(textTitle, master?.title);
        textTitle.Alpha = bClear ? 1 : .6f;
        goMovieMark.Active = master is { is_movie: not 0 };
        goPhotoMark.Active = master is { is_photo: not 0 };
        goUnlock.Active = bClear;
        goLock.Active = !bClear;
        SetButtonListener(button, () =>
        {
            SePlayer.PlaySE(SeId.Select, false);
            if (bClear)
                OnClick?.Invoke(collectionId);
            else if (bGet || bLock)
                ToastCommonManager.SetToastCommon(
                    LocalizeManager.Get(
                        !bGet ? "CHAT_HISTORY_LOCK"
                        : IsUnderWay(collectionId) ? "CHAT_HISTORY_UNDER_WAY"
                        : "CHAT_HISTORY_GET_UNCLEAR_TOAST"
                    )
                );
            else
                SceneManager.StartCoroutineByInstance(Phone.Collections.OpenHowToGetReward(collectionId, SceneType.Chat, parent));
        });
    }

    static bool IsUnderWay(int collectionId) =>
        ChatDataManager.Chat?.timeline_list?.Any(room => room.GetCurrent()?.id == collectionId) == true;
}

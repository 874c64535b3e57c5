namespace KITRA.Friend.Modal;

/// <summary>Asks whether a friend is to be removed.</summary>
public sealed class ModalFriendDelete : KITRA.Modal.ClosableModal
{
    public required KITRA.Modal.Button buttonOkClose;
    public required RawPicture imageIconUser;
    public required Node iconUserDefaultObj;
    public required Text textPlayerLv,
        textPlayerName;

    public void Init(int friendId, Action onDeleted)
    {
        SePlayer.PlaySE(SeId.ShowPopup, false);
        buttonOkClose.SetButtonListener(() => OnClick_OkClose(onDeleted));
        if (ResponseCache.UserGetFriendList?.GetFriend(friendId) is not { } friend)
            return;
        Utility.LoadUserIconSmallTexture(friend.set_icon_collection_id, imageIconUser, iconUserDefaultObj);
        textPlayerLv.Value = LocalizeManager.Format("FRIEND_MODAL_DELETE_LEVEL", friend.level);
        Utility.ShowUserText(textPlayerName, LocalizeManager.Format("FRIEND_MODAL_DELETE_NAME", friend.name));
    }

    protected override IEnumerator? BeforeLeaving()
    {
        SePlayer.PlaySE(SeId.ShowPopup, false);
        return null;
    }

    void OnClick_OkClose(Action onDeleted)
    {
        if (Finish())
            onDeleted();
    }
}

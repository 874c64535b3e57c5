namespace KITRA.Modal;

using KITRA.Network.Api;

/// <summary>Base of the server's popups over home: tells the server on closing if the player wants to see it no more.</summary>
public abstract class PopupModal : ClosableModal
{
    public required HideFilter hideFilter;

    Action? onMoveScene;
    int popupId;

    protected void InitPopup(int id, Action? onMoveScene, bool bViewHideBar)
    {
        popupId = id;
        this.onMoveScene = onMoveScene;
        hideFilter.Node.Active = bViewHideBar;
    }

    /// <summary>Closes the popup and leads to another screen, once.</summary>
    protected void MoveScene(Action move)
    {
        if (!Finish())
            return;
        // The app that opens hides this dialog, perhaps for good.
        SendClosePopup();
        move();
        onMoveScene?.Invoke();
    }

    protected override IEnumerator? BeforeLeaving()
    {
        SendClosePopup();
        return null;
    }

    void SendClosePopup()
    {
        if (popupId == 0 || hideFilter is not { Node.Active: true, IsOn: true })
            return;
        new InfoClosePopup { post_data = { popup_id = popupId } }.Send(false);
        popupId = 0;
    }
}

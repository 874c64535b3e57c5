namespace KITRA.Option.User;

using global::System.Collections;
using KITRA.Common.Tab;
using DialogButton = KITRA.Modal.Button;

/// <summary>The page on which icon and frame are chosen. The choice is kept only by the "Set" button.</summary>
public sealed class UserIconChangeViewController : ViewBase
{
    const int IconTab = 0,
        FrameTab = 1;

    public required UserIconChangeList widUserIcon;
    public required UserFrameChangeList widFrame;
    public required FramedIcon preview;
    public required TabViewController tabVC;
    public required DialogButton buttonSet,
        buttonAllIcons;

    /// <summary>Perhaps not kept yet.</summary>
    public int ChosenIcon => widUserIcon.CurrentCollectionId;

    public override string ViewTitleLocalizeLabel => "OPTION_ICON_CHANGE_TITLE";

    public override void Init(OptionRoot optionRoot)
    {
        if (UserManager.GetCurrentUser() is { } user)
        {
            SetIcon(user.set_icon_collection_id);
            SetFrame(user.set_frame_collection_id);
        }
        widUserIcon.OnChange = SetIcon;
        widUserIcon.Init();
        widFrame.OnChange = SetFrame;
        var tab = KITRA.SceneOption.SceneOption.IsFrameChange ? FrameTab : IconTab;
        tabVC.OnSelect = ShowList;
        tabVC.SetSelect(tab, true);
        ShowList(tab);
        buttonSet.SetButtonListener(() => StartRoutine(OnSet()), false);
        buttonAllIcons.SetButtonListener(() => optionRoot.OpenIconChange(ShowSavedIcon, false), false);
    }

    /// <summary>Follows the icon dialog, which has saved this icon.</summary>
    public void ShowSavedIcon(int collectionId)
    {
        SetIcon(collectionId);
        RefreshIcons();
    }

    public void RefreshIcons()
    {
        if (widUserIcon.Node.ActiveInTree)
            widUserIcon.AddItems();
    }

    void ShowList(int tab)
    {
        widUserIcon.Node.Active = tab == IconTab;
        widFrame.Node.Active = tab == FrameTab;
        buttonAllIcons.Node.Active = tab == IconTab && UserIconChangeList.Missing().Any();
    }

    void SetIcon(int collectionId)
    {
        widUserIcon.CurrentCollectionId = collectionId;
        preview.SetIcon(collectionId);
    }

    void SetFrame(int collectionId)
    {
        widFrame.CurrentCollectionId = collectionId;
        preview.SetFrame(collectionId);
    }

    IEnumerator OnSet()
    {
        var icon = widUserIcon.CurrentCollectionId;
        var frame = widFrame.CurrentCollectionId;
        if (!IconApi.IsSet(icon, frame))
            yield return IconApi.Save(icon, frame);
        // After a refusal the page stays, so that the player can try again.
        if (!IconApi.IsSet(icon, frame))
            yield break;
        SePlayer.PlaySE(SeId.FramePinned, false);
        OnReturn?.Invoke();
    }
}

namespace KITRA.Phone;

using KITRA.Adv;

/// <summary>The phone's header.</summary>
public sealed class HeaderViewController : AppHeader
{
    public required Node goFriend,
        advMenuTemplate,
        transAdvMenuRoot;
    public required Text textFriendNum;

    public void SetTop() => ShowAppTop("HOME_APP_PHONE", SceneId.ScenePhone);

    public void SetCallList(string charaName, int unlockNum, int numMax, Action onBack)
    {
        title.SetTitle(charaName);
        ShowInnerScreen("HOME_APP_PHONE", onBack);
        ShowUnlocked(unlockNum, numMax);
    }

    public void SetFriendList(int friendNum, int numMax) => textFriendNum.Value = $"{friendNum:#,0}/{numMax:#,0}";

    public void ShowFriendCount(bool isShown) => goFriend.Active = isShown;

    /// <summary>A hidden story menu for one call; the caller destroys it.</summary>
    public MenuManager? MakeAdvMenu()
    {
        var menu = Instantiate(advMenuTemplate, transAdvMenuRoot);
        menu?.SetLayerOfTree(transAdvMenuRoot.Layer);
        SetActive(menu, false);
        return menu?.Get<MenuManager>();
    }
}

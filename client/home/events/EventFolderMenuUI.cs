namespace KITRA.SceneHome.UI.MenuIcon;

using KITRA.SceneHome.UI.EventList;

/// <summary>A folder of event icons; its press opens the event list.</summary>
public sealed class EventFolderMenuUI : MenuIconBase
{
    const int IconMaxNum = 4;

    List<EventIconManager.EventIconData> icons = [];
    HomeIcon baseAppType;

    public EventFolderMenuUI()
    {
        RegistPressAction(() => EventListUI.Open(icons, AppName()), true, false, false);
        IsPlayLoadScene = false;
        IsActiveUninstallProc = false;
        isPlaySoundOnPress = false;
        isAutoUpdatePlayableInfo = true;
    }

    public override HomeIcon AppType => HomeIcon.Eventlist;

    public void CreateInFolderIcon(List<EventIconManager.EventIconData> eventDatas, HomeIcon baseIcon)
    {
        icons = eventDatas;
        baseAppType = baseIcon;
        foreach (var icon in icons.Take(IconMaxNum))
            AppIconCreator.CreateEventFolderInIcon(Parts.folderGrid, icon.EventID);
        SetAppNameText();
    }

    protected override string AppName() => baseAppType == HomeIcon.Revazizivaz ? LocalizeManager.Get("HOME_APP_RZLIST") : "";

    protected override void _UpdatePlayableInfo() => BadgeCount = icons.Sum(icon => EventMenuUI.GetBadgeCount(icon.EventID));
}

namespace KITRA.Launcher;

using KITRA.Network.Api;
using KITRA.SceneBattle;
using KITRA.SceneHome.UI;
using KITRA.SceneHome.UI.MenuIcon;
using KITRA.Tutorial;
using VemraUtil.Scene;

public sealed partial class Launcher
{
    static readonly HomeIcon[] fixedApps = [HomeIcon.Quest, HomeIcon.Gacha, HomeIcon.Card, HomeIcon.Todo];

    public List<Node> iconRoots = [],
        iconActiveMarks = [];
    public Text? textEventIconNone;

    /// <summary>Icon n stands in slot n.</summary>
    readonly List<MenuIconBase> icons = [];

    /// <summary>Makes the four fixed icons once, and the event's icon anew.</summary>
    public static IEnumerator Initialize()
    {
        Live?._Initialize();
        yield break;
    }

    void _Initialize()
    {
        if (icons.Count == 0)
            foreach (var app in fixedApps)
                CreateMenuIcon(app, 0);
        if (icons is [.., EventMenuUI old])
        {
            icons.Remove(old);
            SetActive(iconActiveMarks[icons.Count], false);
            old.Node.Destroy();
        }
        var isUnlocked = AppMenuManager.IsFinishedCompulsoryTutorial() && TutorialManager.IsQuestFinished;
        var featured = isUnlocked ? GetEventIcons(true, false, true).FirstOrDefault() : null;
        if (featured != null)
            CreateMenuIcon(HomeIcon.Event, featured.EventID);
        if (textEventIconNone is not { } none)
            return;
        none.Value = LocalizeManager.Get(isUnlocked ? "LAUNCHER_NO_EVENT" : "LAUNCHER_EVENTS_LATER");
        none.Node.Active = featured == null;
    }

    void CreateMenuIcon(HomeIcon app_type, int eventId)
    {
        var slot = icons.Count;
        var picture = AppIconCreator.HomeIconToTexType(app_type);
        if (
            AppIconCreator.CreateAppIcon(
                iconRoots.ElementAtOrDefault(slot),
                AppIconCreator.IconType.ICON_SIZE_S,
                app_type,
                picture,
                eventId,
                false
            )
            is not { } icon
        )
            return;
        icons.Add(icon);
        icon.EnableLongPress = false;
        icon.EnableNameText = false;
        icon.IsLauncher = true;
        icon.IsRemoveAppLoad = true;
        icon.RegistPressAction(() => StartRoutine(CloseProc(true)), false, false, false);
        icon.RegistPressAction(() => SceneBattle.Option.isBackBtnQuest = false, false, false, true);
        SetActive(iconActiveMarks[slot], true);
    }

    /// <summary>Missions may have been completed since home counted them. Their own app keeps its list itself.</summary>
    IEnumerator CountMissions()
    {
        if (SceneManager.CurrentSceneId == SceneId.SceneMission)
            yield break;
        // Nobody asked for it, so nobody is told if it fails.
        yield return new InfoGetMissionList { IsDisplayModalIfFailed = false }.Send(QueueType.LessOnlyAsync);
        icons.Find(icon => icon.AppType == HomeIcon.Todo)?.UpdatePlayableInfo();
    }

    public static void RegistOnPressIconEvent(Action action, bool isPlayOneShot, bool sceneLoadedOnly) =>
        Live?.icons.ForEach(icon => icon.RegistPressAction(action, false, isPlayOneShot, sceneLoadedOnly));

    public static void UnRegistOnPressIconEvent(Action action) => Live?.icons.ForEach(icon => icon.SubPressAction(action));

    /// <summary>The running events that the launcher or the quest map offers.</summary>
    public static List<EventIconManager.EventIconData> GetEventIcons(bool bIncludeRevivalGacha, bool bQuestMap, bool bLauncher) =>
        AppMenuManager
            .GetActiveEventIcons(true)
            .FindAll(icon =>
            {
                if (icon.EventID == EventIconManager.RivivalGachaEventId)
                    return bIncludeRevivalGacha;
                if (icon.MasterEvent is not { } master || bLauncher && icon.Data!.launcher_valid == 0)
                    return false;
                var isEventTop = icon.IconType == (int)EventIconType.EventTop;
                if (bQuestMap)
                    return isEventTop;
                return master.is_launcher != 0 && !(isEventTop && EventDataManager.GetByEventID(icon.EventID) == null);
            });
}

namespace KITRA.SceneQuest.UI;

using KITRA.Common.Header;
using KITRA.Common.Loading;
using KITRA.SceneHome.App;
using KITRA.SceneHome.UI;
using VemraUtil;
using static KITRA.SceneQuest.SceneQuest;
using Home = KITRA.SceneHome.SceneHome;

/// <summary>Top of the quest screen: the ways out, the chapter's title, the player's level and the counters.</summary>
public sealed class HeaderUI : UIBase
{
    public required Node back_App;
    public required Node back_Screen;
    public required Button backAppButton;
    public required Text backAppName;
    public required Button backButton;
    public required Button homeButton;
    public required Text chapterNumber;
    public required Text chapterTitle;
    public Node? canvas_Phone;
    public required PlayerLevelUI playerLevelUI;
    public required HeaderCommon headerCommon;

    /// <summary>How each open dialog is closed by the back arrow, the newest last.</summary>
    readonly OrderedDictionary<int, Action> onBackButtonEvents = [];

    public HeaderCommon? HeaderCommon => headerCommon;

    public void Initialize()
    {
        SetButtonListener(backButton, OnBackButton);
        SetButtonListener(homeButton, OnHomeButton);
        if (headerCommon.Exists())
        {
            headerCommon.SetCurrencyVisible(CurrencyType.Billing, true);
            headerCommon.SetCurrencyVisible(CurrencyType.Virtual, true);
            headerCommon.SetCurrencyVisible(CurrencyType.AP, true);
            headerCommon.OnVirtualSupplyFinished = BattlePrepareModalSetting.UpdateDropItemHaveNum;
            headerCommon.OnApSupplyFinished = () => QuestUI.Instance?.SetActiveAllAdModalButtonUI(true);
        }
        SetButtonListener(backAppButton, GoBack);
        if (!Option.fromEventTopInfo.isFromEventTop)
        {
            backAppName.Value = AppSceneManager.PrevSceneNameToLocalized(SceneId.SceneQuest);
            return;
        }
        backAppName.Value = LocalizeManager.Get("HOME_APP_EVENT");
        Option.fromEventTopInfo.isInitialize = false;
    }

    /// <summary>To the event page that led to this map, else to the app below.</summary>
    public void GoBack()
    {
        var from = Option.fromEventTopInfo;
        if (from is { isFromEventTop: true, sceneID: SceneId.SceneQuest })
            StartRoutine(LoadSceneQuest_OpenEventTop());
        else if (from is { isFromEventTop: true, sceneID: SceneId.SceneHome })
            StartRoutine(LoadHomeScene_OpenEventTop());
        else
        {
            QuestSoundSystem.PlaySE(SeId.Cancel);
            Option.isBackPrevScene = true;
        }
    }

    public void SetChapterTitle(string title, string overline)
    {
        chapterTitle.Value = title;
        chapterNumber.Value = overline;
    }

    public void UpdateBackAppName()
    {
        if (!Option.fromEventTopInfo.isFromEventTop)
            backAppName.Value = AppSceneManager.PrevSceneNameToLocalized(SceneId.SceneQuest);
    }

    /// <summary>A second action under the same id is ignored.</summary>
    public void SetOnBackButton(int id, Action onBackButtonEvent) => onBackButtonEvents.TryAdd(id, onBackButtonEvent);

    public void RemoveOnBackButton(int id) => onBackButtonEvents.Remove(id);

    public void PlayerLevelUpdateView() => playerLevelUI.UpdateView();

    public void UpdateAPInfoByLevelUp() => headerCommon.ap.Refresh();

    void OnBackButton()
    {
        QuestSoundSystem.PlaySE(SeId.Cancel);
        if (onBackButtonEvents.Count == 0)
            return;
        // Taken off first: the action may change the list itself.
        var (id, close) = onBackButtonEvents.GetAt(onBackButtonEvents.Count - 1);
        onBackButtonEvents.Remove(id);
        close();
    }

    static void OnHomeButton()
    {
        QuestSoundSystem.PlaySE(SeId.Select);
        Option.isBackHome = true;
    }

    static IEnumerator LoadSceneQuest_OpenEventTop()
    {
        EventSystemInstance.Enabled = false;
        var from = Option.fromEventTopInfo;
        Option.RequestEventTop(from.eventID);
        if (AppSceneManager.PrevSceneID(SceneId.SceneQuest) != SceneId.SceneRevaziZivaz)
            Option.eventTopModalBootInfo.isFromHowToGetCard = true;
        Option.SetBootInfo(from.questCode, from.chapterNo, from.mode_type, NoPart, isInitialize: true);
        yield return SceneOption.ReloadScene();
    }

    static IEnumerator LoadHomeScene_OpenEventTop()
    {
        EventSystemInstance.Enabled = false;
        yield return LoadingManager.SetScreenCaptureLoading(false);
        Home.PlayHomeScene(false, false, false, Option.fromEventTopInfo.eventID);
    }
}

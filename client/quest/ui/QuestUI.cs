namespace KITRA.SceneQuest.UI;

using KITRA.SceneQuest.Coma;
using KITRA.SceneQuest.SupportItemInfo;
using KITRA.SceneQuest.UI.Event;
using VemraUtil.Scene;
using Launcher = KITRA.Launcher.Launcher;

/// <summary>Holds the widgets of the quest screen and passes calls on to those that it has.</summary>
public sealed partial class QuestUI : UIBase
{
    public required MapChangeButtonUI mapChangeButtonUI;
    public required ChapterChangeUI chapterChangeUI;
    public required ChapterSelectButtonUI chapterSelectButtonUI;
    public required MapInfoUI mapInfoUI;
    public required HantPointInfoUI hantPointInfoUI;
    public required EventButtonControlUI eventButton;
    public required SaleControlUI saleControlUI;
    public required CampaignControl campaignControl;
    public required AdModalButtonControlUI adModalButtonControlUI;
    public required QuestMapControlUI questMapControlUI;
    public required HeaderUI headerUI;

    /// <summary>All widgets that belong to the map rather than to the header.</summary>
    public required Group mapWidgets;

    /// <summary>Null outside the quest scene.</summary>
    public static QuestUI? Instance { get; private set; }

    protected override void OnCreate() => Instance = this;

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (Instance == this)
            Instance = null;
    }

    public void Initialize()
    {
        mapChangeButtonUI.Initialize();
        chapterSelectButtonUI.Initialize();
        headerUI.Initialize();
        PlayerLevelUpdateView();
        eventButton.Initialize();
        questMapControlUI.Initialize();
        adModalButtonControlUI.Initialize(AdModalButtonControlUI.AdRequireType.AP, null, null, -1, -1, null, true, false);
    }

    /// <summary>Which of the two is shown: the way out of the app, or of a dialog that fills the screen.</summary>
    public void SetBackButtons(bool app, bool screen)
    {
        SetActive(headerUI.back_App, app);
        SetActive(headerUI.back_Screen, screen);
    }

    /// <summary>For dialogs that fill the screen below the header: the map goes hazy and its widgets step back.</summary>
    public void SetMapCovered(bool covered)
    {
        questMapControlUI.SetHaze(covered);
        if (!mapWidgets.Exists())
            return;
        mapWidgets.BlocksTouches = !covered;
        Tween.Fade(mapWidgets.Node, covered ? 0 : 1, QuestMapControlUI.HazeSeconds);
    }

    public void SetActiveCanvasPhone() => SetActive(headerUI.canvas_Phone, !SceneManager.IsLoaded(SceneId.SceneHome));

    /// <summary>Secret maps belong to the main story, and open with the end of its first chapter.</summary>
    public void SetActiveMapChangeButton() => SetActiveMapChangeButton(ComaDataManager.Map.IsMain && MapId.First.IsCleared);

    public void ShowWhereStoryGoesOn() => chapterSelectButtonUI.SetMap(ComaDataManager.Map);

    public void SetActiveMapChangeButton(bool active) => SetActive(mapChangeButtonUI, active);

    public void SetMapChangeButtonText() => mapChangeButtonUI.ChangeButtonText();

    public void SetMap() => questMapControlUI.ResetCloudAndStarAnimations();

    public IEnumerator LoadQuestMapObjTexture(MapId map) => questMapControlUI.LoadQuestMapObjTexture(map);

    public IEnumerator PlayAnim_MapChangeIn() => mapChangeButtonUI.PlayMapChangeIn();

    public IEnumerator PlayAnim_MapChangeOut() => mapChangeButtonUI.PlayMapChangeOut();

    public IEnumerator PlayAnim_ChapterChangeIn() => chapterChangeUI.PlayChapterChangeIn(QuestSystem.ChangeTarget);

    public IEnumerator PlayAnim_ChapterChangeOut() => chapterChangeUI.PlayChapterChangeOut();

    public IEnumerator EventMenuClose() => eventButton.CloseAnim_AnimSkip();

    public void InitSaleControl() => saleControlUI.Initialize();

    public void InitCampaignControl()
    {
        var map = ComaDataManager.Map;
        campaignControl.Initialize(map.QuestCode, map.Chapter, map.Mode, isDisplayLimitTime: true);
    }

    /// <summary>Shows the campaigns and sales that are known now. Before a map is built there is nothing to update.</summary>
    public void UpdateOffers()
    {
        if (ComaDataManager.Map.Chapter < 1)
            return;
        InitSaleControl();
        InitCampaignControl();
    }

    public void UpdateBadgeInfoOnQuestMap() => hantPointInfoUI.UpdateBadgeInfo();

    public void UpdateBadgeInfoOnEventIcon() => eventButton.UpdateBadgeInfo();

    public void UpdateHantItemNum() => hantPointInfoUI.UpdateHantItemNum();

    public void SetAlphaAdModalButtonUI(bool active) => adModalButtonControlUI.SetAPCanvasGroup(active);

    public void SetActiveAllAdModalButtonUI(bool isCheckActiveBattlePrepareOrQuickClear)
    {
        if (
            !isCheckActiveBattlePrepareOrQuickClear
            || !(BattlePrepareModalSetting.IsExistBattlePrepareModal() || QuickClearModalSetting.IsExistQuickClearModal())
        )
            adModalButtonControlUI.SetActiveAllObj();
    }

    /// <summary>The new level may have opened the next chapter.</summary>
    public void PlayerLevelUpdateView()
    {
        headerUI.PlayerLevelUpdateView();
        ShowWhereStoryGoesOn();
    }

    public void UpdateAPInfoByLevelUp() => headerUI.UpdateAPInfoByLevelUp();

    public void UpdateBackAppName() => headerUI.UpdateBackAppName();

    public void SetOnBackButton(int id, Action onBackButtonEvent) => headerUI.SetOnBackButton(id, onBackButtonEvent);

    public void RemoveOnBackButton(int id) => headerUI.RemoveOnBackButton(id);

    public void SetActiveLauncher(bool active) => Launcher.Enable = active;

    /// <summary>Takes the glow sticks out of every team's hands.</summary>
    public static void InitAllSetCyalumesInfo()
    {
        SupportItemInfo.InitAllInfo();
        foreach (var team in TeamDataManager.teamList.Prepend(TeamDataManager.saveRecommendedTeam))
        {
            if (team == null)
                continue;
            Array.Clear(team.setCyalumes);
            team.ParamCalculation();
        }
    }
}

namespace KITRA.SceneQuest;

using KITRA.SceneHome.UI.NoticeWid;
using KITRA.SceneQuest.Coma;
using KITRA.SceneQuest.UI;
using VemraUtil;
using static KITRA.SceneQuest.SceneQuest;

// The screen's side of entering and leaving the states.
public sealed partial class QuestSystem
{
    static QuestUI Hub => QuestUI.Instance!;

    public static void Initialize()
    {
        ClearRequests();
        StartCheckEventDate(MapChoice.Shown().QuestCode);
        Hub.Initialize();
    }

    public static void QuestBeginSequenceEnter()
    {
        EventSystemInstance.Enabled = false;
        ShowBackToApp();
        Hub.SetActiveMapChangeButton(false);
        Hub.SetActiveCanvasPhone();
    }

    public static void QuestMainSequenceEnter()
    {
        EventSystemInstance.Enabled = true;
        if (QuestTutorial.IsOver)
            NoticeWidManager.SetEnableNoticeToastImmediate(true, false);
        if (!Option.isOpenBattlePrepareModal)
            ShowBackToApp();
        Option.isOpenBattlePrepareModal = false;
        Hub.SetActiveMapChangeButton();
        Hub.ShowWhereStoryGoesOn();
        CreateAchievedWishItemToast();
        // A lost duel brings points, too, though it has no stars to light.
        Hub.ReceiveHantPoints();
        Option.Init_ToLoadScene();
    }

    public static IEnumerator QuestChapterSelectSequenceEnter()
    {
        IsPermitLoadMainSequence = false;
        Hub.SetBackButtons(app: false, screen: false);
        yield return ChapterSelectModalUISetting.CreateChapterSelectModal();
        Hub.SetOnBackButton(Hub.Node.Id, () => IsPermitLoadMainSequence = true);
    }

    public static void QuestChapterSelectSequenceExit()
    {
        EventSystemInstance.Enabled = false;
        IsPushChapterSelectButton = false;
        Hub.RemoveOnBackButton(Hub.Node.Id);
    }

    public static IEnumerator QuestChapterChangeSequenceEnter()
    {
        LeaveMap();
        StartCheckEventDate(ChangeTarget.QuestCode);
        yield return ComaDataManager.ChapterChange();
        yield return DressMap();
        QuestSoundSystem.PlayBGM(ComaDataManager.MapTypeInfo, ComaDataManager.QuestCode);
    }

    public static IEnumerator QuestMapChangeSequenceEnter()
    {
        LeaveMap();
        ComaDataManager.ChangeActiveMapType(ChangeTarget.Type);
        yield return DressMap();
        QuestSoundSystem.PlayBGM(ComaDataManager.MapTypeInfo, ComaDataManager.QuestCode);
    }

    /// <summary>Gives a map that was just built its scenery and widgets, and scrolls to its mark.</summary>
    public static IEnumerator DressMap()
    {
        var map = ComaDataManager.Map;
        Hub.InitializeHantPointInfo();
        Hub.UpdateOffers();
        yield return Hub.LoadQuestMapObjTexture(map);
        ComaDataManager.SetAllBattleResultStarInfo();
        SetScreenScroll();
        Hub.SetActiveMapChangeButton();
        Hub.SetMapChangeButtonText();
        Hub.ShowWhereStoryGoesOn();
        Hub.SetMapInfo();
    }

    static void LeaveMap()
    {
        ShowBackToApp();
        Option.Init();
        Option.Init_ToLoadScene();
        Option.InitNotOpenPartIDs();
    }

    static void ShowBackToApp() => Hub.SetBackButtons(app: true, screen: false);
}

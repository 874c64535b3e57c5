namespace KITRA.SceneQuest;

using KITRA.SceneHome;
using KITRA.SceneHome.UI.NoticeWid;
using KITRA.SceneQuest.Coma;
using KITRA.SceneQuest.UI;
using KITRA.SceneQuest.UI.Event;
using VemraUtil;
using static KITRA.SceneQuest.SceneQuest;

/// <summary>Makes the quest scene an app that opens over home. It meets the scene's states only through the option's flags.</summary>
public sealed class QuestApp : AppSceneBase
{
    string bgmPath = "";

    public override string LocalizeLabel => "HOME_APP_QUEST";
    public override SceneId SceneID => SceneId.SceneQuest;
    public override string BgmPath => bgmPath;

    protected override void OnCreate()
    {
        // Chosen now: the map builder may use the request up before the first preparation runs.
        var map = MapChoice.Shown();
        bgmPath = QuestSoundSystem.GetBGMPath(map.QuestCode, map.Type);
        base.OnCreate();
    }

    protected override void OnFrame()
    {
        if (Option.isBackHome)
        {
            IsReturnHome = true;
            Option.isBackHome = false;
        }
        else if (Option.isBackPrevScene)
        {
            IsReturnPrevApp = true;
            Option.isBackPrevScene = false;
        }
    }

    public override IEnumerator Prepare()
    {
        if (!QuestTutorial.IsOver)
            NoticeWidManager.SetEnableNoticeToastImmediate(false, false);
        // The scene loader has just switched input on; the main state does so again once it can serve a tap.
        EventSystemInstance.Enabled = false;
        // A part that goes on with its duel or last story leaves the scene before any map is built.
        yield return Wait.Until(() => Option.isPrepare || !this.Exists());
    }

    public override IEnumerator AfterPrepare()
    {
        Option.isAfterPrepare_Start = true;
        yield return Wait.Until(() => Option.isAfterPrepare);
    }

    public override IEnumerator Intro()
    {
        Option.isCloseSplashScreen = true;
        return base.Intro();
    }

    public override IEnumerator Interrput()
    {
        Show(false);
        bgmPath = QuestSoundSystem.GetBGMPath(ComaDataManager.QuestCode, ComaDataManager.MapTypeInfo);
        return base.Interrput();
    }

    public override IEnumerator Resume()
    {
        Show(true);
        QuestUI.Instance?.UpdateBackAppName();
        BattlePrepareModalSetting.UpdateDropItemHaveNum();
        BattlePrepareModalSetting.SetActiveAdModalButtonUI();
        QuickClearModalSetting.UpdateDropItemHaveCount();
        QuickClearModalSetting.SetClearButtonInfo();
        QuickClearModalSetting.SetActiveAdModalButtonUI();
        QuestUI.Instance?.InitializeHantPointInfo();
        return base.Resume();
    }

    /// <summary>The back key leads where the header's arrow does.</summary>
    public override void SetReturnPrevApp()
    {
        if (QuestUI.Instance?.headerUI is { } header)
            header.GoBack();
        else
            base.SetReturnPrevApp();
    }

    public override IEnumerator Release()
    {
        Option.isPrepare = false;
        return base.Release();
    }

    static void Show(bool shown)
    {
        QuestSystem.SetAlphaCanvasGroup(shown);
        NextOpenRequireModalSetting.SetActiveAllModal(shown);
        QuickClearModalSetting.SetActiveQuickClearModalUI(shown);
        ResetBattleCountModalSetting.SetActiveResetBattleCountModalUI(shown);
        EventTopModalSetting.SetActiveEventTopModal(shown);
        QuestUI.Instance?.hantPointInfoUI.SetModalActive(shown);
    }
}

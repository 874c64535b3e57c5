namespace KITRA.SceneQuest.Sequence;

using KITRA.SceneHome.UI.NoticeWid;
using KITRA.SceneQuest.UI;
using KITRA.SceneQuest.UI.Event;
using static KITRA.SceneQuest.SceneQuest;

/// <summary>Base of the states that open a dialog behind the splash, so that it stands when the splash lifts.</summary>
public abstract class QuestOpenDialogSequence(SceneQuest scene) : QuestSequence(scene)
{
    protected static IEnumerator OpenBehindSplash(IEnumerator open)
    {
        Option.isAfterPrepare = false;
        Option.isPrepare = true;
        yield return Wait.Until(() => Option.isAfterPrepare_Start);
        yield return open;
        Option.isAfterPrepare = true;
        yield return Wait.Until(() => Option.isCloseSplashScreen);
        NoticeWidManager.EnableNoticeToast = true;
    }

    public override void Update() => mainScene.NextSequence(QuestState.MAIN);
}

/// <summary>Opens a duel's preparation or quick clear: for an item that the player is after, or for another try.</summary>
public sealed class QuestOpenBattlePrepareSequence(SceneQuest scene) : QuestOpenDialogSequence(scene)
{
    public override IEnumerator Enter()
    {
        var partID = Option.questBootInfo.isBootInfo ? Option.questBootInfo.bootPartID : Option.nowPlayPartID;
        if (QuestClearDataManager.GetPartClearInfo(partID) != null)
            yield return ApiManager.QuestBattleReward(partID, false);
        yield return OpenBehindSplash(Open(partID));
        yield return ShowTriggeredSales(() =>
        {
            BattlePrepareModalSetting.UpdateDropItemHaveNum();
            BattlePrepareModalSetting.SetActiveAdModalButtonUI();
        });
    }

    static IEnumerator Open(int partID)
    {
        if (QuestClearDataManager.GetPartClearInfo(partID) is not { } record)
            Option.isOpenBattlePrepareModal = false;
        else if (record.star >= Coma.BattleComa.QuickClearStars && !Option.IsFromQuest())
            yield return QuickClearModalSetting.CreateQuickClearModal(partID);
        else
            yield return BattlePrepareModalSetting.CreateBattlePrepareModal(partID);
    }
}

/// <summary>Opens an event's page over the map.</summary>
public sealed class QuestOpenEventTopSequence(SceneQuest scene) : QuestOpenDialogSequence(scene)
{
    public override IEnumerator Enter() => OpenBehindSplash(Open());

    static IEnumerator Open()
    {
        if (EventDataManager.GetByEventID(Option.eventTopModalBootInfo.eventID) is { Data: not null } shown)
            yield return EventTopModalSetting.CreateEventTopModal(
                shown,
                onCaptureBeforeEvent: null,
                onCaptureAfterEvent: () => QuestSystem.SetActiveCanvasGroup(false, false, true),
                onPromoButtonEvent: () => Option.OnPromoButtonEvent(shown),
                toHomeEvent: null,
                closeEvent: () => QuestSystem.SetActiveCanvasGroup(true, true, true),
                badgeEvent: UpdateBadges,
                launcherEvent: null,
                isFromQuestMap: false,
                isFromAnniversary: false
            );
        Option.eventTopModalBootInfo.isOpenEventTopModal = false;
        Option.eventTopModalBootInfo.isFromLauncher = false;
        Option.eventTopModalBootInfo.eventID = -1;
    }

    static void UpdateBadges()
    {
        QuestUI.Instance?.UpdateBadgeInfoOnEventIcon();
        QuestUI.Instance?.UpdateBadgeInfoOnQuestMap();
    }
}

namespace KITRA.SceneQuest;

using KITRA.App;
using KITRA.Modal;
using KITRA.SceneHome.App;
using KITRA.SceneQuest.UI.Event;
using VemraUtil;
using VemraUtil.Scene;
using static KITRA.SceneQuest.SceneQuest;

// An event's map closes when its event ends.
public sealed partial class QuestSystem
{
    Routine? coUpdateEventDateTime;

    public static void StartCheckEventDate(string nowQuestCode)
    {
        var system = Instance;
        system.coUpdateEventDateTime?.Stop();
        if (Option.eventTopModalBootInfo.isFromLauncher)
            return;
        if (EventDataManager.GetByQuestCode(nowQuestCode) is { EventStatus: (int)EventStatus.Release } running)
            system.coUpdateEventDateTime = system.StartRoutine(system.CheckEventDate(running.EventId, running.Data!.End));
    }

    IEnumerator CheckEventDate(int eventID, DateTime end)
    {
        while (GameTimer.Now < end || !IsMapInFront(eventID))
            yield return null;
        ModalCommon? dialog = null;
        dialog = ModalManager.Open1Button(
            Size.S,
            "",
            LocalizeManager.Get("QUEST_MAP_EVENT_DATE_END_TEXT"),
            LocalizeManager.Get("REWARD_CONFIRM_MODAL_CAN_BROWSE_TERM_EXCESS_OKBUTTON_TEXT"),
            () => StartRoutine(CloseAttentionModal(dialog, eventID))
        );
        if (dialog != null)
            dialog.IsAutoFinish = false;
    }

    // While the scene is coming or going, the dialog would outlive the map it speaks of. Over a lesson it would take no tap.
    static bool IsMapInFront(int eventID) =>
        SceneManager.CurrentSceneId == SceneId.SceneQuest
        && !Hold.Has(Off.Taps)
        && !AppSceneManager.IsCovered
        && !Common.Loading.LoadingManager.IsViewSimple
        && (!EventTopModalSetting.IsOpenEventTopModal || EventTopModalSetting.NowOpenEventID == eventID);

    static IEnumerator CloseAttentionModal(ModalCommon? modalCommon, int eventID)
    {
        if (!modalCommon.Exists())
            yield break;
        EventSystemInstance.Enabled = false;
        yield return modalCommon.Finish();
        var map = MapId.First;
        var firstPart = MasterQuestDataManager.GetFirstPartID(map.QuestCode, map.Chapter, map.Mode);
        Option.SetBootInfo(map.QuestCode, map.Chapter, map.Mode, firstPart, isInitialize: true);
        Option.RequestEventTop(eventID);
        yield return SceneOption.ReloadScene();
    }
}

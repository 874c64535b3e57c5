namespace KITRA.SceneQuest.UI.Event;

using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.SceneHome.App;
using VemraUtil;
using VemraUtil.Scene;
using EventData = KITRA.Data.EventDataManager.EventData;
using Home = KITRA.SceneHome.SceneHome;
using ModalBlur = global::Common.Modal.ModalBlur;

/// <summary>Steps and lookups that the event screens share.</summary>
public static class EventCalls
{
    /// <summary>The map's event widgets stay away until the quest tutorial is over.</summary>
    public static bool IsUnlocked =>
        QuestClearDataManager.GetPartClearInfo(MasterQuestDataManager.GetPartID_Tutorial23_20()) is { is_clear: not 0 };

    public static bool IsRerun(this EventData data) =>
        (EventStatus?)data.Data?.status is EventStatus.RevivalRelease or EventStatus.RevivalClose;

    /// <summary>How many letters of its drawers the points in hand pay for.</summary>
    public static int PayableDraws(this EventData data) =>
        data.IsBoxGacha ? BoxGachaDataManager.Get(data.EventId)?.GetExecutableCount() ?? 0 : 0;

    public static void OpenDrawers(this EventData data) =>
        SceneBoxGacha.SceneBoxGacha.PlayBoxGachaScene(
            data.EventId,
            BoxGachaDataManager.Get(data.EventId)?.Data?.box_gacha_id ?? 0
        );

    public static void OnTap(this Modal.Button button, Action action) => button.SetButtonListener(action, false);

    /// <summary>Plays a clip and waits for it; also ends when its node is hidden or destroyed.</summary>
    public static IEnumerator PlayThrough(this ClipPlayer player, string clip)
    {
        player.Stop();
        player.Play(clip);
        yield return Wait.While(() => player.Exists() && player.IsPlaying);
    }

    public static void GoHome(Action? toHomeEvent) => SceneManager.StartCoroutineByInstance(ToHome(toHomeEvent));

    /// <summary>Says that rewards can no longer be claimed; its button leads home.</summary>
    public static void TellPeriodOver(Action? toHomeEvent) =>
        ModalManager.Open1Button(
            Size.S,
            "",
            LocalizeManager.Get("REWARD_CONFIRM_MODAL_CAN_BROWSE_TERM_EXCESS_TEXT"),
            LocalizeManager.Get("REWARD_CONFIRM_MODAL_CAN_BROWSE_TERM_EXCESS_OKBUTTON_TEXT"),
            () => GoHome(toHomeEvent)
        );

    /// <summary>A dialog, a call or a change of scene is under way, which a timed notice must not interrupt.</summary>
    public static bool IsBusy =>
        ModalBlur.IsAnyOpen || LoadingManager.IsViewSimple || AppSceneManager.IsBusy || !InputSystem.Enabled;

    static IEnumerator ToHome(Action? toHomeEvent)
    {
        EventSystemInstance.Enabled = false;
        toHomeEvent?.Invoke();
        yield return LoadingManager.SetScreenCaptureLoading(false);
        ModalManager.RemoveAllModalObjects();
        Home.PlayHomeScene(false, false, false, 0);
    }
}

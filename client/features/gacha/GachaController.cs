/*
 * Sends one draw to the server and, if it succeeds, brings the stored data up to date before it
 * passes the result on through SceneGacha.Call_NextSequence. A refused draw ends after
 * onApiFinished, with no tracking, tutorial progress or presentation. Displayed supplies the order
 * of boards from which the draw's position is taken.
 */
namespace KITRA.Gacha;

using KITRA.Common.Loading;
using KITRA.Gacha.Loader;
using KITRA.Gacha.UI;
using KITRA.Network.Api;
using KITRA.Network.Response;
using KITRA.SceneGacha;
using KITRA.SceneGacha.Sequence;
using KITRA.Tutorial;
using Hub = KITRA.Util.Ad.Event.Manager;

/// <summary>Runs the app's routines that outlive the view that started them.</summary>
public sealed class GachaCoroutineManager : BehaviourSingleton<GachaCoroutineManager>;

/// <summary>Makes one draw and hands its result to the presentation.</summary>
public static class GachaController
{
    /// <summary>onApiFinished also runs after a refusal, so that the player can try again.</summary>
    public static IEnumerator ExecuteGacha(int gachaId, MasterGacha.List.Mode mode, Action? onApiFinished)
    {
        // Leaves without calling onApiFinished, so a caller must not count on it here.
        if (SceneGacha.IsDirectioning)
            yield break;
        // The position in the list as it stood before the draw, or -1 if the board is not
        // displayed.
        var gachaIndex = Displayed().FindIndex(board => board.GachaId == gachaId);
        var api = new GachaBuy { post_data = { mode_id = mode.mode_id } };
        if (SceneGacha.IsTutorial)
        {
            api.post_data.tutorial_type = (int)TutorialType.Prologue;
            api.post_data.tutorial_step = (int)TutorialStep.Home3;
        }
        yield return api.SendCovered();
        // Not waited for, and sent after a refused draw as well.
        new QuestGetChapter().Send(QueueType.Less);
        onApiFinished?.Invoke();
        if (api.Status != Status.Success)
            yield break;

        NoticeEventTracking(gachaId);
        if (SceneGacha.IsTutorial)
            TutorialManager.SetTutorialStep(TutorialType.Prologue, TutorialStep.Home3, true);
        var answer = api.response_data;
        // A missing list becomes an empty one, and lots numbered 3, 1, 2 are presented as 1, 2, 3.
        answer.gacha_result.lot = [.. (answer.gacha_result.lot ?? []).OrderBy(lot => lot.lot_no)];
        if (ResponseCache.GachaGetList is { } stored)
        {
            // An answer without a history keeps the stored one.
            stored.gacha.history = answer.gacha.history ?? stored.gacha.history;
            if (stored.event_birth_day.gacha_id == gachaId)
                UserBirthdayEventDataManager.UpdateGachaExeCount();
        }
        GachaLoader.AddImage(GachaTop.Playable());
        // A board without master data gives null, which counts as not virtual.
        var isVirtual = ResponseCache.GetMasterGacha(gachaId)?.Is(GachaType.NomalFree) == true;
        SceneGacha.Call_NextSequence?.Invoke(
            Sequence.Direction,
            new OptionDirection(gachaId, gachaIndex, answer.gacha_result, isVirtual)
        );
    }

    public static List<GachaDataManager.GachaData> Displayed() =>
        [
            .. GachaDataManager
                .gachaes.Where(board => board is { IsDisplay: true, MasterData: not null })
                .OrderBy(board => board.SortNo),
        ];

    static void NoticeEventTracking(int gachaId)
    {
        // An unknown board gives null and matches no case, so nothing is reported.
        switch ((GachaType?)ResponseCache.GetMasterGacha(gachaId)?.gacha_type)
        {
            case GachaType.Tutorial or GachaType.NormalChara or GachaType.NomalMemory:
                Hub.TurnNormalGacha(gachaId);
                break;
            case GachaType.Event:
                Hub.TurnEventGacha(gachaId);
                break;
            case GachaType.NomalFree:
                Hub.TurnCoinGacha(gachaId);
                break;
        }
    }
}

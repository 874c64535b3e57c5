namespace KITRA.SceneHome.UI.NoticeWid;

using System.Numerics;
using KITRA.App;
using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.SceneContacts;
using KITRA.SceneHome.App;
using KITRA.SceneMission;
using KITRA.SceneQuest;
using KITRA.SceneQuest.UI.Event;
using KITRA.SceneRevaziZivaz;
using KITRA.SplashScreen;
using VemraUtil.Scene;
using Splash = KITRA.SplashScreen.SplashScreenManager.TextureType;

// Where a tapped notice leads.
public sealed partial class NoticeWidManager
{
    static void PlayAppScene(Vector3 position, ToastInfo info)
    {
        HomeSystem.ResetViewEvent();
        if (info.targetType == AccessType.EventGroup)
        {
            SceneManager.StartCoroutineByInstance(OpenAnniversary(info.optionId));
            return;
        }
        if (info.scene_id == SceneId.Max || IsInItsApp(info))
            return;
        SplashScreenManager.ImagePosWorld = position;
        if (info is { targetType: AccessType.Event or AccessType.Mission } && info.deleteTime <= GameTimer.Now)
        {
            SceneManager.StartCoroutineByInstance(OpenPost());
            return;
        }
        if (info is { optionId: > 0, scene_id: SceneId.SceneQuest })
        {
            SceneManager.StartCoroutineByInstance(RequestEvent(info));
            return;
        }
        // It tells of a chapter that has opened, and the main story opens there.
        if (info.scene_id == SceneId.SceneQuest)
            SceneQuest.Option.isFromHomeOrLauncher = true;
        LoadApp(info.scene_id, info.splash_type, OpeningOf(info));
    }

    static AppOpening OpeningOf(ToastInfo info) =>
        info.toast_type switch
        {
            ToastType.CardFragment => new ContactsOpening { ScrapsItemId = CardDataManager.GainFragment?.fragment.item_id ?? 0 },
            ToastType.Mission => new AppOpening(SceneMission.Option.WithReward),
            _ => new AppOpening(info.optionId),
        };

    static void LoadApp(SceneId app, Splash picture, AppOpening? opening = null) =>
        AppSceneManager.LoadAppScene(
            app,
            picture,
            null,
            AppSceneManager.LoadOption.RemoveAppScene,
            EventTopModalSetting.DestroyModals,
            opening
        );

    /// <summary>
    /// Opens an event's page, also while its rewards can still be claimed, or first its unseen talk; an event that began after the
    /// last home data is fetched.
    /// </summary>
    static IEnumerator RequestEvent(ToastInfo info)
    {
        if (EventDataManager.GetByEventID(info.optionId)?.Data == null)
            yield return RefreshHomeData();
        if (
            EventDataManager.GetByEventID(info.optionId) is not { Data: { } row } shown
            || shown.EventStatus == (int)EventStatus.Close && row.hunt.RewardEnd <= GameTimer.Now
        )
        {
            yield return Close(false);
            ToastCommonManager.SetToastCommon(LocalizeManager.Get("NOTICE_EVENT_OVER"));
            yield break;
        }
        // The next round is announced: what a re-run has left to claim is found among the re-runs.
        if (shown.EventStatus == (int)EventStatus.Prerelease)
        {
            var page = new SceneRevaziZivaz.Option { selectEventId = info.optionId, openEventTop = true };
            LoadApp(SceneId.SceneRevaziZivaz, Splash.REVAZIZIVAZ, page);
            yield break;
        }
        if (PromotionTalkManager.GetUnViewEventPromotionTalk(info.optionId) is { } talk)
        {
            talk.Data!.is_view = 1;
            yield return Close(false);
            yield return KITRA.Adv.Manager.PlayOnWayToEvent(talk.ScenarioID);
            yield break;
        }
        SceneQuest.Option.LoadSceneQuestFromLauncher_Hant(info.optionId);
        LoadApp(info.scene_id, info.splash_type);
    }

    /// <summary>There lies what could be claimed until the notice ran out; the server posts it with new home data.</summary>
    static IEnumerator OpenPost()
    {
        yield return RefreshHomeData();
        LoadApp(SceneId.ScenePost, Splash.NONE);
    }

    static IEnumerator RefreshHomeData()
    {
        LoadingManager.SetSimpleLoading(true);
        yield return SceneHome.CallGetHomeDataApi();
        LoadingManager.SetSimpleLoading(false);
    }

    static IEnumerator OpenAnniversary(int eventId)
    {
        yield return Close(false);
        if (HomeSystem.IsInHome)
        {
            yield return ModalManager.OpenAnniversary(eventId, false);
            yield break;
        }
        yield return LoadingManager.SetScreenCaptureLoading(false);
        SceneHome.PlayHomeScene(false, false, true, 0, eventId);
    }
}

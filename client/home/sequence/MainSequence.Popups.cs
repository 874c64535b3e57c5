namespace KITRA.SceneHome.Sequence;

using global::Common.Modal;
using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.Network.Api;
using KITRA.Popup;
using KITRA.Sale;
using KITRA.SceneHome.App;
using KITRA.SceneHome.UI;
using KITRA.Tutorial;
using Sale = KITRA.Network.Response.Sale.List;

// What opens by itself on arrival. Each item ends at once when it is not due.
public sealed partial class MainSequence
{
    /// <summary>So long the room is seen before an offer covers it; its last icons are still popping up.</summary>
    const float BeforeAnOffer = .5f;

    static bool MayShowPopups =>
        !SceneHome.IsHomeTutorial(false) && TutorialManager.IsQuestFinished && ResponseCache.InfoGetHomeData != null;

    IEnumerator PlayLoginBonus(Action? played_action)
    {
        if (SceneHome.IsHomeTutorial(false))
            yield break;
        yield return scene.PlayLoginBonus();
        if (AppSceneManager.IsBusy)
            played_action?.Invoke();
    }

    /// <summary>Ends at once while the blur of an earlier dialog still lies over the room.</summary>
    static IEnumerator ShowRoom()
    {
        if (DialogSeries.IsBetween)
            yield break;
        using (new Hold(Off.Input))
            yield return Wait.Seconds(BeforeAnOffer);
    }

    IEnumerator PlayDeeplinkPopup(Action onMoveScene)
    {
        var id = KITRA.Util.Ad.Event.Manager.PopupId;
        var save = SaveData.Instance;
        if (!MayShowPopups || id == 0 || save.deeplinkPopupData.IsViewed(id) || PopupDataManager.Get(id) is not { } popup)
            yield break;
        save.deeplinkPopupData.Add(id);
        save.Save();
        Offers.Open();
        yield return ViewPopupManager.Execute(popup, onMoveScene, false);
    }

    static IEnumerator PlayZuderirirPopup(Action onMoveScene) => PlayAutoPopup(isMovie: true, onMoveScene);

    static IEnumerator PlayPopup(Action onMoveScene)
    {
        if (!MayShowPopups)
            yield break;
        foreach (var release in ResponseCache.InfoGetHomeData!.release_event.list ?? [])
        {
            if (release.ranking.is_popup == 0 || release.ranking.list?.FirstOrDefault(tier => tier.rank_top == 1) is not { } top)
                continue;
            LoadingManager.SetSimpleLoading(true);
            var api = new RankingGetList { post_data = { event_id = release.id, ranking_no = top.no } };
            yield return api.Send(false);
            LoadingManager.SetSimpleLoading(false);
            // Without the list there is nothing to show; the result comes again on the next arrival.
            if (api.Status != Status.Success)
                continue;
            yield return ModalManager.OpenRanking(release, api.response_data.ranking);
            release.ranking.is_popup = 0;
        }
        yield return PlayAutoPopup(isMovie: false, onMoveScene);
    }

    static IEnumerator PlayAutoPopup(bool isMovie, Action onMoveScene)
    {
        if (
            !MayShowPopups
            || Offers.HasOpenedToday
            || PopupDataManager.GetPopupByAutoPopups()?.Find(popup => popup.PopupType == (int)PopupType.Movie == isMovie)
                is not { } popup
        )
            yield break;
        Offers.Open();
        yield return ShowRoom();
        yield return ViewPopupManager.Execute(popup, onMoveScene, !popup.IsOnce);
    }

    IEnumerator PlayPromotion(Action<bool> callback)
    {
        if (!SceneHome.isPlayPromotion() || PromotionTalkManager.TakeNext() is not { } talk)
            yield break;
        talk.Data!.is_view = 1;
        if (talk.MovieId != 0)
        {
            Offers.Open();
            PromotionTalkManager.ViewMovie(talk.MovieId);
            LoadingManager.SetSimpleLoading(true);
            using (new Hold(Off.Notices))
                yield return HomeUI.PlayMovieWithMovieId(talk);
        }
        else
        {
            PromotionTalkManager.ViewScenario(talk.ScenarioID);
            yield return LoadingManager.SetScreenCaptureLoading();
            var started = KITRA.Adv.Manager.PlayWithScene(talk.ScenarioID, SceneId.SceneHome, false);
            if (!started)
                LoadingManager.SetSimpleLoading(false);
            callback(started);
        }
    }

    static IEnumerator PlayTimeSale(Action on_shop)
    {
        if (SceneHome.IsHomeTutorial(false) || Offers.HasOpenedToday || Array.Find(Offers.Sales, IsDue) is not { } sale)
            yield break;
        Offers.Open();
        using var alone = new Hold(Off.Overlays);
        var isInShop = false;
        void GoToShop()
        {
            isInShop = true;
            on_shop();
        }
        yield return TimeLimitSaleController.Execute(sale, true, GoToShop, false, beforeOpening: ShowRoom());
        if (isInShop || !IsBought(sale))
            yield break;
        using (new Hold(Off.Input))
            yield return AppMenuManager.CreateAppMenus();
        AppMenuManager.UpdateView(0);
    }

    static bool IsDue(Sale sale) => sale.IsPopup() && !sale.IsCloseTimeOver() && !IsBought(sale);

    static bool IsBought(Sale sale) => ResponseCache.MetaGetData?.GetMasterSale(sale.sale_id)?.IsAllPurchased() == true;

    static IEnumerator PlayUserBirthDay(Action played_action)
    {
        if (!SceneHome.IsPlayUserBirthDayEvent())
            yield break;
        new InfoViewEventUrl { post_data = { event_id = UserBirthdayEventDataManager.EventID } }.Send(false);
        UserBirthdayEventDataManager.UpdateIsView();
        if (HomeUI.OpenBirthdayMessageModal() is not { } dialog)
            yield break;
        using (new Hold(Off.Notices))
        {
            using (new Hold(Off.Taps))
                yield return dialog.Open();
            yield return Wait.While(() => dialog.Exists());
            yield return HomeUI.PlayMovie(OpenParty());
        }
        if (!AppSceneManager.IsBusy)
            yield break;
        SetTouchEnable(false);
        played_action();
    }

    /// <summary>Ends when the film's last picture covers the screen: home would show between the film and the party.</summary>
    static IEnumerator OpenParty()
    {
        // Whoever has skipped the film would see the question stand still in that picture.
        yield return Wait.While(ModalManager.IsOpen<ModalCommon>);
        AppSceneManager.LoadAppScene(SceneId.SceneBirthday, null);
        yield return Wait.While(() => AppSceneManager.IsBusy && !LoadingManager.IsScreenCapVisible);
    }
}

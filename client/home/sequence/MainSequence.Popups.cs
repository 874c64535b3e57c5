namespace KITRA.SceneHome.Sequence;

using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.Network.Api;
using KITRA.Popup;
using KITRA.Sale;
using KITRA.SceneHome.App;
using KITRA.SceneHome.UI;
using KITRA.SceneLoginBonus;

// What opens by itself on arrival. Each item ends at once when it is not due.
public sealed partial class MainSequence
{
    /// <summary>Something was offered on this arrival: the rest waits behind its icons.</summary>
    static bool hasOffered;

    static bool MayShowPopups =>
        !SceneHome.IsHomeTutorial(false) && AppMenuManager.IsFinishedQuestTutorial() && ResponseCache.InfoGetHomeData != null;

    public static IEnumerator PlayLoginBonus(Action? played_action)
    {
        if (SceneHome.IsHomeTutorial(false))
            yield break;
        yield return SceneLoginBonus.PlayLoginBonus(SceneHome.ResponseLoginBonus);
        if (AppSceneManager.IsBusy)
            played_action?.Invoke();
    }

    public static IEnumerator PlayDeeplinkPopup(Action onMoveScene)
    {
        var id = KITRA.Util.Ad.Event.Manager.PopupId;
        var save = SaveData.Instance;
        if (!MayShowPopups || id == 0 || save.deeplinkPopupData.IsViewed(id) || PopupDataManager.Get(id) is not { } popup)
            yield break;
        save.deeplinkPopupData.Add(id);
        save.Save();
        hasOffered = true;
        yield return ViewPopupManager.Execute(popup, onMoveScene, false, bAgain: true);
    }

    public static IEnumerator PlayZuderirirPopup(Action onMoveScene) => PlayAutoPopups(movies: true, onMoveScene);

    public static IEnumerator PlayPopup(Action onMoveScene)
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
        yield return PlayAutoPopups(movies: false, onMoveScene);
    }

    static IEnumerator PlayAutoPopups(bool movies, Action onMoveScene)
    {
        if (!MayShowPopups)
            yield break;
        var hasMoved = false;
        void Move()
        {
            hasMoved = true;
            onMoveScene();
        }
        foreach (var popup in PopupDataManager.GetPopupByAutoPopups() ?? [])
        {
            if (hasMoved || popup.PopupType == (int)PopupType.Movie != movies || ViewPopupManager.IsOver(popup.PopupID))
                continue;
            if (hasOffered)
                ViewPopupManager.PutOff(popup.PopupID);
            else
            {
                hasOffered = true;
                yield return ViewPopupManager.Execute(popup, Move, !popup.IsOnce);
            }
        }
    }

    public static IEnumerator PlayPromotion(Action<bool> callback)
    {
        if (!SceneHome.isPlayPromotion() || PromotionTalkManager.GetUnViewPromotionTalks() is not [var talk, ..])
            yield break;
        talk.Data!.is_view = 1;
        if (talk.MovieId != 0)
        {
            hasOffered = true;
            PromotionTalkManager.ViewMovie(talk.MovieId);
            LoadingManager.SetSimpleLoading(true);
            using (new Hold(Off.Notices))
                yield return HomeUI.PlayMovieWithMovieId(talk);
        }
        else
        {
            PromotionTalkManager.ViewScenario(talk.ScenarioID);
            callback(KITRA.Adv.Manager.PlayWithScene(talk.ScenarioID, SceneId.SceneHome, false));
        }
    }

    public static IEnumerator PlayTimeSale(Action on_shop)
    {
        if (SceneHome.IsHomeTutorial(false) || SceneHome.currentSaleList is not { } sales)
            yield break;
        using var alone = new Hold(Off.Overlays);
        var isInShop = false;
        void GoToShop()
        {
            isInShop = true;
            on_shop();
        }
        foreach (var sale in sales)
        {
            var master = ResponseCache.MetaGetData?.GetMasterSale(sale.sale_id);
            if (!sale.IsPopup() || master?.IsAllPurchased() == true || SceneHome.PutOffSaleIds.Contains(sale.sale_id))
                continue;
            if (hasOffered)
            {
                SceneHome.PutOffSaleIds.Add(sale.sale_id);
                continue;
            }
            hasOffered = true;
            SceneHome.PopedSaleIds.Add(sale.sale_id);
            yield return TimeLimitSaleController.Execute(sale, true, GoToShop, false, false, 0);
            if (isInShop)
                yield break;
            if (master?.IsAllPurchased() != true)
                continue;
            using (new Hold(Off.Input))
                yield return AppMenuManager.CreateAppMenus();
            AppMenuManager.UpdateView(0);
        }
    }

    public static IEnumerator PlayUserBirthDay(Action played_action)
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
            yield return HomeUI.PlayMovie();
        }
        AppSceneManager.LoadAppScene(SceneId.SceneBirthday, null);
        if (!AppSceneManager.IsBusy)
            yield break;
        SetTouchEnable(false);
        played_action();
    }
}

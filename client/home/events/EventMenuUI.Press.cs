namespace KITRA.SceneHome.UI.MenuIcon;

using KITRA.Modal;
using KITRA.Popup;
using KITRA.Sale;
using KITRA.SceneGacha;
using KITRA.SceneQuest;
using KITRA.SceneQuest.UI.Event;
using KITRA.SceneShop;
using KITRA.SplashScreen;
using VemraUtil.Scene;

public sealed partial class EventMenuUI
{
    protected override bool LoadScene()
    {
        switch (IconType)
        {
            case EventIconType.EventTop:
                return Leave(OpenEvent());
            case EventIconType.Popup when PopupDataManager.Get(TargetID) is { } popup:
                SceneManager.StartCoroutineByInstance(ViewPopupManager.Execute(popup, null, !popup.IsOnce));
                return true;
            case EventIconType.Mission:
                return Leave(OpenApp(SceneId.SceneMission, SplashScreenManager.TextureType.NONE, new(TargetID)));
            case EventIconType.Gacha:
                SceneGacha.PlayGachaScene(TargetID, LoadOption);
                return Leave(true);
            case EventIconType.Sale when SaleDataManager.Get(TargetID) is { MasterData: { } master } sale:
                if (master.ToModal)
                    SceneManager.StartCoroutineByInstance(ShowSale(sale));
                if (!master.ToShop)
                    return true;
                SceneShop.PlayShopScene(master.lineup_id);
                return Leave(true);
            case EventIconType.EventGroup:
                SceneManager.StartCoroutineByInstance(ModalManager.OpenAnniversary(eventID, true));
                return true;
            case EventIconType.Url when iconData!.IconUrl != "":
                ModalManager.OpenBrowser(iconData.IconUrl);
                return false;
            case RevivalApp:
                return LoadSceneProc(SceneId.SceneRevaziZivaz);
            case RevivalGacha:
                SceneGacha.PlayGachaScene(GachaDataManager.GetRevivals().MinBy(gacha => gacha.SortNo)?.GachaId ?? 0, LoadOption);
                return false;
            default:
                return false;
        }
    }

    bool Leave(bool started)
    {
        GoSceneAct?.Invoke();
        return started;
    }

    bool OpenEvent()
    {
        if (IsLauncher)
            return LoadSceneProc(SceneId.SceneQuest);
        if (ResponseCache.GetMasterEvent(eventID)?.type == (int)EventType.BirthDay)
            return LoadSceneProc(SceneId.SceneBirthday);
        if (PromotionTalkManager.GetUnViewEventPromotionTalk(eventID) is { } talk)
        {
            talk.Data!.is_view = 1;
            SceneManager.StartCoroutineByInstance(KITRA.Adv.Manager.PlayOnWayToEvent(talk.ScenarioID));
        }
        else if (StoredEvent is { } data)
            SceneManager.StartCoroutineByInstance(HomeSystem.OpenEventTopModalProc(data, eventTopCloseAct, IsAnniversary));
        return true;
    }

    IEnumerator ShowSale(SaleDataManager.SaleData sale)
    {
        var master = sale.MasterData!;
        var isInShop = false;
        yield return TimeLimitSaleController.Execute(sale.Data!, true, () => isInShop = true, true, false, 0);
        if (isInShop)
            GoSceneAct?.Invoke();
        else if (master.IsAllPurchased())
        {
            yield return AppMenuManager.CreateAppMenus();
            AppMenuManager.UpdateView(0);
        }
    }

    bool LoadSceneProc(SceneId scene)
    {
        if (scene == SceneId.SceneQuest)
        {
            if (
                StoredEvent == null
                || EventTopModalSetting.IsActiveEventTopModal && EventTopModalSetting.NowOpenEventID == eventID
            )
                return false;
            SceneQuest.Option.LoadSceneQuestFromLauncher_Hant(eventID);
        }
        return OpenApp(
            scene,
            scene == SceneId.SceneRevaziZivaz ? SplashScreenManager.TextureType.REVAZIZIVAZ : SplashScreenManager.TextureType.NONE
        );
    }
}

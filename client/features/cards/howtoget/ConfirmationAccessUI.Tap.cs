namespace KITRA.SceneContacts;

using KITRA.SceneHome.App;
using KITRA.SceneWeekQuest;
using KITRA.Tutorial;
using Access = KITRA.Network.Response.TargetAccess.Target.Access;
using SceneGacha = KITRA.SceneGacha.SceneGacha;
using SceneQuest = KITRA.SceneQuest.SceneQuest;
using SceneRevaziZivaz = KITRA.SceneRevaziZivaz.SceneRevaziZivaz;
using SceneShop = KITRA.SceneShop.SceneShop;
using Splash = KITRA.SplashScreen.SplashScreenManager.TextureType;

// Where a tap on a route leads.
public sealed partial class ConfirmationAccessUI
{
    void Tap()
    {
        var access = accessData!;
        var isOpen = Routes.IsOpen(access);
        var needsMaps =
            !isOpen || access.Kind() is TaAccessType.Part or TaAccessType.PartClear or TaAccessType.Hunt or TaAccessType.Ranking;
        if (!isOpen && Routes.RerunOf(access) < 1)
            Words.Toast("CONTACTS_GET_QUEST_NO_OPEN");
        else if (needsMaps && !TutorialManager.IsTutorial(TutorialType.Quest, TutorialStep.End))
            Words.Toast("CONTACTS_QUEST_LIMIT");
        else if (!isOpen)
        {
            AppSceneManager.LoadAppScene(
                SceneId.SceneRevaziZivaz,
                Splash.REVAZIZIVAZ,
                opening: new SceneRevaziZivaz.Option { selectEventId = Routes.RerunOf(access) }
            );
            goAction?.Invoke();
        }
        else if (access.Kind() == TaAccessType.Present)
            AppSceneManager.LoadAppScene(SceneId.ScenePost, null);
        else if (GoTo(access))
            goAction?.Invoke();
    }

    /// <summary>False for a route that has no place of its own.</summary>
    bool GoTo(Access access)
    {
        switch (access.Kind())
        {
            case TaAccessType.Gacha:
                SceneGacha.PlayGachaScene(access.id, AppSceneManager.LoadOption.None);
                return true;
            case TaAccessType.ShopLineup:
                SceneShop.PlayShopScene(access.id);
                return true;
            case TaAccessType.Part:
                OpenMaps();
                PointAtPart(access.id);
                return true;
            case TaAccessType.PartClear:
                OpenMaps();
                return true;
            case TaAccessType.Hunt or TaAccessType.Ranking:
                SceneQuest.Option.LoadEventTopFromHowToGetCard(access.id);
                OpenMaps();
                return true;
            case TaAccessType.Mission:
                AppSceneManager.LoadAppScene(SceneId.SceneMission, Splash.MISSION, opening: new(access.id));
                return true;
            case TaAccessType.WeekQuest:
                OpenWeekQuest(access.id);
                return true;
            default:
                return false;
        }
    }

    static void OpenMaps() => AppSceneManager.LoadAppScene(SceneId.SceneQuest, Splash.QUEST);

    void PointAtPart(int partId)
    {
        SceneQuest.Option.IsLevelLimitExceed = isForLevelCap;
        if (itemId > 0 && needNum > 0)
            SceneQuest.Option.SetWishItemInfo(itemId, needNum, partId, isInitialize: true);
        else if (itemId <= 0 && !isCardFragment)
            SceneQuest.Option.SetBootInfo(partId);
        else
            SceneQuest.Option.SetWishItemInfo_AlreadyHave(partId, isInitialize: true);
    }

    void OpenWeekQuest(int questId) =>
        AppSceneManager.LoadAppScene(
            SceneId.SceneDailyQuest,
            Splash.WEEKQUEST,
            opening: new WeekQuestOpening(questId)
            {
                NeedItemId = itemId,
                NeedItemNum = needNum,
                IsLevelLimitExceed = isForLevelCap,
            }
        );
}

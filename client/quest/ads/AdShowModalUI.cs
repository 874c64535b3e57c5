namespace KITRA.SceneQuest.UI;

using KITRA.App;
using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Util.Ad.Placement;
using static KITRA.SceneQuest.UI.AdModalButtonControlUI;
using Ads = KITRA.Util.Ad.Placement.Manager;
using ModalManager = KITRA.Modal.ModalManager;
using Reports = KITRA.Util.Ad.Event.Manager;

/// <summary>Says what a video gives, plays it and collects the reward.</summary>
public sealed class AdShowModalUI : QuestDialog
{
    const float NextAdSeconds = 5;

    public required Button backGroundButton,
        closeButton,
        playButton;
    public required Text sentenceText,
        changeTitleText,
        changeBeforeText,
        changeAfterText,
        haveShowNumText;
    public required Node iconItemImage,
        iconTriesImage;

    AdRequireType adRequireType;
    Action? showedAd;
    int partID,
        haveShowAdCount,
        maxShowAdCount;

    bool IsForAP => adRequireType == AdRequireType.AP;

    public void Initialize(AdRequireType adRequireType, Action showedAd, int maxChallengeNum, int partID)
    {
        this.adRequireType = adRequireType;
        this.showedAd = showedAd;
        this.partID = partID;
        haveShowAdCount = (IsForAP ? AdDataManager.Get()?.count : AdDataManager.Get()?.battle_count) ?? 0;
        maxShowAdCount = Setting(IsForAP ? ServerSettingType.AdDailyCount : ServerSettingType.BattleDairyCount);
        SetAllText(maxChallengeNum);
        CloseBy(closeButton, backGroundButton);
        SetButtonListener(playButton, OnPlayAdButton, bOneShot: true);
        StartRoutine(In());
    }

    void SetAllText(int maxChallengeNum)
    {
        var tries = Setting(ServerSettingType.PlayCountByAd);
        var before = IsForAP ? ItemDataManager.ApTotalCount : 0;
        var gain =
            IsForAP ? Setting(ServerSettingType.ApCountByAd)
            : tries > 0 ? tries
            : maxChallengeNum;
        iconItemImage.Active = IsForAP;
        iconTriesImage.Active = !IsForAP;
        sentenceText.Value = LocalizeManager.Get(
            IsForAP ? "QUEST_AD_MODAL_MAIN_TEXT_AP" : "QUEST_AD_MODAL_MAIN_TEXT_BATTLE_COUNT"
        );
        changeTitleText.Value = LocalizeManager.Get(
            IsForAP ? "QUEST_AD_MODAL_CHANGE_TEXT_AP_TITLE" : "QUEST_AD_MODAL_CHANGE_TEXT_BATTLE_COUNT_TITLE"
        );
        changeBeforeText.Value = $"{before:#,0}";
        changeAfterText.Value = $"{before + gain:#,0}";
        haveShowNumText.Value = LocalizeManager.Format("QUEST_AD_MODAL_HAVE_SHOW_COUNT", haveShowAdCount, maxShowAdCount);
    }

    void OnPlayAdButton()
    {
        QuestSoundSystem.PlaySE(SeId.DecideSmall);
        SetActiveBlockTap(true);
        StartRoutine(PlayAd());
    }

    IEnumerator PlayAd()
    {
        if (AppLovinManager.IsAgeRestrictedUser == null)
            yield return AskAge();
        if (AppLovinManager.IsAgeRestrictedUser != null)
        {
            yield return Ads.Show(KindOf(adRequireType));
            if (Ads.IsLastContentSucceed)
            {
                Reports.CrashlyticsLog("[AdShowModalUI.PlayAd] Ad Show Success");
                yield return Collect();
            }
            else
            {
                Reports.CrashlyticsReport(new InvalidOperationException("[AdShowModalUI.PlayAd] Ad Show Failed"));
                ToastCommonManager.SetToastCommon(LocalizeManager.Get("QUEST_AD_SHOW_FAILED"));
            }
            yield return WaitForNextAd();
        }
        Close(showedAd);
    }

    /// <summary>Lets the button come back at once if another video is on offer.</summary>
    IEnumerator WaitForNextAd()
    {
        var kind = KindOf(adRequireType);
        if (AppLovinManager.IsLoaded(kind))
            yield break;
        var giveUp = Clock.Time + NextAdSeconds;
        LoadingManager.SetSimpleLoading(true);
        yield return Wait.Until(() => AppLovinManager.IsLoaded(kind) || Clock.Time >= giveUp);
        LoadingManager.SetSimpleLoading(false);
    }

    /// <summary>The back key and the veil leave the question unanswered.</summary>
    static IEnumerator AskAge()
    {
        var question = ModalManager.Open2ButtonM(
            LocalizeManager.Get("MODAL_USERAGERESTRICTED_TITLE"),
            LocalizeManager.Get("MODAL_USERAGERESTRICTED_TEXT"),
            LocalizeManager.Get("MODAL_USERAGERESTRICTED_CANCEL"),
            static () => AppLovinManager.IsAgeRestrictedUser = true,
            LocalizeManager.Get("MODAL_USERAGERESTRICTED_OK"),
            static () => AppLovinManager.IsAgeRestrictedUser = false
        );
        question?.OverwriteBackAction(null);
        question?.SetBgButtonListener(null);
        yield return Wait.While(() => question.Exists());
    }

    IEnumerator Collect()
    {
        var startTime = SceneQuest.Option.adViewStartTime.ToDateText();
        var call = IsForAP
            ? ApiManager.QuestRecoveryApByAd(startTime, haveShowAdCount, maxShowAdCount)
            : ApiManager.QuestResetBattleCount(partID, (int)ResetCostType.Ad, startTime, haveShowAdCount, maxShowAdCount, 1);
        yield return call;
        if (call.Result<Status>() != Status.Success)
            yield break;
        if (AdDataManager.Get() is { } ad)
        {
            if (IsForAP)
                ad.count = Math.Max(0, ad.count - 1);
            else
                ad.battle_count = Math.Max(0, ad.battle_count - 1);
        }
        SceneQuest.Option.adViewStartTime = GameTimer.Now;
        ToastCommonManager.SetToastCommon(
            LocalizeManager.Get(IsForAP ? "QUEST_AD_SHOW_AP_RECOVER" : "QUEST_AD_SHOW_BATTLE_COUNT_RECOVER")
        );
    }
}

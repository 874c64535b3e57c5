namespace KITRA.SceneQuest.UI;

using KITRA.App;
using KITRA.Util.Ad.Placement;

/// <summary>Offers a video for more tries when none are left, else for AP when it runs low.</summary>
public sealed class AdModalButtonControlUI : UIBase
{
    public enum AdRequireType
    {
        AP,
        BattleCount,
    }

    public required Button button_AP,
        button_BattleCount;

    AdRequireType adRequireType;
    int partID,
        maxChallengeNum;
    Action? showedAdEvent_AP,
        showAdEvent_BattleCount,
        onClickBtn;
    bool offersTries;
    Routine? coAdReady;
    AdShowModalUI? dialog;

    public static int Setting(ServerSettingType type) => ServerSettingManager.Get(type)?.value ?? 0;

    public static Kind KindOf(AdRequireType type) => type == AdRequireType.AP ? Kind.ApRecovery : Kind.ChallengeRecovery;

    public void Initialize(
        AdRequireType adRequireType,
        Action? showedAdEvent_AP,
        Action? showAdEvent_BattleCount,
        int partID,
        int maxChallengeNum,
        Action? onClickBtn,
        bool isFromQuestMap,
        bool isRequireCheckPlayCount
    )
    {
        this.adRequireType = adRequireType;
        this.showedAdEvent_AP = showedAdEvent_AP;
        this.showAdEvent_BattleCount = showAdEvent_BattleCount;
        this.partID = partID;
        this.maxChallengeNum = maxChallengeNum;
        this.onClickBtn = onClickBtn;
        offersTries = isRequireCheckPlayCount && !isFromQuestMap;
        SetButtonListener(button_AP, OnButton);
        SetButtonListener(button_BattleCount, OnButton);
        SetActiveAllObj();
    }

    /// <summary>Call it after anything that changes AP, tries or the day's videos.</summary>
    public void SetActiveAllObj()
    {
        UpdateHaveShowAdCount();
        coAdReady?.Stop();
        var hasOffer = SetAdRequireType();
        var isReady = hasOffer && AppLovinManager.IsLoadSucceedVideo(KindOf(adRequireType));
        SetActiveAdButton_AP(isReady);
        SetActiveAdButton_Battle(isReady);
        if (hasOffer && !isReady && IsActive)
            coAdReady = StartRoutine(WaitAdReady());
    }

    /// <summary>Takes the AP offer away while a dialog with its own lies over it.</summary>
    public void SetAPCanvasGroup(bool active)
    {
        if (active)
        {
            SetActiveAllObj();
            return;
        }
        coAdReady?.Stop();
        SetActiveAdButton_AP(false);
    }

    /// <summary>The server counts the day's videos by Japan's calendar.</summary>
    static DateTime DateInJapan(DateTime time) => time.AddHours(9).Date;

    static void UpdateHaveShowAdCount()
    {
        if (AdDataManager.Get() is not { } ad || DateInJapan(GameTimer.Now) <= DateInJapan(SceneQuest.Option.adViewStartTime))
            return;
        ad.count = Setting(ServerSettingType.AdDailyCount);
        ad.battle_count = Setting(ServerSettingType.BattleDairyCount);
    }

    void SetActiveAdButton_AP(bool active) => button_AP.Node.Active = active && adRequireType == AdRequireType.AP;

    void SetActiveAdButton_Battle(bool active) =>
        button_BattleCount.Node.Active = active && adRequireType == AdRequireType.BattleCount;

    /// <summary>False, and the type stays, when there is nothing to offer.</summary>
    bool SetAdRequireType()
    {
        var offer = ChooseOffer();
        adRequireType = offer ?? adRequireType;
        return offer != null;
    }

    int GetBattleCount() => DailyTries.Left(partID);

    AdRequireType? ChooseOffer()
    {
        if (IsActiveMe_BattleCount())
            return AdRequireType.BattleCount;
        return AdDataManager.RestoresAp ? AdRequireType.AP : null;
    }

    bool IsActiveMe_BattleCount() => offersTries && AdDataManager.Get()?.battle_count > 0 && GetBattleCount() == 0;

    IEnumerator WaitAdReady()
    {
        AppLovinManager.RequestAdsIfNeed();
        yield return Wait.Until(() => AppLovinManager.IsLoadSucceedVideo(KindOf(adRequireType)));
        SetActiveAllObj();
    }

    void OnButton()
    {
        if (dialog.Exists())
            return;
        // AP comes back by itself, and the server gives none for a video once there is enough.
        if (ChooseOffer() != adRequireType)
        {
            SetActiveAllObj();
            return;
        }
        QuestSoundSystem.PlaySE(SeId.Select);
        CreateAdModal();
    }

    void CreateAdModal()
    {
        dialog = Templates.Load<AdShowModalUI>("Quest/AdShow");
        onClickBtn?.Invoke();
        var showedAd = adRequireType == AdRequireType.AP ? showedAdEvent_AP : showAdEvent_BattleCount;
        dialog?.Initialize(adRequireType, showedAd + SetActiveAllObj, maxChallengeNum, partID);
    }
}

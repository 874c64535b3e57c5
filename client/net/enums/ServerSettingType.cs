/*
 * Numbers the server's settings from 1 to 67 by their order alone.
 */
namespace KITRA.Network;

/// <summary>The settings by which the server tunes the client.</summary>
public enum ServerSettingType
{
    /// <summary>
    /// Only the first value is written out and each later one is one higher, so ApRecoveryHc is 2
    /// and PrivacyPolicyURL is 8. Inserting, removing or moving a name shifts all numbers after it.
    /// No name stands for 0, the default of the enum.
    /// </summary>
    ApRecoverySec = 1, ApRecoveryHc, ScRecoveryHc, ExpUpSc, BattleResetHc, ContactUsURL, TermsOfServiceURL, PrivacyPolicyURL,
    CardStoryGroupNum, CardStoryMinNum, FaqURL, SupportURL, ApCountByAd, AdDailyCount, AdThresholdAd, PaymentLaw, TransactionLaw,
    AppStoreURL, GooglePlayURL, SuggestionRateStar1, SuggestionRateStar2, SuggestionRateStar3, SubscriptionHcOnWeek,
    SubscriptionHcOnMonth, SubscriptionHcByContinue, SubscriptionBonusAp, SubscriptionBonusExp, TakeoverUrl, SignInWithApple,
    PresentLimitDays, NodeCostDiscountByBirthday, BattleDairyCount, ShareMessage, Question, HowToPlay, AboutApp, Others, Events,
    PlayCountByAd, GuerrillaSaleReset, DefaultIntroduction, DefaultShare, ShareImage, RevivalRelease,
    ExceedCostDiscountByBirthday, TermsOfServiceLastModified, SubCharacterRelease, IdfaOptInValid, SamsungUrl, ZuderIrirRelease,
    QooAppUrl, Vip2Release, WeekApRecoveryHc, PlayerDeleteDayCount, WeekQuestRelease, SignInWithAppleV2, LastModified,
    AllMetaHash, ChapterReleaseDatetime, WeekQuestSkipCost, WeekQuestSkipRelease, EventBattleSkipCost, EventBattleSkipRelease,
    /// <summary>
    /// ApiAssetValid is 67; a name added after it leaves the existing numbers alone.
    /// </summary>
    StoreModalRelease, OrvekStoreUrlIos, OrvekStoreUrlAndroid, ApiAssetValid,
}

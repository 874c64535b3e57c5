/*
 * Reads the monthly plan and trial status out of the shop data, and lists the benefits that the
 * VIP screens show. VipSettings is a snapshot: Update must run before its properties mean
 * anything, and again after a purchase. VipBenefit.All is one fixed table, but its texts, values
 * and release dates are looked up at each call, so they follow the current settings and language.
 */
namespace KITRA.Shop.Vip;

using KITRA.App;

/// <summary>What the VIP screens need of the shop: the monthly subscription, and how the player stands with its trial.</summary>
public sealed class VipSettings
{
    public ShopDataManager.LineupData? MonthlySubscriptionData { get; private set; }
    public SubscriptionFreeStatus Status { get; private set; } = SubscriptionFreeStatus.After;

    public void Update()
    {
        UpdateSubscriptionData();
        Status = (SubscriptionFreeStatus)ShopDataManager.GetSubscriptionFreeStatus();
    }

    void UpdateSubscriptionData()
    {
        // Goes from the VIP shops to the ids in their lineups and looks each id up again, which
        // may give null; the search below allows for that.
        var lineups = ShopDataManager
            .GetByShopType((int)ShopType.Vip)
            .Where(shop => shop.MasterData != null)
            .SelectMany(shop => shop.Data?.lineup ?? [])
            .Select(lineup => ShopDataManager.GetLineup(lineup.id))
            .ToList();
        // With no lineups at all the last plan is kept; with some but no valid monthly one, Find
        // returns null and clears it.
        if (lineups.Count > 0)
            MonthlySubscriptionData = lineups.Find(lineup =>
                lineup?.Data?.IsValidProduct() == true && lineup.MasterData?.subscription_type == (int)SubscriptionType.Month
            );
    }

    /// <summary>The plan runs, but was cancelled: it does not renew.</summary>
    public static bool IsEnding(ShopDataManager.LineupData? plan) =>
        plan is { IsOnGoing: true } && UserManager.IsSubscriptionStateCancel();

    /// <summary>
    /// A setting that is missing counts as 0.
    /// </summary>
    public static int Value(ServerSettingType setting) => ServerSettingManager.Get(setting)?.value ?? 0;
}

/// <summary>One benefit of VIP. The texts are keys; the value fills their placeholder.</summary>
public sealed record VipBenefit(
    string Name,
    string LineKey,
    string SentenceKey,
    int Picture,
    ServerSettingType? Release = null,
    Func<decimal>? Value = null
)
{
    /// <summary>In the order of the details dialog.</summary>
    public static readonly VipBenefit[] All =
    [
        new(
            "ZuderIrir",
            "SHOP_VIP_TOP_ZUDERIRIR_GRADEUP_CONTENT",
            "SHOP_VIP_MODAL_BENEFITS_ZUDERIRIR_SENTENCE",
            7,
            ServerSettingType.ZuderIrirRelease
        ),
        new("Shop", "SHOP_VIP_TOP_SHOP_GRADEUP_CONTENT", "SHOP_VIP_MODAL_BENEFITS_SHOP_SENTENCE", 6),
        new("LoginBonus", "SHOP_VIP_TOP_LOGINBONUS_GRADEUP_CONTENT", "SHOP_VIP_MODAL_BENEFITS_LOGINBONUS_SENTENCE", 1),
        new(
            "Gacha",
            "SHOP_VIP_TOP_GACHA_GRADEUP_CONTENT",
            "SHOP_VIP_MODAL_BENEFITS_GACHA_SENTENCE",
            8,
            ServerSettingType.Vip2Release
        ),
        new(
            "Mission",
            "SHOP_VIP_TOP_MISSION_GRADEUP_CONTENT",
            "SHOP_VIP_MODAL_BENEFITS_MISSION_SENTENCE",
            9,
            ServerSettingType.Vip2Release
        ),
        new(
            "Battle",
            "SHOP_VIP_TOP_BATTLE_GRADEUP_CONTENT",
            "SHOP_VIP_MODAL_BENEFITS_BATTLE_SENTENCE",
            10,
            ServerSettingType.Vip2Release
        ),
        new(
            "WeekQuest",
            "SHOP_VIP_TOP_WEEKQUEST_GRADEUP_CONTENT",
            "SHOP_VIP_MODAL_BENEFITS_WEEKQUEST_SENTENCE",
            11,
            ServerSettingType.WeekQuestSkipRelease
        )
        {
            PageKey = "SHOP_VIP_TOP_DAILY_QUEST_SKIP_CONTENT",
        },
        new("Ap", "SHOP_VIP_TOP_AP_UP_CONTENT", "SHOP_VIP_MODAL_BENEFITS_AP_UP_SENTENCE", 2, Value: () =>
            VipSettings.Value(ServerSettingType.SubscriptionBonusAp)
        ),
        new("Job", "SHOP_VIP_TOP_JOB_GRADEUP_CONTENT", "SHOP_VIP_MODAL_BENEFITS_JOB_SENTENCE", 4),
        new("JobDrop", "SHOP_VIP_TOP_JOB_DROP_UP_CONTENT", "SHOP_VIP_MODAL_BENEFITS_JOB_DROP_UP_SENTENCE", 5),
        new("Exp", "SHOP_VIP_TOP_EXP_UP_CONTENT", "SHOP_VIP_MODAL_BENEFITS_EXP_UP_SENTENCE", 3, Value: () =>
            VipSettings.Value(ServerSettingType.SubscriptionBonusExp) / 100m
        ),
    ];

    /// <summary>The line on the VIP page, where it differs from the title in the details.</summary>
    public string PageKey { get; init; } = LineKey;

    /// <summary>
    /// Without a Release setting the benefit is out at once. With one, it needs a readable date and
    /// starts at that very moment: a date of 10:00 counts at 10:00:00. A missing date means not
    /// released.
    /// </summary>
    public bool IsReleased =>
        Release is not { } setting || (ServerSettingManager.GetDateTime(setting, out var date) && GameTimer.Now >= date);
    /// <summary>
    /// D3 pads the number to three digits, so 7 gives 007 and 10 gives 010; image names must follow
    /// that.
    /// </summary>
    public string PicturePath => $"Vip/SpecialGift/VIP_BenefitDetails_{Picture:D3}_{SaveData.Language}";

    /// <summary>
    /// Value is called here, not when the table is built, so a setting of 150 for Exp gives 1.5 by
    /// its division by 100. Benefits without Value pass 0.
    /// </summary>
    public string Format(string key) => LocalizeManager.Format(key, Value?.Invoke() ?? 0);
}

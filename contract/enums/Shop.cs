namespace KITRA.Network;

/// <summary>The shops.</summary>
public enum ShopType
{
    RurerEdev = 1,
    Item,
    Exchange,
    Special,
    Vip,
    GuerillaSale,
}

/// <summary>The best-value mark of a lineup.</summary>
public enum ShopBestType
{
    None,
    Off,
    Bonus,
}

/// <summary>How a lineup is paid.</summary>
public enum ShopCostType
{
    Product = 1,
    Item,
    Free,
}

/// <summary>Background of a lineup tile.</summary>
public enum ShopLineupBackgroundType
{
    Normal = 1,
    Sale,
    RainbowPsyllium,
}

/// <summary>Period of a subscription product.</summary>
public enum SubscriptionType
{
    None,
    Week,
    Month,
}

/// <summary>State of the free trial of a subscription.</summary>
public enum SubscriptionFreeStatus
{
    Before,
    Going,
    After,
}

/// <summary>Kinds of time-limited sales.</summary>
public enum SaleType
{
    Normal = 1,
    GuerillaLose,
    GuerillaLvup,
    GuerillaAp,
    Custom,
    GuerillaGacha,
    Suggestion,
    GuerillaGachaExecution,
}

/// <summary>What tapping a sale icon does.</summary>
public enum SaleActionType
{
    None = 1,
    Shop,
    Modal,
}

/// <summary>Revenue steps (500, 1000, 2000, 5000, 10000) that the analytics hub reports as events.</summary>
public enum CustomeRevenue
{
    CustomeRevenue500 = 1,
    CustomeRevenue1000,
    CustomeRevenue2000,
    CustomeRevenue5000,
    CustomeRevenue10000,
}

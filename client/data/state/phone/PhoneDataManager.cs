namespace KITRA.Data;

using KITRA.Network.Response;

/// <summary>The last list of phone calls, and whether it has grown old.</summary>
public static class PhoneDataManager
{
    static DateTime lastCheckDate;

    public static Phone? Phone { get; private set; }

    // What has happened since the list came.
    public static bool IsOpenCardNode { get; set; }
    public static bool IsPlayScenario { get; set; }

    public static void Set(Phone? phone)
    {
        IsOpenCardNode = false;
        IsPlayScenario = false;
        Phone = phone;
    }

    public static void Reset()
    {
        Set(null);
        lastCheckDate = DateTime.MinValue;
    }

    /// <inheritdoc cref="ChatDataManager.IsNeedApi"/>
    public static bool IsNeedApi() =>
        Phone == null
        || IsOpenCardNode
        || IsPlayScenario
        || CallCollectionManager.HasNewer(ref lastCheckDate, phone: true, sns: false);
}

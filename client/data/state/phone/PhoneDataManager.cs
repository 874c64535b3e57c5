namespace KITRA.Data;

using KITRA.Network.Response;

/// <summary>The last list of phone calls, and whether it has grown old.</summary>
public static class PhoneDataManager
{
    static int version;

    public static Phone? Phone { get; private set; }

    public static void Set(Phone? phone)
    {
        version = ChatDataManager.ServerVersion;
        Phone = phone;
    }

    public static void Reset() => Set(null);

    /// <inheritdoc cref="ChatDataManager.IsNeedApi"/>
    public static bool IsNeedApi() => Phone == null || version != ChatDataManager.ServerVersion;
}

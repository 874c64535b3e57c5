namespace KITRA.Data;

using KITRA.Network.Response;

/// <summary>The last list of chats, and whether it has grown old.</summary>
public static class ChatDataManager
{
    static DateTime lastCheckDate;

    public static Chat? Chat { get; private set; }

    // What has happened since the list came.
    public static bool IsOpenCardNode { get; set; }
    public static bool IsPlayScenario { get; set; }
    public static bool IsGetNotice { get; set; }

    public static void Set(Chat? chat)
    {
        IsOpenCardNode = false;
        IsPlayScenario = false;
        IsGetNotice = false;
        Chat = chat;
    }

    public static void Reset()
    {
        Set(null);
        lastCheckDate = DateTime.MinValue;
    }

    /// <summary>The list must be fetched again.</summary>
    public static bool IsNeedApi() =>
        Chat == null
        || IsOpenCardNode
        || IsPlayScenario
        || IsGetNotice
        || CallCollectionManager.HasNewer(ref lastCheckDate, phone: false, sns: true);
}

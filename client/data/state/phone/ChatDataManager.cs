namespace KITRA.Data;

using KITRA.Network.Response;

/// <summary>The last list of chats, and whether it has grown old.</summary>
public static class ChatDataManager
{
    static int version;

    public static Chat? Chat { get; private set; }

    /// <summary>Of all rooms, the chats that were neither read nor marked as read.</summary>
    public static IEnumerable<Chat.TimelineList.Chat> Unread =>
        (Chat?.timeline_list ?? []).SelectMany(room => room.chat ?? []).Where(chat => chat is { is_clear: 0, is_skip: 0 });

    /// <summary>Of the player's calls and chats on the server, as its last answers told.</summary>
    public static int ServerVersion { get; set; }

    public static void Set(Chat? chat)
    {
        version = ServerVersion;
        Chat = chat;
    }

    public static void Reset() => Set(null);

    /// <summary>The list has been marked here, whatever the server will answer: the next visit asks it again.</summary>
    public static void Doubt() => version = -1;

    /// <summary>The list must be fetched again.</summary>
    public static bool IsNeedApi() => Chat == null || version != ServerVersion;
}

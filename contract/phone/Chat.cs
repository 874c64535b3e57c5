namespace KITRA.Network.Response;

/// <summary>The messenger: the rooms with their chats, and what can be read again.</summary>
public partial class Chat : ResponseBase
{
    public TimelineList[]? timeline_list;
    public HistoryList[]? history_list;

    public HistoryList? GetHistory(int roomId) => history_list?.FirstOrDefault(x => x.id == roomId);

    public class HistoryList
    {
        public int id;
        public Chat[] chat = [];

        public Chat? GetChat(int collectionId) => chat.FirstOrDefault(x => x.id == collectionId);

        public class Chat
        {
            public int id,
                sort_no,
                is_get,
                is_clear,
                is_lock;
        }
    }
}

namespace KITRA.Network.Response;

public partial class Chat
{
    /// <summary>One room: its chats in order and the one it stands at.</summary>
    public class TimelineList
    {
        const int Unread = 0,
            Read = 2;

        public int id,
            current_collection_id,
            status;
        public string last_message = "";
        public Chat[]? chat;

        public bool IsAlreadyRead => status is 2 or 3;

        public void SortChat()
        {
            if (chat != null)
                chat = [.. chat.OrderBy(x => x.sort_no)];
        }

        /// <summary>The chat to read next; at the end of the room the last one.</summary>
        public Chat? GetCurrent()
        {
            if (chat is not { Length: > 0 })
                return null;
            SortChat();
            var at = IndexOf(current_collection_id);
            if (at < 0)
                return chat[0];
            return chat[IsAlreadyRead ? Math.Min(at + 1, chat.Length - 1) : at];
        }

        /// <summary>Those before the current one count too: a notice may have led past them.</summary>
        public int GetUnreadNum() => chat?.Count(x => x.is_clear == 0) ?? 0;

        public Chat? GetPreviouslyChat(Chat? current)
        {
            current ??= GetCurrent();
            var at = current == null || chat == null ? -1 : Array.IndexOf(chat, current);
            return at > 0 ? chat![at - 1] : null;
        }

        /// <summary>Marks the current chat as read and moves the room on.</summary>
        public void NextChat()
        {
            if (GetCurrent() is not { } current)
                return;
            current.is_clear = 1;
            var next = chat![Math.Min(Array.IndexOf(chat, current) + 1, chat.Length - 1)];
            status = next.id == current_collection_id ? Read : Unread;
            current_collection_id = next.id;
        }

        public Chat? GetChat(int collectionId) => chat?.FirstOrDefault(x => x.id == collectionId);

        public bool IsInclude(int collectionId) => GetChat(collectionId) != null;

        public int GetLastChatId() => chat?.FirstOrDefault(x => x.is_clear == 0)?.id ?? -1;

        int IndexOf(int collectionId) => Array.FindIndex(chat!, x => x.id == collectionId);

        public class Chat
        {
            public int id,
                sort_no,
                is_clear,
                is_skip;
        }
    }
}

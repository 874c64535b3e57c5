namespace KITRA.Chat.Room.History;

using KITRA.Common;
using KITRA.Phone;
using VemraUtil.Animation;

/// <summary>All chats of a room in the story's order, to be read again.</summary>
public sealed class HistoryListViewController : UIBase
{
    public required HistoryListItem rowTemplate;

    /// <summary>Where the how-to-get dialog opens.</summary>
    [Runtime]
    public Node? modalParent;

    readonly List<HistoryListItem> items = [];
    int roomId;

    public Action<int>? OnClickHistoryItem { get; set; }
    public bool IsCloseReq { get; set; }
    public bool IsOpened { get; private set; }

    /// <summary>Ends when <see cref="IsCloseReq"/> is set; the list stays until <see cref="Close"/>.</summary>
    public IEnumerator Open(int roomId, AnimationInOut? anmInOut)
    {
        this.roomId = roomId;
        IsCloseReq = false;
        IsOpened = false;
        Node.Active = true;
        UpdateList();
        yield return anmInOut?.In();
        IsOpened = true;
        yield return Wait.Until(() => IsCloseReq || !this.Exists());
    }

    public IEnumerator Close(AnimationInOut? anmInOut)
    {
        yield return anmInOut?.Out();
        IsOpened = false;
        SetActive(Node, false);
    }

    public void UpdateList()
    {
        items.ForEach(item => item.Node.Destroy());
        items.Clear();
        // "Mark all read" passed over them.
        var unread = (ChatDataManager.Chat?.timeline_list ?? [])
            .SelectMany(room => room.chat ?? [])
            .Where(chat => chat.is_skip != 0)
            .Select(chat => chat.id)
            .ToHashSet();
        foreach (var chat in (ChatDataManager.Chat?.GetHistory(roomId)?.chat ?? []).OrderBy(chat => chat.sort_no))
        {
            if (chat is { is_get: 0, is_clear: 0, is_lock: 0 } && !Collections.IsObtainable(chat.id))
                continue;
            if (Instantiate(rowTemplate, rowTemplate.Node.Parent) is not { } item)
                return;
            item.Node.Name = $"Past{items.Count + 1}";
            ListEntrance.Show(item.Node, items.Count);
            item.Init(chat.id, chat.is_get != 0, chat.is_clear != 0, chat.is_lock != 0, unread.Contains(chat.id), modalParent);
            item.OnClick = collectionId => OnClickHistoryItem?.Invoke(collectionId);
            items.Add(item);
        }
    }
}

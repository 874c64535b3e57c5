namespace KITRA.SceneChat;

using KITRA.Common.Loading;
using KITRA.Network.Api;
using KITRA.Tutorial;
using Timeline = KITRA.Network.Response.Chat.TimelineList;

// The rooms as the server has them, and the chat at which each one stands.
public sealed partial class SceneChat
{
    IEnumerator CharacterGetChat()
    {
        LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_CHAT_GETCHAT"));
        yield return FetchIfNeeded();
        TargetAccessManager.Send(SceneType.Chat, 0);
        LoadingManager.AddProgressCount();

        List<CharacterSetCurrentChatRequest.Colllection> chosen = [];
        foreach (var room in ChatDataManager.Chat?.timeline_list ?? [])
            if (ChooseCurrentChat(room, PlayStartCollectionId) is > 0 and var id)
            {
                room.current_collection_id = id;
                chosen.Add(new() { id = id });
            }
        if (chosen.Count > 0)
        {
            LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_CHAT_SETCURRENT"));
            yield return new CharacterSetCurrentChat { post_data = { colllection = [.. chosen] } }.Send(QueueType.Less);
            yield return new CharacterGetChat().Send(QueueType.Less);
        }
        LoadingManager.AddProgressCount();

        if (IsFirstLesson)
            MoveToFront(room => room.id == TutorialRoomId);
        if (TutorialManager.IsTutorial(TutorialType.PeekChat, TutorialStep.Start))
            MoveToFront(room => room.chat is { Length: > 0 } && ResponseCache.GetMasterSnsRoom(room.id) is { IsNozoki: true });
    }

    static IEnumerator FetchIfNeeded()
    {
        if (!ChatDataManager.IsNeedApi())
            yield break;
        if (NetworkManager.ExistQueue<CharacterGetChat>())
            yield return Wait.While(NetworkManager.ExistQueue<CharacterGetChat>);
        else
            yield return new CharacterGetChat().Send(async: false);
    }

    /// <summary>The chat to which a room should move; below 1 if it stays. A chat that is half read is never left.</summary>
    public static int ChooseCurrentChat(Timeline room, int startId)
    {
        if (room is { current_collection_id: 0, chat.Length: > 0 })
            return startId > 0 && room.IsInclude(startId) ? startId : room.GetLastChatId();
        var isCurrentClear = room.GetChat(room.current_collection_id) is { is_clear: 1 };
        if (startId < 1 || !room.IsInclude(startId))
            return room.IsAlreadyRead || isCurrentClear ? room.GetLastChatId() : 0;
        var canMove = room.status == (int)ChapterStatus.Unread || isCurrentClear;
        return canMove && room.GetChat(startId) is { is_clear: 0 } ? startId : 0;
    }

    /// <summary>
    /// Marks a room's current chat as read and moves on to an unread one, perhaps an earlier: notices can lead to a later chat
    /// first. Once all are read, the room stands at its end.
    /// </summary>
    public static void MoveOn(Timeline room)
    {
        room.NextChat();
        if (room.GetCurrent() is not { is_clear: not 0 })
            return;
        var unread = room.GetLastChatId();
        room.current_collection_id = unread > 0 ? unread : room.chat![^1].id;
        room.status = (int)(unread > 0 ? ChapterStatus.Unread : ChapterStatus.AlreadyRead);
    }

    static void MoveToFront(Func<Timeline, bool> match)
    {
        if (ChatDataManager.Chat is { timeline_list: { } rooms } chat && rooms.FirstOrDefault(match) is { } first)
            chat.timeline_list = [first, .. rooms.Where(room => room != first)];
    }
}

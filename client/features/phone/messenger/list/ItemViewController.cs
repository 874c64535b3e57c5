namespace KITRA.Chat.Top;

using KITRA.Adv.Data;
using KITRA.Common;
using KITRA.Common.Bonds;
using KITRA.Network.Response;
using KITRA.Phone;
using Timeline = KITRA.Network.Response.Chat.TimelineList;

/// <summary>One room in the list: faces, name, the last message and how much is unread.</summary>
public sealed class ItemViewController : UIBase
{
    const float PopSeconds = .3f;

    public required Button button;
    public required RowLook look;
    public required ChatIcon icon;
    public required Node goBadgeRoot,
        goArrow,
        goNozokiRoot,
        transTutorialMask;
    public required Text textBadgeNum,
        textRoomName,
        textMessage;
    public required BondsViewController bonds;
    public Color colorUnread,
        colorRoomNameOrig;

    MasterSnsRoom.List.Character[] leftCharacters = [];

    public Action<ItemViewController>? OnSelect { get; set; }
    public string ScenarioCode { get; private set; } = "";
    public Timeline TimelineData { get; private set; } = new();
    public Timeline.Chat? CurrentChat { get; private set; }
    public MasterSnsRoom.List? MasterSnsRoom { get; private set; }
    public int UnreadNum { get; private set; }
    public Node? TransNozoki => goNozokiRoot is { Active: true } ? goNozokiRoot : null;

    public void Init(Timeline entry)
    {
        TimelineData = entry;
        MasterSnsRoom = ResponseCache.GetMasterSnsRoom(entry.id);
        if (MasterSnsRoom is not { } room)
            return;
        leftCharacters = [.. room.character.Where(member => member is { character_id: not 0, is_right: 0 })];
        var bond = leftCharacters is [var only] ? CharacterManager.GetById(only.character_id) : null;
        bonds.Node.Active = bond != null;
        bonds.Set(bond);
        look.SetPerson(bond?.CharaNo ?? 0);
        goNozokiRoot.Active = room.IsNozoki;
        SetButtonListener(button, () =>
        {
            SePlayer.PlaySE(SeId.Select, false);
            OnSelect?.Invoke(this);
        });
        UpdateInfo();
        SetUserIcon(room);
        SetRoomName(room);
        SetLastMessage();
    }

    public void UpdateInfo()
    {
        CurrentChat = TimelineData.GetCurrent();
        if (CurrentChat == null || Chat.GetScenarioCode(CurrentChat.id) is not { } code)
            return;
        ScenarioCode = code;
        UnreadNum = TimelineData.GetUnreadNum();
        var isRead = CurrentChat.is_clear != 0 && CurrentChat.id == TimelineData.current_collection_id;
        ShowBadge(UnreadNum);
        textRoomName.Color = isRead ? colorRoomNameOrig : colorUnread;
        look.SetLit(!isRead);
    }

    void ShowBadge(int count)
    {
        goBadgeRoot.Active = count != 0;
        goArrow.Active = count == 0;
        textBadgeNum.Value = $"{count:#,0}";
    }

    /// <summary>Shows the count that the room had until now, and lets it swell and vanish.</summary>
    public void PopBadge(int count, float delay)
    {
        if (UnreadNum > 0 || goBadgeRoot is not { } badge)
            return;
        ShowBadge(count);
        Tween
            .Run(badge, share => badge.Scale = new((1 - share) * (1 + 2.5f * share)), PopSeconds, delay: delay)
            .OnFinished(() =>
            {
                badge.Scale = new(1);
                ShowBadge(UnreadNum);
            });
    }

    void SetUserIcon(MasterSnsRoom.List room)
    {
        var members = leftCharacters.Length == 1 ? leftCharacters : room.character;
        icon.Init([.. members.OrderBy(member => member.sort_no).Select(member => member.character_id).Distinct()]);
    }

    void SetRoomName(MasterSnsRoom.List room) => Show(textRoomName, room.title, 1, Sns.CountText(leftCharacters.Length));

    public void SetLastMessage()
    {
        var preview = Preview(TimelineData.last_message);
        if (preview == "" && TimelineData.GetCurrent() is { } chat)
            preview = ResponseCache.MetaGetData?.GetChat(chat.id)?.GetDefaultMessage(true, chat.is_skip != 0) ?? "";
        Show(textMessage, preview.Replace(@"\n", "\n"), 2, "");
    }

    /// <summary>The words for a room's last entry, which is a log entry as JSON or a line of a script; empty if it has none.</summary>
    public static string Preview(string lastMessage)
    {
        if (lastMessage == "")
            return "";
        try
        {
            return Json.Read<ChatData.LogBase>(lastMessage) switch
            {
                { type: ChatData.LogType.Message } entry => MasterChat.List.GetChatMessage(
                    $"{entry.charaId} {entry.message}",
                    true
                ),
                { type: ChatData.LogType.Image } => LocalizeManager.Get("CHAT_TOP_SEND_IMAGE"),
                { type: ChatData.LogType.Movie } => LocalizeManager.Get("CHAT_TOP_SEND_MOVIE"),
                { type: ChatData.LogType.Stamp } => LocalizeManager.Get("CHAT_TOP_SEND_STAMP"),
                _ => "",
            };
        }
        catch (System.Text.Json.JsonException)
        {
            return MasterChat.List.GetChatMessage(lastMessage, true);
        }
    }

    static void Show(Text? label, string text, int lines, string suffix)
    {
        if (label.Exists())
            label.Value = MessageUtility.GetEllipsis(
                text,
                label,
                label.Node.Size with
                {
                    X = label.Node.Width - label.FontSize,
                },
                lines,
                true,
                suffix
            );
    }
}

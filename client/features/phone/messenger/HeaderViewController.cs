namespace KITRA.Chat;

using KITRA.Adv.Data;
using KITRA.Common;
using KITRA.Phone;
using KITRA.SceneHome.UI;
using VemraUtil.Animation;

/// <summary>The messenger's header, over the list, a room or a room's past chats.</summary>
public sealed class HeaderViewController : AppHeader
{
    public required AnimationInOut anmInOutRoot,
        anmInOutUpperTab;
    public required Modal.Button buttonHistory,
        buttonAllRead;

    bool isInRoom;

    public Action? OnHistory { get; set; }
    public Action? OnAllRead { get; set; }
    public Node? TransHisoryBoxButton => buttonHistory.Node;

    protected override void OnCreate()
    {
        base.OnCreate();
        buttonHistory.SetButtonListener(() => OnHistory?.Invoke(), false);
        buttonAllRead.SetButtonListener(() => OnAllRead?.Invoke(), false);
        SetTop();
    }

    /// <summary>A room's name in one line, with the number of its members.</summary>
    public static void ShowRoomName(Text? label, Sns snsData)
    {
        if (label.Exists())
            label.Value = MessageUtility.GetEllipsis(
                snsData.headerName,
                label,
                label.Node.Size,
                1,
                false,
                snsData.RoomUserCountString
            );
    }

    public void SetTop()
    {
        ShowAppTop("HOME_APP_CHAT", SceneId.SceneChat);
        buttonHistory.Node.Active = false;
        buttonAllRead.Node.Active = true;
        ShowUnread();
        if (isInRoom)
            anmInOutUpperTab.Out();
        isInRoom = false;
    }

    /// <summary>"Mark all read" is grey while nothing is unread.</summary>
    public void ShowUnread() => buttonAllRead.ButtonInteractable = ChatDataManager.Unread.Any();

    public void SetTalk(Sns snsData, Action? actionBack, bool bIn)
    {
        isInRoom = true;
        buttonAllRead.Node.Active = false;
        ReturnTalkFromHistory(actionBack);
        ShowRoomName(title.TextTitle, snsData);
        title.SetNozoki(snsData.rightCharaId != 0);
        if (bIn)
            anmInOutUpperTab.In();
    }

    public void SetHistory(int roomId, Action actionBack)
    {
        var chats = ChatDataManager.Chat?.GetHistory(roomId)?.chat ?? [];
        buttonHistory.Node.Active = false;
        ShowUnlocked(chats.Count(chat => chat.is_clear != 0), chats.Length);
        ShowInnerScreen("HOME_APP_CHAT", actionBack);
    }

    public void ReturnTalkFromHistory(Action? actionBack)
    {
        buttonHistory.Node.Active = true;
        goUnlock.Active = false;
        ShowInnerScreen("HOME_APP_CHAT", actionBack);
    }

    /// <summary>Dims the buttons that lead out of a room, and takes no taps on them.</summary>
    public void SetWaysOutEnabled(bool flag)
    {
        SetButtonInteractable(title.ButtonBackScreen, flag);
        SetButtonInteractable(headerCommon.ButtonHome, flag);
    }

    /// <summary>Comes back after a picture has filled the screen.</summary>
    public void In() => anmInOutRoot.In(() => PhoneUIManager.Instance?.IsActiveUI = true);

    public void Out()
    {
        anmInOutRoot.Out();
        PhoneUIManager.Instance?.IsActiveUI = false;
    }
}

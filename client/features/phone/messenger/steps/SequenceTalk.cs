namespace KITRA.SceneChat.Sequence;

using KITRA.Adv;
using KITRA.Chat.Room;
using KITRA.Chat.Top;
using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Network.Api;
using VemraUtil.Scene;

/// <summary>A room's own chat.</summary>
public sealed class OptionTalk : OptionPlay
{
    /// <summary>The player comes back from a replay, so the history list is shown again.</summary>
    public bool bFromHistory;
}

/// <summary>A room is open and its current chat plays. The server hears of it when the player leaves.</summary>
public sealed class SequenceTalk : SequencePlay
{
    readonly TalkHistory talkHistory = new();

    protected override string MainScenarioCode => Played.scenarioCode;

    public override IEnumerator Execute()
    {
        if (option is not OptionTalk { topItemVC: { } item, scenarioCode: not "" } talk)
        {
            NextSeq((int)Sequence.RoomList);
            yield break;
        }
        Adv.Manager.ShowProgress(LocalizeManager.Get("LOADING_TEXT_CHAT_SETCURRENT"), 0, 3);
        yield return SendCurrentChat(item);
        LoadingManager.AddProgressCount();
        EnterRoom(item);

        var setting = CreateSetting();
        setting.transChatHisotyBoxButton = scene.header.TransHisoryBoxButton;
        talkHistory.Init(item.TimelineData);
        if (talkHistory.CurrentViewChat is { } previous)
            setting.prevChatScenarioCode = Network.Response.Chat.GetScenarioCode(previous.id) ?? "";
        scene.roomObj.TalkVC?.TalkHistory = talkHistory;
        if (talk.bFromHistory)
        {
            setting.WillFirstCommand = () => SceneManager.StartCoroutineByInstance(ChooseFromHistory());
            scene
                .roomObj
                .TalkVC
                ?.DidRestore = () => setting.IsPause = scene.roomObj.HistoryVC is { IsActive: true, IsCloseReq: false };
        }
        yield return Play(setting);
        // Whoever leaves is told nothing more about this room.
        if (!setting.IsChatEnd || setting.IsFinishRequest)
            yield break;
        SetClear(item);
        if (!SceneChat.IsFirstLesson && item.TimelineData.chat?.Any(chat => chat.is_clear == 0) == true)
            ToastCommonManager.SetToastCommon(LocalizeManager.Get("CHAT_NEXT_WAITS"));
    }

    void EnterRoom(ItemViewController item)
    {
        var room = scene.roomObj;
        var title = new Adv.Data.Sns
        {
            headerName = item.MasterSnsRoom?.title ?? "",
            rightCharaId = item.MasterSnsRoom is { IsNozoki: true } ? 1 : 0,
            scenarioCode = Played.scenarioCode,
        };
        scene.header.SetTalk(title, null, !room.IsOpen);
        if (!room.IsOpen)
            scene.topObj.AnmInOut?.Out();
        room.TalkVC?.Clear();
        SceneManager.StartCoroutineByInstance(SlideIn());
        room.WillOpen = sns => scene.header.SetTalk(sns, GoBack, false);
        room.WillClose = () =>
        {
            scene.topObj.AnmInOut?.In();
            scene.header.SetTop();
        };

        // The chat loads meanwhile.
        IEnumerator SlideIn()
        {
            using (new Hold(Off.Input))
                yield return room.In();
        }
    }

    static IEnumerator SendCurrentChat(ItemViewController item)
    {
        yield return new CharacterSetCurrentChat { post_data = { collection_id = item.TimelineData.current_collection_id } }.Send(
            async: false
        );
    }

    protected override IEnumerator TalkBack()
    {
        yield return FinishAndReport(false);
        LoadingManager.SetSimpleLoading(false);
        SetTouchEnable(false);
        using (new Hold(Off.BackKey))
            yield return scene.roomObj.Close();
        NextSeq((int)Sequence.RoomList);
    }

    protected override IEnumerator Report(bool bHistory) => API(bHistory);

    /// <param name="bHistory">A replay follows, so the room stays at this chat.</param>
    IEnumerator API(bool bHistory)
    {
        // A play that never showed the room has nothing to add to what the server has.
        if (Played.topItemVC is not { } item || advSetting?.chatData is not { } log || !scene.roomObj.IsOpen)
            yield break;
        ChatDataManager.Doubt();
        var timeline = item.TimelineData;
        var lastMessage = log.GetLastMessage();
        if (lastMessage != "")
            timeline.last_message = lastMessage;
        if (advSetting.IsChatEnd)
        {
            var end = new ScenarioEndRequest
            {
                scenario_value = [ScenarioValueFactory.ScenarioEndChatData(log)],
                last_message = lastMessage,
                progress = log.executeCommandId,
                // What "Mark all read" passed over stands here whole at once: only its replay counts as reading it.
                is_skip = item.CurrentChat?.is_skip ?? 0,
                select = TakenReplies(),
            };
            yield return Adv.Manager.ScenarioEndApi(Played.scenarioCode, end);
            SetClear(item);
            if (!bHistory)
                SceneChat.MoveOn(timeline);
            yield return SendCurrentChat(item);
        }
        else
        {
            if (item.CurrentChat is { is_clear: 0 })
                timeline.status = (int)ChapterStatus.Reading;
            var pause = new ScenarioBreakRequest
            {
                scenario_value = [ScenarioValueFactory.ScenarioBreakChatData(log)],
                last_message = lastMessage,
                progress = log.executeCommandId,
            };
            yield return Adv.Manager.ScenarioBreakApi(Played.scenarioCode, pause);
        }
        item.UpdateInfo();
        item.SetLastMessage();
    }

    static void SetClear(ItemViewController item)
    {
        if (item.CurrentChat is not { } chat)
            return;
        chat.is_clear = 1;
        SetClearHistory(chat.id);
    }

    static void SetClearHistory(int collectionId) =>
        ChatDataManager
            .Chat?.history_list?.Select(room => room.GetChat(collectionId))
            .FirstOrDefault(chat => chat != null)
            ?.is_clear = 1;
}

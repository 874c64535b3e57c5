namespace KITRA.Chat.Room;

using System.Numerics;
using KITRA.Adv;
using KITRA.Adv.Data;
using KITRA.Common.Loading;
using VemraUtil.Scene;

// What was written before: this chat's earlier entries, and older chats above them.
public sealed partial class TalkViewController : IWheel
{
    const float HistoryUpdateHeight = 128,
        PullToLoad = 20;

    public required Group cgLoading;

    Routine? loadingOlder;

    /// <summary>Null for a replay and in a story, which begin with an empty list.</summary>
    public TalkHistory? TalkHistory { get; set; }
    public Action? DidRestore { get; set; }

    bool CanLoadPrev => TalkHistory?.OlderChat != null && loadingOlder is not { IsRunning: true };

    /// <summary>Shows what the chat has posted so far and moves its script on to there.</summary>
    public IEnumerator Restore()
    {
        if (TalkHistory != null && Main is { script: { } script } main)
        {
            var log = ChatLogs.Load(main.scenarioCode);
            if (TalkHistory.GetCurrentChat() is { is_skip: not 0 })
            {
                log ??= new() { snsData = snsData };
                yield return ChatLogs.CreateChatLog(script, log, main);
            }
            if (log != null)
            {
                main.PlaySetting.chatData = log;
                yield return _Restore(main, log);
                if (script.GetById(log.executeCommandId) is { } last)
                    script.Progress = Math.Max(script.Progress, script.IndexOf(last));
            }
            yield return RestorePrevChat();
            scrollRect.VerticalPosition = 0;
        }
        DidRestore?.Invoke();
    }

    static IEnumerator _Restore(Main main, ChatData.Data chatData)
    {
        foreach (var entry in Enumerable.Reverse(chatData.logs).ToArray())
            if (ChatLogs.Repost(main, entry) is { } post)
                yield return post;
    }

    /// <summary>Puts the chat that the timeline has come back to above all entries, without moving what is in view.</summary>
    IEnumerator RestorePrevChat()
    {
        if (
            TalkHistory?.CurrentViewChat is not { } chat
            || Main is not { } main
            || Network.Response.Chat.GetScenarioCode(chat.id) is not { } code
        )
            yield break;
        var fetch = ChatLogs.Fetch(code, chat);
        yield return fetch;
        if (!this.Exists() || Main != main || fetch.Result<ChatData.Data>() is not { } log)
            yield break;

        var ownRoom = snsData;
        var ownCode = main.scenarioCode;
        var height = Content.Height;
        // Its entries take their members and their purchase records from the older chat.
        snsData = log.snsData is { users.Count: > 0 } ? log.snsData : ownRoom;
        main.scenarioCode = code;
        try
        {
            yield return AddSeparator(CurrentId + 1, true, true);
            yield return _Restore(main, log);
        }
        finally
        {
            snsData = ownRoom;
            main.scenarioCode = ownCode;
        }
        Content.AnchoredPosition += new Vector2(0, Content.Height - height);
    }

    void OnDrag(PointerEvent pointer)
    {
        scrollRect.OnDrag(pointer);
        cgLoading.Alpha = CanLoadPrev ? Math.Clamp(-Content.AnchoredPosition.Y / HistoryUpdateHeight, 0, 1) : 0;
    }

    void OnEndDrag(PointerEvent pointer)
    {
        scrollRect.OnEndDrag(pointer);
        cgLoading.Alpha = 0;
        if (Content.AnchoredPosition.Y <= -PullToLoad)
            StartLoadPrev();
    }

    /// <summary>The list passes the wheel on when it has reached its end.</summary>
    public void OnWheel(PointerEvent e)
    {
        if (e.Wheel.Y > 0 && Content.AnchoredPosition.Y < 1)
            StartLoadPrev();
    }

    void StartLoadPrev()
    {
        if (CanLoadPrev && Main is { PlaySetting: var setting })
            loadingOlder = SceneManager.StartCoroutineByInstance(LoadPrev(setting));
    }

    IEnumerator LoadPrev(PlaySetting setting)
    {
        var wasPaused = setting.IsPause;
        TalkHistory?.CurrentViewChat = TalkHistory.OlderChat;
        setting.IsPause = true;
        LoadingManager.SetSimpleLoading(true);
        try
        {
            yield return RestorePrevChat();
            scrollRect.StopMovement();
        }
        finally
        {
            LoadingManager.SetSimpleLoading(false);
            setting.IsPause = wasPaused;
        }
    }
}

namespace KITRA.Adv.Commands;

/// <summary>What all rows share that post something in a chat.</summary>
public abstract class SnsPost : Base
{
    /// <summary>Seconds after a bubble. Before the next one somebody types, see <see cref="Chat.Room.TalkViewController"/>.</summary>
    public const float Pause = 1.5f;

    public int commandId;

    /// <summary>0 is the player.</summary>
    public int charaId;
    public string name = "";

    /// <summary>Seconds still to wait after the latest bubble.</summary>
    float pause;

    protected string ShownName => Adv.Message.ReplaceName(InScriptLanguage(name));

    public override void SetCommand(Command cmd)
    {
        commandId = cmd.id;
        charaId = ArgNextInt(cmd);
        ArgSkip();
        name = ArgNext(cmd);
    }

    protected abstract IEnumerator Post(bool bFirstMessage);

    protected abstract void Record(Data.ChatData.Data chatData);

    public override IEnumerator Exec()
    {
        yield return Post(
            main.CurrentSnsTalkVC?.GetSide(charaId) == Chat.Room.TalkSide.Left && Setting.chatData is { IsFirstMessage: true }
        );
        // Before the pause: whoever leaves the room in it has seen the bubble, and with the last one has read the chat.
        if (Setting.chatData is { } chatData)
            yield return ExecForChatLog(chatData);
        if (main.script?.NextCommand is { commandName: "sns_end" })
            Setting.IsChatEnd = true;
        if (pause > 0)
            yield return main.WaitForSecondsForChat(pause);
    }

    public override IEnumerator ExecForChatLog(Data.ChatData.Data chatData)
    {
        chatData.executeCommandId = commandId;
        Record(chatData);
        yield break;
    }

    /// <summary>Nobody types while "Auto" is on, so the bubble itself has to leave time to read it.</summary>
    float PauseAfter(string text) =>
        menu?.CurrentAutoPlayType == AutoPlayType.Normal ? Math.Max(Pause, ReadingPace.SecondsFor(text)) : Pause;

    /// <summary>Logs one bubble and has the room add it under the next id, after the pause that the one before it asked for.</summary>
    protected IEnumerator AddBubble(
        string logName,
        string logText,
        bool bWait,
        bool bRestore,
        Func<Chat.Room.TalkViewController, int, IEnumerator> add
    )
    {
        if (main.CurrentSnsTalkVC is not { } talk)
            yield break;
        if (pause > 0)
            yield return main.WaitForSecondsForChat(pause);
        if (!bRestore)
            menu?.AddLog(Menu.LogType.Chat, logName, logText, false);
        yield return add(talk, talk.CurrentId + 1);
        pause = bWait && !bRestore ? PauseAfter(logText) : 0;
    }

    /// <summary>The bubbles of a text. A restoring room inserts above the older ones, so it gets the last first.</summary>
    protected IEnumerable<string> LinesOf(string text, bool bRestore)
    {
        var lines = Adv.Message.SplitMessage(Adv.Message.ReplaceName(text)).Where(line => line != "");
        return bRestore ? lines.Reverse() : lines.TakeWhile((_, index) => index == 0 || menu is not { IsSkip: true });
    }
}

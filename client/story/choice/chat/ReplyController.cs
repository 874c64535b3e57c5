namespace KITRA.Adv.Select.Chat;

/// <summary>Offers one block in a chat's reply form, and posts the reply that is taken.</summary>
public abstract class ReplyController(Manager manager, Main player)
{
    protected readonly Main main = player;
    readonly KITRA.Chat.Room.TalkViewController talkVC = player.CurrentSnsTalkVC!;
    Data? selectedData;

    protected abstract void Init(KITRA.Chat.Room.InputForm form, Info selectInfo);

    /// <summary>Adds the player's bubble to the chat's record and to the room.</summary>
    protected abstract IEnumerator Post(Commands.ISelect answer, Adv.Data.ChatData.Data? chatData);

    protected virtual IEnumerator AfterFormHasRisen()
    {
        yield break;
    }

    public IEnumerator Execute(Info selectInfo)
    {
        Init(talkVC.inputForm, selectInfo);
        talkVC.inputForm.OnSelect = OnSelect;
        yield return talkVC.StartSelect();
        if (talkVC.inputForm.FirstReply is { } first)
            FocusRing.StartAt(first);
        yield return AfterFormHasRisen();
        while (selectedData == null && !main.IsCommandAbort)
            yield return null;
        if (main.IsCommandAbort)
            yield break;
        var chatData = main.PlaySetting.chatData;
        // The script stands on the branch's label by now; a reopened chat goes on after it.
        chatData?.executeCommandId = manager.currentScript?.CurrentCommand?.id ?? 0;
        using (new Hold(Off.Taps))
        {
            // Whoever has scrolled up to look something up would see neither the answer nor what comes of it.
            if (talkVC.IsWaitSelect())
                yield return talkVC.ScrollToEnd();
            yield return Post(selectedData!.cmd, chatData);
            yield return talkVC.EndSelect(false);
        }
        yield return main.WaitForSecondsForChat(Commands.SnsPost.Pause);
    }

    void OnSelect(Data data) => talkVC.StartRoutine(Take(data));

    IEnumerator Take(Data data)
    {
        var take = manager.OnSelect(data);
        yield return take;
        if (take.Result<bool>())
            selectedData = data;
    }
}

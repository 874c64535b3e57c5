namespace KITRA.Adv.Commands;

using KITRA.Common;

/// <summary>Posts centred lines that nobody has written.</summary>
public sealed class SnsMessage : SnsPost
{
    public string text = "";

    public override void SetCommand(Command cmd)
    {
        commandId = cmd.id;
        text = MessageUtility.ReplaceSpace(ArgNext(cmd));
    }

    protected override IEnumerator Post(bool bFirstMessage) => ExecuteMessage(true, false);

    protected override void Record(Data.ChatData.Data chatData) => chatData.AddStageDirection(text);

    public IEnumerator ExecuteMessage(bool bWait, bool bRestore)
    {
        foreach (var line in LinesOf(MessageUtility.SplitByLanguage(text), bRestore))
            yield return AddBubble("", line, bWait, bRestore, (talk, id) => talk.AddStageDirection(id, line, bRestore));
    }
}

namespace KITRA.Adv.Commands;

using KITRA.Common;

/// <summary>Posts text bubbles.</summary>
public sealed class SnsText : SnsPost
{
    public string text = "";
    public bool bReaded;

    public override void SetCommand(Command cmd)
    {
        base.SetCommand(cmd);
        text = MessageUtility.ReplaceSpace(ArgNext(cmd));
        bReaded = ArgNextBool(cmd);
    }

    protected override IEnumerator Post(bool bFirstMessage) => ExecuteText(true, false, bFirstMessage);

    protected override void Record(Data.ChatData.Data chatData) => chatData.AddMessage(charaId, name, text);

    public IEnumerator ExecuteText(bool bWait, bool bRestore, bool bFirstMessage)
    {
        foreach (var line in LinesOf(Adv.Message.ReplaceCallName(charaId, InScriptLanguage(text)), bRestore))
        {
            yield return AddBubble(ShownName, line, bWait && !bFirstMessage, bRestore, (talk, id) =>
                talk.AddMessage(id, charaId, ShownName, line, bReaded, bRestore, bFirstMessage)
            );
            bFirstMessage = false;
        }
    }
}

namespace KITRA.Adv.Commands;

/// <summary>Posts a stamp.</summary>
public sealed class SnsStamp : SnsPost
{
    public string image = "";

    public override void SetCommand(Command cmd)
    {
        base.SetCommand(cmd);
        image = ArgNext(cmd);
    }

    protected override IEnumerator Post(bool bFirstMessage) => ExecuteStamp(true, false, bFirstMessage);

    protected override void Record(Data.ChatData.Data chatData) => chatData.AddStamp(charaId, name, image);

    public IEnumerator ExecuteStamp(bool bWait, bool bRestore, bool bFirstMessage) =>
        AddBubble(ShownName, LocalizeManager.Get("ADV_LOG_STAMP"), bWait, bRestore, (talk, id) =>
            talk.AddStamp(id, charaId, ShownName, image, bRestore, bFirstMessage)
        );
}

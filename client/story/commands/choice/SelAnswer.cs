namespace KITRA.Adv.Commands;

/// <summary>One answer of a block; the last one shows them all.</summary>
public abstract class SelAnswer : Base, ISelect
{
    string keyword = "";

    public int CommandId { get; private set; }
    public string Label { get; private set; } = "";
    public string Text { get; protected set; } = "";
    public string GeneralImageId { get; protected set; } = "";
    public string CheckPoint { get; private set; } = "";

    protected bool IsLast =>
        main.script?.NextCommand?.commandName is var next
        && next != keyword
        && next is not ("sel_condition" or "if" or "else" or "endif");

    public override void SetCommand(Command cmd)
    {
        keyword = cmd.commandName;
        CommandId = cmd.id;
        Label = ArgNext(cmd);
        CheckPoint = cmd.Arg(5);
        main.SelectManager.AddCurrentSelect(this);
    }

    public override IEnumerator Exec()
    {
        if (IsLast)
            yield return main.SelectManager.ExecuteSelect(main);
    }

    public override IEnumerator ExecForChatLog(Data.ChatData.Data chatData)
    {
        if (IsLast)
            yield return main.SelectManager.ExecuteSelectForChatLog(main, chatData);
    }
}

namespace KITRA.Adv.Commands;

/// <summary>Opens a block of answers.</summary>
public abstract class StartSel(Select.Info.SelectType type) : Base
{
    bool bNeedAll,
        bTutorialSkip;
    int choiceNumber;

    public override void SetCommand(Command cmd)
    {
        bNeedAll = ArgNextBool(cmd);
        bTutorialSkip = ArgNextBool(cmd);
        choiceNumber = cmd.choiceNumber;
    }

    public override IEnumerator Exec()
    {
        main.SelectManager.InitSelect(type, choiceNumber, bNeedAll, bTutorialSkip);
        yield break;
    }

    public override IEnumerator ExecForChatLog(Data.ChatData.Data chatData)
    {
        bNeedAll = false;
        return Exec();
    }
}

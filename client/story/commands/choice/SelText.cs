namespace KITRA.Adv.Commands;

using KITRA.Common;

/// <summary>A written answer.</summary>
public sealed class SelText : SelAnswer
{
    public override void SetCommand(Command cmd)
    {
        base.SetCommand(cmd);
        Text = MessageUtility.ReplaceSpace(ArgNext(cmd).Replace(@"\n", "\n"));
    }

    public override IEnumerator Exec()
    {
        if (!IsLast)
            yield break;
        yield return base.Exec();
        if (main.script is { IsLineNext: true })
            main.Message.DropLine();
        else
            yield return main.Message.Out();
    }
}

namespace KITRA.Adv.Commands;

/// <summary>Opens a group of comparisons; unless one holds, the script goes on after the row's jump id.</summary>
public class If : Base
{
    public override void SetCommand(Command cmd)
    {
        main.Condition.Init(cmd.jumpId);
        Compare(cmd, isInGroup: true);
    }

    protected void Compare(Command cmd, bool isInGroup)
    {
        var value = Main.ParameterCode(ArgNext(cmd)) is { } code ? chapterData.parameter.Get(code) : 0;
        main.Condition.Add(value, (IfCondition)ArgNextInt(cmd), ArgNextInt(cmd));
        if (isInGroup && main.script?.NextCommand is { commandName: not "if_or" })
            main.Condition.Execute(main.script);
    }
}

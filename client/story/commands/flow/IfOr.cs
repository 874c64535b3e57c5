namespace KITRA.Adv.Commands;

/// <summary>Adds a comparison to the open group.</summary>
public sealed class IfOr : If
{
    public override void SetCommand(Command cmd) => Compare(cmd, main.script?.PrevCommand?.commandName is "if" or "if_or");
}

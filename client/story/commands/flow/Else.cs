namespace KITRA.Adv.Commands;

/// <summary>Ends the rows of a condition that held, and jumps over the others.</summary>
public sealed class Else : Base
{
    public override void SetCommand(Command cmd) => main.script?.JumpById(cmd.jumpId);
}

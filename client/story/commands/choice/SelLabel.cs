namespace KITRA.Adv.Commands;

/// <summary>Begins a branch. Answers jump past it; a branch that runs into it has ended and goes to the block's end.</summary>
public sealed class SelLabel : Base
{
    public override void SetCommand(Command cmd)
    {
        if (main.script?.JumpById(cmd.jumpId) == true)
            main.script.Progress--;
    }
}

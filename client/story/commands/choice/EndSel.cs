namespace KITRA.Adv.Commands;

/// <summary>Ends a block, or repeats one in which every answer must be given.</summary>
public sealed class EndSel : Base
{
    public override void SetCommand(Command cmd)
    {
        if (!main.SelectManager.IsAllSelected && main.script?.JumpByChoiceNumber(cmd.choiceNumber) == true)
            main.script.Progress--;
    }
}

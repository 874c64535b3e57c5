namespace KITRA.Adv.Commands;

/// <summary>Goes on after the nearest label of a name.</summary>
public sealed class Jump : Base
{
    public override void SetCommand(Command cmd) => main.script?.JumpByLabel(ArgNext(cmd), "label", 0);
}

namespace KITRA.Adv.Commands;

/// <summary>Waits for a screen effect that ends by itself.</summary>
public sealed class WaitDirection : Base
{
    DirectionId id;

    public override void SetCommand(Command cmd) => id = (DirectionId)ArgNextInt(cmd);

    public override IEnumerator Exec() => main.DirectionManager.WaitFor(id, main);
}

namespace KITRA.Adv.Commands;

/// <summary>Ends a screen effect; without an id, all.</summary>
public sealed class EndDirection : Base
{
    DirectionId id;

    public override void SetCommand(Command cmd) => id = (DirectionId)ArgNextInt(cmd);

    public override IEnumerator Exec()
    {
        if (id == DirectionId.None)
            main.DirectionManager.EndAll();
        else
            main.DirectionManager.End(id);
        yield break;
    }
}

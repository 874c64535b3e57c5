namespace KITRA.Adv.Commands;

/// <summary>Puts a condition, such as a price, on the next answer.</summary>
public sealed class SelCondition : Base
{
    public override void SetCommand(Command cmd) =>
        main.SelectManager.AddSelectCondition(ArgNext(cmd), ArgNextInt(cmd), ArgNextBool(cmd));
}

namespace KITRA.Adv.Commands;

/// <summary>Closes the item windows with a picture; without one, all.</summary>
public sealed class ItemOff : Base
{
    string image = "";

    public override void SetCommand(Command cmd) => image = ArgNextId(cmd);

    public override IEnumerator Exec() => main.ItemOff(image, WindowStillPos.Invalid);
}

namespace KITRA.Adv.Commands;

/// <summary>Opens an item window.</summary>
public sealed class ItemOn : Base
{
    string image = "";
    WindowStillSize size;
    WindowStillDepth depth;
    WindowStillPos pos;

    public override void SetCommand(Command cmd)
    {
        image = ArgNext(cmd);
        size = (WindowStillSize)ArgNextInt(cmd);
        depth = (WindowStillDepth)ArgNextInt(cmd);
        pos = (WindowStillPos)ArgNextInt(cmd);
    }

    public override IEnumerator Exec() => main.ItemOn(image, size, depth, pos);
}

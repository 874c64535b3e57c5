using System.Collections;

namespace KITRA.Adv.Commands;

/// <summary>Opens an item window.</summary>
public sealed class ItemOn : Base
{
    Data.ItemWindow window = null!;

    public override void SetCommand(Command cmd)
    {
        window = new()
        {
            image = ArgNext(cmd),
            size = (WindowStillSize)ArgNextInt(cmd),
            depth = (WindowStillDepth)ArgNextInt(cmd),
            pos = (WindowStillPos)ArgNextInt(cmd),
        };
        chapterData.itemWindows.Add(window);
    }

    public override IEnumerator Exec() => main.ItemOn(window.image, window.size, window.depth, window.pos);
}

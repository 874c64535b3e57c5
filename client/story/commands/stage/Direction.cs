namespace KITRA.Adv.Commands;

/// <summary>Starts a screen effect, and by default waits for one that ends by itself.</summary>
public sealed class Direction : Base
{
    DirectionId id;
    bool bWait,
        bBgOnly;
    float time,
        blurSize;
    Color color;
    CharaDisplayPos pos;

    public override void SetCommand(Command cmd)
    {
        id = (DirectionId)ArgNextInt(cmd);
        bWait = ArgNextBool(cmd, true);
        time = ArgNextFloat(cmd, -1);
        color = ArgNextColor(cmd, Color.Black);
        bBgOnly = ArgNextBool(cmd);
        blurSize = ArgNextFloat(cmd, 3);
        pos = (CharaDisplayPos)ArgNextInt(cmd, (int)CharaDisplayPos.Invalid);
    }

    public override IEnumerator Exec()
    {
        main.DirectionManager.Start(main, id, time, color, bBgOnly, blurSize, pos);
        if (bWait)
            yield return main.DirectionManager.WaitFor(id, main);
    }
}

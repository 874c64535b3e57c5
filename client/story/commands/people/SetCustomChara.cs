namespace KITRA.Adv.Commands;

/// <summary>Says which character, in which costume, an id stands for.</summary>
public sealed class SetCustomChara : Base
{
    public override void SetCommand(Command cmd)
    {
        var data = chapterData.character.GetOrCreate(ArgNext(cmd));
        data.charaNo = ArgNextInt(cmd);
        if (ArgNextInt(cmd) is > 0 and var bodyId)
            data.bodyId = bodyId;
    }
}

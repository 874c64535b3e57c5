namespace KITRA.Adv.Commands;

/// <summary>Says where a character stands when it next comes on or speaks.</summary>
public sealed class CharaPos : Base
{
    public override void SetCommand(Command cmd) => RecordOf(ArgNext(cmd)).displayPos = (CharaDisplayPos)ArgNextInt(cmd);
}

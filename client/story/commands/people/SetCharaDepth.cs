namespace KITRA.Adv.Commands;

/// <summary>Moves a character to the front; higher numbers are nearer.</summary>
public sealed class SetCharaDepth : Base
{
    const float ZPerDepth = -2;

    Data.Character.Data data = null!;

    public override void SetCommand(Command cmd)
    {
        data = RecordOf(ArgNext(cmd));
        data.posZ = ArgNextInt(cmd) * ZPerDepth;
    }

    public override IEnumerator Exec()
    {
        characterManager?.SetPosZ(data.id, data.posZ);
        yield break;
    }
}

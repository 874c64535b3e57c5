namespace KITRA.Adv.Commands;

/// <summary>Shows an emotion mark.</summary>
public sealed class CharaEffect : Base
{
    string id = "";
    FeelingType type;

    public override void SetCommand(Command cmd)
    {
        id = ArgNext(cmd);
        type = (FeelingType)ArgNextInt(cmd);
    }

    public override IEnumerator Exec()
    {
        characterManager?.SetEmoticon(id, type);
        yield break;
    }
}

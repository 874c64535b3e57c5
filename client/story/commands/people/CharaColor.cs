namespace KITRA.Adv.Commands;

/// <summary>Tints a character; without a colour it becomes a silhouette.</summary>
public sealed class CharaColor : Base
{
    Data.Character.Data data = null!;

    public override void SetCommand(Command cmd)
    {
        data = RecordOf(ArgNext(cmd));
        data.color = ArgNextColor(cmd, new Color(0, 0, 0, 0));
    }

    public override IEnumerator Exec()
    {
        characterManager?.SetColor(data.id, data.color);
        yield break;
    }
}

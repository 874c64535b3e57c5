namespace KITRA.Adv.Commands;

/// <summary>Takes a character off stage; without an id, everybody.</summary>
public sealed class CharaOff : Base
{
    string id = "";

    public override void SetCommand(Command cmd) => id = ArgNextId(cmd);

    public override IEnumerator Exec()
    {
        if (characterManager != null)
            yield return id == "" ? characterManager.OffAll(false) : characterManager.Off(id);
    }
}

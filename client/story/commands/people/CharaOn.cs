namespace KITRA.Adv.Commands;

/// <summary>Brings a character on stage.</summary>
public sealed class CharaOn : Base
{
    Data.Character.Data? data;

    public override void SetCommand(Command cmd) => data = chapterData.character.Get(ArgNext(cmd));

    public override IEnumerator Exec()
    {
        if (data != null && characterManager != null)
            yield return characterManager.On(data.id, data);
    }
}

namespace KITRA.Adv.Commands;

/// <summary>Puts out the aura behind a character's place.</summary>
public sealed class CharaAuraOff : Base
{
    string id = "";

    public override void SetCommand(Command cmd) => id = ArgNext(cmd);

    public override IEnumerator Exec()
    {
        if (chapterData.character.Get(id) is { } data)
            main.CharaAura.RemoveAura(data.displayPos);
        yield break;
    }
}

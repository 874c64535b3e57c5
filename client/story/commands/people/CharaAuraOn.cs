namespace KITRA.Adv.Commands;

/// <summary>Lights an aura behind the place where a character stands.</summary>
public sealed class CharaAuraOn : Base
{
    string id = "";
    CharaAuraType type;

    public override void SetCommand(Command cmd)
    {
        id = ArgNext(cmd);
        type = (CharaAuraType)ArgNextInt(cmd);
    }

    public override IEnumerator Exec()
    {
        if (chapterData.character.Get(id) is { } data)
            main.CharaAura.CreateAura(data.displayPos, type);
        yield break;
    }
}

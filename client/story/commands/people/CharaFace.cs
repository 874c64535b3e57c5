namespace KITRA.Adv.Commands;

/// <summary>Changes a character's face.</summary>
public sealed class CharaFace : Base
{
    string id = "",
        face = "";

    public override void SetCommand(Command cmd)
    {
        id = ArgNext(cmd);
        face = ArgNext(cmd);
        chapterData.character.Get(id)?.faceMotionName = face;
    }

    public override IEnumerator Exec()
    {
        characterManager?.PlayMotion(id, face, "", "", "");
        yield break;
    }
}

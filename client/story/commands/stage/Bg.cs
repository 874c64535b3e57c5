namespace KITRA.Adv.Commands;

/// <summary>Changes the background; everybody leaves first.</summary>
public class Bg : Base
{
    protected string bgId = "";
    float fadeTime;

    public override void SetCommand(Command cmd)
    {
        bgId = ArgNext(cmd);
        fadeTime = ArgNextFloat(cmd);
        chapterData.currentBgId = bgId;
    }

    public override IEnumerator Exec()
    {
        if (characterManager != null)
            yield return characterManager.OffAll(true);
        if (Setting.bgManager != null)
            yield return Setting.bgManager.Load(main.loader, bgId, fadeTime);
    }
}

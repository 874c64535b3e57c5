namespace KITRA.Adv.Commands;

using Sounds = Sound.Manager;

/// <summary>Fades the music out and holds it.</summary>
public sealed class PauseBgm : Base
{
    float fadeTime;

    public override void SetCommand(Command cmd) => fadeTime = ArgNextFloat(cmd);

    public override IEnumerator Exec()
    {
        Sounds.PauseBGM(fadeTime);
        yield break;
    }
}

namespace KITRA.Adv.Commands;

using Sounds = Sound.Manager;

/// <summary>Fades the music out and stops it.</summary>
public sealed class StopBgm : Base
{
    float fadeTime;

    public override void SetCommand(Command cmd) => fadeTime = ArgNextFloat(cmd);

    public override IEnumerator Exec()
    {
        Sounds.StopBGM(fadeTime, false);
        yield break;
    }
}

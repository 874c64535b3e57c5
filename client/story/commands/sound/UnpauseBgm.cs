namespace KITRA.Adv.Commands;

using Sounds = Sound.Manager;

/// <summary>Lets a held music go on.</summary>
public sealed class UnpauseBgm : Base
{
    float fadeTime;

    public override void SetCommand(Command cmd) => fadeTime = ArgNextFloat(cmd);

    public override IEnumerator Exec()
    {
        Sounds.UnPauseBGM(fadeTime);
        yield break;
    }
}

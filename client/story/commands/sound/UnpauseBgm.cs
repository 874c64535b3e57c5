using System.Collections;
using Sounds = Sound.Manager;

namespace KITRA.Adv.Commands;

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

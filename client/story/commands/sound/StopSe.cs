using System.Collections;
using Sounds = Sound.Manager;

namespace KITRA.Adv.Commands;

/// <summary>Ends a looping sound.</summary>
public sealed class StopSe : Base
{
    /// <summary>Rain or a murmuring hall must not break off like a cut tape.</summary>
    const float FadeSeconds = .3f;

    string soundId = "";

    public override void SetCommand(Command cmd)
    {
        soundId = ArgNext(cmd);
        chapterData.sound.loopSes[soundId] = false;
    }

    public override IEnumerator Exec()
    {
        Sounds.FadeOutSE(soundId, FadeSeconds);
        yield break;
    }
}

namespace KITRA.Adv.Commands;

using Sounds = Sound.Manager;

/// <summary>Ends a looping sound.</summary>
public sealed class StopSe : Base
{
    string soundId = "";

    public override void SetCommand(Command cmd) => soundId = ArgNext(cmd);

    public override IEnumerator Exec()
    {
        Sounds.FadeOutSE(soundId, PlaySe.FadeSeconds);
        yield break;
    }
}

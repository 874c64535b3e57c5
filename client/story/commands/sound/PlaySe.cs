namespace KITRA.Adv.Commands;

using Sounds = Sound.Manager;

/// <summary>Plays a sound, once or in a loop.</summary>
public sealed class PlaySe : Base
{
    /// <summary>Loops are rain, waves or a murmuring hall: they come and go with the curtain, not like a cut tape.</summary>
    internal const float FadeSeconds = .8f;

    string soundId = "";
    bool bLoop;

    public override void SetCommand(Command cmd)
    {
        soundId = ArgNext(cmd);
        bLoop = ArgNextBool(cmd);
    }

    public override IEnumerator Exec() =>
        main.WithClip(main.loader?.LoadSe(soundId), clip => Sounds.PlaySE(soundId, clip, bLoop, bLoop ? FadeSeconds : 0));
}

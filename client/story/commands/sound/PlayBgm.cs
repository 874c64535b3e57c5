namespace KITRA.Adv.Commands;

using Sound;
using Sounds = Sound.Manager;

/// <summary>Starts a music.</summary>
public sealed class PlayBgm : Base
{
    string soundId = "";
    bool bLoop;
    BgmFadeType fadeType;
    float fadeTime;

    public override void SetCommand(Command cmd)
    {
        soundId = ArgNext(cmd);
        bLoop = ArgNextBool(cmd, true);
        fadeType = (BgmFadeType)ArgNextInt(cmd, (int)BgmFadeType.CutInOut);
        fadeTime = ArgNextFloat(cmd);
    }

    public override IEnumerator Exec() =>
        main.WithClip(main.loader?.LoadBgm(soundId), clip => Sounds.PlayBGM(soundId, clip, fadeType, fadeTime, bLoop));
}

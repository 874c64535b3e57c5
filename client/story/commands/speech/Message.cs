using System.Collections;
using KITRA.Common;
using KITRA.SceneTouch.UI;

namespace KITRA.Adv.Commands;

/// <summary>Narration.</summary>
public sealed class Message : Speech
{
    public override void SetCommand(Command cmd)
    {
        name = ArgNext(cmd);
        text = MessageUtility.ReplaceSpace(ArgNext(cmd));
        ArgSkip(3);
        voiceId = ArgNextId(cmd);
        bCloseWindow = main.script?.IsSameChara("message", name) != true;
    }

    public override IEnumerator Exec() => Speak(0);

    protected override IEnumerator Prepare(int lineIndex)
    {
        characterManager?.SetSpeakers();
        main.Message.SetSpeaker(0);
        main.Message.SetFrameType(FrameType.StageDirection, TouchMessageBoxUI.SpriteKind.Center);
        yield break;
    }
}

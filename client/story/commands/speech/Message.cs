namespace KITRA.Adv.Commands;

using KITRA.Common;
using KITRA.SceneTouch.UI;

/// <summary>Narration.</summary>
public sealed class Message : Speech
{
    public override void SetCommand(Command cmd)
    {
        name = ArgNext(cmd);
        text = MessageUtility.ReplaceSpace(ArgNext(cmd));
        ArgSkip(3);
        voiceId = ArgNextId(cmd);
    }

    public override IEnumerator Exec() => main.CurrentPhoneVC is { } call ? SpeakInCall(call) : Speak(0);

    IEnumerator SpeakInCall(Phone.PhoneCallViewController call)
    {
        var line = Adv.Message.ReplaceName(InScriptLanguage(text));
        menu?.AddLog(Menu.LogType.Phone, "", line, false);
        yield return call.SetNarration(line, IsChoiceNext);
    }

    protected override IEnumerator Prepare(int lineIndex)
    {
        characterManager?.SetSpeakers();
        yield break;
    }

    protected override void DressBox()
    {
        main.Message.SetSpeaker(0);
        main.Message.SetFrameType(FrameType.StageDirection, TouchMessageBoxUI.SpriteKind.Center);
    }
}

namespace KITRA.Adv.Commands;

using KITRA.Common;
using Sounds = Sound.Manager;

/// <summary>One line of a call.</summary>
public sealed class PhoneText : Base
{
    /// <summary>0 is the player.</summary>
    public int charaNo;
    public string text = "",
        voiceId = "";

    public override void SetCommand(Command cmd)
    {
        charaNo = ArgNextInt(cmd);
        ArgSkip(2);
        text = MessageUtility.ReplaceSpace(ArgNext(cmd));
        ArgSkip();
        voiceId = ArgNextId(cmd);
    }

    public override IEnumerator Exec()
    {
        if (main.CurrentPhoneVC is not { } screen)
            yield break;
        var line = Adv.Message.ReplaceName(Adv.Message.ReplaceCallName(charaNo, MessageUtility.SplitByLanguage(text)));
        if (voiceId != "" && WantsVoice)
            yield return main.WithClip(main.loader?.LoadVoice(voiceId), clip => main.PlayVoice(voiceId, clip));
        var hasMoreLines = main.script?.Search(main.script.Progress + 1, "phone_text", 1) >= 0;
        var speaker = (charaNo > 0 ? ResponseCache.GetMasterCharacterFromNo(charaNo)?.title : null)
            ?? UserManager.GetCurrentUser()?.name
            ?? "";
        menu?.AddLog(Menu.LogType.Phone, speaker, line, false);
        yield return screen.SetMessage(charaNo, line, IsChoiceNext, hasMoreLines);
        Sounds.StopVoice();
    }
}

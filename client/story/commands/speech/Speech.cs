namespace KITRA.Adv.Commands;

using KITRA.Common;
using Sounds = Sound.Manager;

/// <summary>What all rows share that put lines into the message box.</summary>
public abstract class Speech : Base
{
    protected string name = "",
        text = "",
        voiceId = "";
    protected FrameType frameType;

    /// <summary>Reads name, text, frame and voice, which follow the first two arguments.</summary>
    protected void ReadLine(Command cmd)
    {
        name = ArgNext(cmd);
        text = MessageUtility.ReplaceSpace(ArgNext(cmd));
        frameType = (FrameType)ArgNextInt(cmd);
        voiceId = ArgNextId(cmd);
    }

    /// <summary>Brings on stage who speaks.</summary>
    protected abstract IEnumerator Prepare(int lineIndex);

    /// <summary>Gives the box the speaker's plate and frame, in the frame in which the words come: until then it holds the line before.</summary>
    protected abstract void DressBox();

    protected virtual void OnPageStart() { }

    protected virtual void OnPageFinish() { }

    /// <param name="charaNo">Whose name for the player stands in the text; 0 for the player's own name.</param>
    protected IEnumerator Speak(int charaNo, bool findsThoughts = true)
    {
        name = Adv.Message.ReplaceName(InScriptLanguage(name));
        text = InScriptLanguage(text);
        if (findsThoughts)
            text = Adv.Message.ChangePsychological(text, ref frameType);
        text = Adv.Message.ReplaceName(Adv.Message.ReplaceCallName(charaNo, text));
        var lines = Adv.Message.SplitMessage(text);
        for (var i = 0; i < lines.Length && lines[i] != ""; i++)
        {
            menu?.AddLog(Menu.LogType.AdvText, name, lines[i], false);
            yield return PlayLine(lines[i], i, bNextSelect: i == lines.Length - 1 && IsChoiceNext);
            if (main.IsCommandAbort)
                yield break;
        }
        Sounds.StopVoice();
    }

    IEnumerator PlayLine(string line, int index, bool bNextSelect)
    {
        var voice = index == 0 && voiceId != "" && WantsVoice ? main.loader?.LoadVoice(voiceId) : null;
        yield return Prepare(index);
        if (voice != null)
            yield return voice;
        if (main.IsCommandAbort)
            yield break;
        DressBox();
        void OnMessageStart(int page)
        {
            if (page == 0)
                main.PlayVoice(voiceId, voice?.GetAsset<AudioClip>());
            OnPageStart();
        }
        yield return main.Message.PlayMessage(
            name,
            line,
            OnMessageStart,
            OnPageFinish,
            false,
            bNextSelect,
            true,
            !bNextSelect && main.script is not { IsLineNext: true }
        );
    }
}

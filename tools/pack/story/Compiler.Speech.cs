namespace Pack.Story;

using Pack.Tables;

sealed partial class Compiler
{
    /// <summary>The frames of the message box, with the story player's numbers.</summary>
    enum Frame
    {
        Normal,
        Thought,
        Shout,
    }

    /// <summary>How often each voice sound has been heard.</summary>
    readonly Dictionary<string, int> said = [];

    Frame nextFrame;

    bool DirectSpeech(Cue cue)
    {
        if (cue is not { Name: "thought" or "shout", Words: [] })
            return false;
        if (Next is not Speech)
            throw Fault($"[{cue.Name}] stands directly before its line");
        nextFrame = cue.Name == "shout" ? Frame.Shout : Frame.Thought;
        return true;
    }

    void Say(Speech speech)
    {
        RevealPlace();
        // Sparkles last for one line.
        var endsSparkle = stage.Effects.Contains("sparkle");
        var who = speech.Speaker;
        var text = speech.Text;
        if (who == "card")
            ShowTitle(text);
        else if (who is "narration" or "letter" && stage.IsInChat)
            Emit("sns_message", text);
        else if (who == "narration")
            Emit("message", "", text);
        else if (who == "letter")
            Emit("message", "", text.With(part => $"<color=#FFE3A8>{part}</color>"));
        else if (who.Split('+') is [var first, var second])
            SayTogether(first, second, text);
        else if (stage.IsInChat)
            Emit("sns_text", NumberOf(who), "", NameOf(who), text);
        else if (stage.IsInCall)
            Speak("phone_text", NumberOf(who), "", who, text);
        else if (stage.Still is { } card)
            Speak("still_text", NumberOf(who), card.StartsWith(who + "_"), who, text);
        // An id without a record brings nobody on stage.
        else
            Speak("text", BringOn(who) ? NumberOf(who) : "V" + NumberOf(who), "", who, text);
        nextFrame = Frame.Normal;
        if (endsSparkle)
            EndEffect("sparkle");
    }

    void SayTogether(string first, string second, Words text)
    {
        OnStage(first).LastActive = line;
        OnStage(second).LastActive = line;
        BringOn(first);
        BringOn(second);
        var names = new Words("{0}・{1}", "{0} & {1}", "{0}、{1}", "{0}·{1}")
            .Put("{0}", NameOf(first))
            .Put("{1}", NameOf(second));
        Speak("text_2character", NumberOf(first), NumberOf(second), first, text, names);
    }

    void Speak(string keyword, object id, object second, string who, Words text, Words? name = null)
    {
        var voice = nextFrame == Frame.Thought ? null : Voices.InStory(scripts.Source, who, stage.FaceOf(who), text.en, said);
        var seenAt = stage.Pictured.TryGetValue(who, out var place) ? $"{(int)place}" : "";
        Emit(keyword, id, second, name ?? NameOf(who), text, (int)nextFrame, voice == null ? "" : Voices.IdOf(voice), seenAt);
        if (voice == null)
            return;
        script.VoiceFiles.Add(voice);
        Needs("sound/voice/" + Voices.IdOf(voice));
    }
}

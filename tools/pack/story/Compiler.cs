namespace Pack.Story;

using System.Globalization;
using Pack.Tables;

/// <summary>Turns one screenplay into rows. content/screenplay/README.md describes the cues.</summary>
sealed partial class Compiler(Scripts scripts, Script script)
{
    /// <summary>The story player puts the player's name where this stands.</summary>
    const string NameMark = "オナマエ";

    /// <summary>The player's keywords that have a behaviour, for raw rows.</summary>
    static readonly string[] keywords = """
        label jump if if_or else endif set_parameter exec_script go_scene wait wait_tap message text text_2character
        chara_on chara_off chara_pos chara_motion chara_face chara_effect chara_color chara_aura_on chara_aura_off
        set_chara_depth set_chara_bond set_custom_chara show_title item_on item_off bg bg_switch job_bg direction
        wait_direction end_direction still_on still_off still_anim still_anim_end_loop still_text movie_play play_bgm
        stop_bgm pause_bgm unpause_bgm play_se stop_se start_sel_text start_sel_stamp sel_text sel_stamp sel_condition
        sel_label end_sel sns_start sns_end sns_add_user sns_text sns_stamp sns_image sns_movie sns_message
        sns_read_speed sns_readed sns_separator phone_start phone_text phone_end
        """.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);

    int position;
    int line;

    List<Entry> Entries => script.Play.Entries;
    Entry? Next => Entries.ElementAtOrDefault(position);

    public Script Run()
    {
        CompileBlock();
        if (Next is { } stray)
            throw script.Play.Fault(
                stray.Line,
                stray is Cue cue ? $"[{cue.Name}] closes nothing" : "this answer belongs to no [choice]"
            );
        if (stage.IsInCall)
            throw Fault("the call has no [hang_up]");
        if (stage.IsInChat)
            Emit("sns_end");
        DropLastFade();
        return script;
    }

    /// <summary>The curtain ends each story, and closes over the stage rather than over the dark.</summary>
    void DropLastFade()
    {
        var last = script.Rows.FindLastIndex(static row => row.Keyword is not ("stop_bgm" or "stop_se" or "wait"));
        if (
            last > 0
            && script.Rows[last] is { Keyword: "direction", Args: [var effect, ..] }
            && effect == $"{EffectNumber("fade_out")}"
        )
            script.Rows.RemoveAt(last);
    }

    /// <summary>Compiles up to the next answer, or the cue that closes a block.</summary>
    void CompileBlock()
    {
        while (Next is not (null or Answer or Cue { Name: "end" or "else" or "endif" }))
            if (Take() is var entry && entry is Speech speech)
                Say(speech);
            else if (
                entry is Cue cue
                && !(
                    DirectFlow(cue)
                    || DirectPeople(cue)
                    || DirectScenery(cue)
                    || DirectSound(cue)
                    || DirectSpeech(cue)
                    || DirectPhone(cue)
                )
            )
                throw Fault($"there is no cue [{string.Join(' ', [cue.Name, .. cue.Words])}]");
    }

    Entry Take()
    {
        line = Entries[position].Line;
        return Entries[position++];
    }

    InvalidDataException Fault(string what) => script.Play.Fault(line, what);

    ScriptRow Emit(string keyword, params object[] args)
    {
        script.Rows.Add(
            new(
                keyword,
                [.. args.Select(arg => arg is Words text ? Join(text) : Convert.ToString(arg, CultureInfo.InvariantCulture)!)]
            )
        );
        return script.Rows[^1];
    }

    /// <summary>Notes that the last row needs a file.</summary>
    void Needs(string name, NeedKind kind = NeedKind.Bundle) =>
        script.Needs.Add(new(kind, kind == NeedKind.Bundle ? name.ToLowerInvariant() : name, script.Rows[^1], line));

    /// <summary>Adds a record for the server to keep, and returns its code.</summary>
    string AddCheckPoint(string kind, int cost = 0, int lp = 0)
    {
        var code = kind + (script.CheckPoints.Count(point => point.kind == kind) + 1);
        script.CheckPoints.Add(new(kind, code, cost, lp));
        return code;
    }

    static string Join(Words text) =>
        string.Join('@', text.InAll().Select(part => part.Replace("@", "@@").Replace("{player}", NameMark)));

    /// <summary>The index of a word among those that may stand in its place.</summary>
    int OneOf(string word, params string[] choices) =>
        Array.IndexOf(choices, word) is >= 0 and var index
            ? index
            : throw Fault($"\"{word}\" is none of: {string.Join(' ', choices)}");

    int Amount(string word) =>
        int.TryParse(word, out var number) && number > 0 ? number : throw Fault($"\"{word}\" is no amount");

    float Seconds(string word) =>
        float.TryParse(word, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out var seconds)
            ? seconds
            : throw Fault($"\"{word}\" is no number of seconds");

    int NumberOf(string who) =>
        scripts.Cast.FindIndex(person => person.Id == who) is >= 0 and var index
            ? index + 1
            : throw Fault($"there is nobody called \"{who}\"");

    Words NameOf(string who) => scripts.Cast[NumberOf(who) - 1].Name;
}

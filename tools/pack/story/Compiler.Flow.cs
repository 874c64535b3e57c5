namespace Pack.Story;

sealed partial class Compiler
{
    /// <summary>In the order of the player's conditions, from 1.</summary>
    static readonly string[] comparisons = ["=", ">", "<", ">=", "<="];

    int choices;
    bool isInChoiceOfAll;

    bool DirectFlow(Cue cue)
    {
        switch (cue.Name, cue.Words)
        {
            case ("choice", [] or ["stamps" or "all"]):
                Choice(hasStamps: cue.Words is ["stamps"], needsAll: cue.Words is ["all"]);
                break;
            case ("if", [_, ..]):
                If(cue.Words);
                break;
            case ("set", [var name]):
                Emit("set_parameter", Parameter(name), 1);
                break;
            case ("set", [var name, var value]) when int.TryParse(value, out _):
                Emit("set_parameter", Parameter(name), value);
                break;
            case ("bond", [var who, var points]):
                Emit("set_chara_bond", NumberOf(who), Amount(points), "", "", "", AddCheckPoint("lp", lp: Amount(points)));
                break;
            case ("label", [var name]):
                Emit("label", name);
                break;
            case ("jump", [var name]):
                if (!Entries.Exists(entry => entry is Cue { Name: "label", Words: [var label] } && label == name))
                    throw Fault($"there is no [label {name}]");
                Emit("jump", name);
                break;
            case ("play", [var id]):
                Emit("exec_script", scripts.CodeOf(id) ?? throw Fault($"stories.json lists no screenplay \"{id}\""));
                break;
            case ("go", [var kind, var code]):
                Emit("go_scene", OneOf(kind, "gacha", "event") + 1, code);
                break;
            case ("wait", ["tap"]):
                Emit("wait_tap");
                break;
            case ("wait", [var seconds]):
                Emit("wait", Seconds(seconds));
                break;
            case ("row", [var keyword, .. var rest]):
                var args = string.Join(' ', rest).Split('|', StringSplitOptions.TrimEntries);
                if (!keywords.Contains(keyword) || args.Length > Script.MaxArgs)
                    throw Fault($"the story player has no row \"{keyword}\" with {args.Length} arguments");
                if (keyword == "chara_motion" && args is [_, var motion] && motion.Split('/') is [var face, _, _])
                    args[1] = $"{motion}/{ArmsOf(args[0], face)}";
                Emit(keyword, [.. args]);
                break;
            default:
                return false;
        }
        return true;
    }

    string Parameter(string name) =>
        scripts.Parameters.Contains(name) ? "$" + name : throw Fault($"tables/server/story.json lists no parameter \"{name}\"");

    /// <summary>Emits "a", "a > 2" or several joined by "or", and returns the row that jumps when none holds.</summary>
    ScriptRow Condition(string[] words)
    {
        ScriptRow? first = null;
        foreach (var test in string.Join(' ', words).Split(" or "))
        {
            var keyword = first == null ? "if" : "if_or";
            var row = test.Split(' ') switch
            {
                // A parameter that this story sets starts at -1, so "set" means above 0.
                [var name] => Emit(keyword, Parameter(name), OneOf(">", comparisons) + 1, 0),
                [var name, var sign, var value] when int.TryParse(value, out _) => Emit(
                    keyword,
                    Parameter(name),
                    OneOf(sign, comparisons) + 1,
                    value
                ),
                _ => throw Fault($"\"{test}\" is no condition"),
            };
            first ??= row;
        }
        return first!;
    }

    void If(string[] words)
    {
        var opened = line;
        var jump = Condition(words);
        var before = stage.Copy();
        CompileBlock();
        if (Next is Cue { Name: "else" })
        {
            Take();
            jump.JumpsTo = Emit("else");
            jump = jump.JumpsTo;
            // From here on "before" is the stage that both ways end with.
            (before, stage) = (stage, before);
            CompileBlock();
        }
        ChangeStageTo(before);
        Close("endif", opened);
        jump.JumpsTo = Emit("endif");
    }

    void Close(string name, int opened)
    {
        if (Next is not Cue cue || cue.Name != name)
            throw script.Play.Fault(opened, $"this block has no [{name}]");
        Take();
    }

    /// <summary>The rows of all answers come before the first branch, so each branch is compiled in a second pass.</summary>
    void Choice(bool hasStamps, bool needsAll)
    {
        var opened = line;
        if (isInChoiceOfAll)
            throw Fault("no choice can stand inside [choice all]");
        if (hasStamps && !stage.IsInChat)
            throw Fault("stamps can be chosen only in a chat");
        var number = ++choices;
        var start = Emit(hasStamps ? "start_sel_stamp" : "start_sel_text", needsAll);
        start.ChoiceNumber = number;
        if (!needsAll)
            KeepQuestionInView(start);
        var branches = new List<int>();
        while (Next is Answer)
        {
            Offer((Answer)Take(), $"{number}_{branches.Count + 1}", hasStamps);
            branches.Add(position);
            SkipBranch();
        }
        var most = hasStamps || stage.IsInCall ? 5 : 4;
        if (branches.Count == 0 || branches.Count > most)
            throw script.Play.Fault(opened, $"a choice has 1 to {most} answers");
        if (script.Rows[^1].Keyword == "endif")
            throw Fault("the last answer cannot have a condition");

        var before = stage;
        var end = needsAll ? before : null;
        var labels = new List<ScriptRow>();
        isInChoiceOfAll = needsAll;
        foreach (var (index, branch) in branches.Index())
        {
            labels.Add(Emit("sel_label", $"{number}_{index + 1}"));
            position = branch;
            stage = before.Copy();
            CompileBlock();
            // All branches leave the stage as the first does, so that what follows fits each of them.
            ChangeStageTo(end ??= stage);
        }
        isInChoiceOfAll = false;
        Close("end", opened);
        var endRow = Emit("end_sel");
        endRow.ChoiceNumber = number;
        labels.ForEach(label => label.JumpsTo = endRow);
    }

    /// <summary>
    /// The player keeps a line open only for a choice directly below it, so the choice begins before the faces, exits,
    /// pictures and sounds that a writer has put in between.
    /// </summary>
    void KeepQuestionInView(ScriptRow start)
    {
        static bool IsSmallDirection(ScriptRow row) =>
            row.Keyword.StartsWith("chara_")
            || row.Keyword.StartsWith("item_")
            || row.Keyword is "still_off" or "play_se" or "play_bgm" or "stop_bgm" or "end_direction"
            || row is { Keyword: "label", Args: [] };
        var question = script.Rows.FindLastIndex(row => row != start && !IsSmallDirection(row));
        if (question >= 0 && script.Rows[question].Keyword is "endif" or "end_sel" && !stage.IsInChat)
            throw Fault("a line must stand above [choice] that everybody reads, as it stays open below the answers");
        if (question < 0 || script.Rows[question].Keyword is not ("text" or "text_2character" or "still_text" or "message"))
            return;
        script.Rows.Remove(start);
        script.Rows.Insert(question + 1, start);
    }

    void Offer(Answer answer, string label, bool isStamp)
    {
        var price = 0;
        ScriptRow? condition = null;
        while (Next is Cue { Name: "price" or "only" })
            if ((Cue)Take() is var cue && cue is { Name: "price", Words: [var gems] })
                price = Amount(gems);
            else if (cue.Name == "only" && condition == null)
                condition = Condition(cue.Words);
            else
                throw Fault("an answer has one [price gems] and one [only condition]");
        if (price > 0)
            Emit("sel_condition", "I1", price);
        var checkPoint = AddCheckPoint("select", price);
        if (!isStamp)
            Emit("sel_text", label, answer.Text, "", "", "", checkPoint);
        else if (answer.Text.en.Split('(', ')') is ["", var stamp, ..])
        {
            Emit("sel_stamp", label, "Stamp/" + stamp, "", "", "", checkPoint);
            Needs("Stamp/" + stamp, NeedKind.Picture);
        }
        else
            throw Fault("a stamp's answer begins with its id in brackets");
        condition?.JumpsTo = Emit("endif");
    }

    void SkipBranch()
    {
        for (var depth = 0; Next != null && (depth > 0 || Next is not (Answer or Cue { Name: "end" })); position++)
            depth += Next switch
            {
                Cue { Name: "choice" } => 1,
                Cue { Name: "end" } => -1,
                _ => 0,
            };
    }
}

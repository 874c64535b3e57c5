namespace KITRA.Adv;

/// <summary>A story as an ordered list of rows, and the position of the row being played.</summary>
public sealed class ScriptData
{
    public List<Command> commands = [];
    public List<AssetData> AssetList = [];

    /// <summary>The scenario code.</summary>
    public string Name { get; set; } = "";
    public int Progress { get; set; }
    public int CommandCount => commands.Count;
    public Command? CurrentCommand => Get(Progress);
    public Command? PrevCommand => Get(Progress - 1);
    public Command? NextCommand => Get(Progress + 1);

    /// <summary>Reads a packed script; null if it is cut or damaged.</summary>
    public static ScriptData? Read(string name, string json)
    {
        try
        {
            var script = Json.Read<ScriptData>(json);
            script.Name = name;
            script.AssetList ??= [];
            return script.commands?.TrueForAll(row => row?.args != null) == true ? script : null;
        }
        catch (System.Text.Json.JsonException)
        {
            return null;
        }
    }

    public void Init() => commands.ForEach(row => row.IsExecuted = false);

    public Command? Get(int index) => (uint)index < commands.Count ? commands[index] : null;

    public Command? GetById(int id) => commands.Find(row => row.id == id);

    public int IndexOf(Command cmd) => commands.IndexOf(cmd);

    /// <summary>The position of the first row with the keyword, the start row included; -1 for none.</summary>
    public int Search(int startIndex, string commandName, int dir)
    {
        for (var i = startIndex; Get(i) is { } row; i += dir < 0 ? -1 : 1)
            if (row.commandName == commandName)
                return i;
        return -1;
    }

    /// <summary>Moves to the nearest matching row; at equal distance the later one wins.</summary>
    public void JumpByLabel(string label, string commandName, int labelArg)
    {
        bool Matches(int index) => Get(index) is { } row && row.commandName == commandName && row.Arg(labelArg) == label;
        for (var distance = 1; distance <= commands.Count; distance++)
            if (Matches(Progress + distance) || Matches(Progress - distance))
            {
                Progress += Matches(Progress + distance) ? distance : -distance;
                return;
            }
    }

    public bool JumpById(int id) => JumpTo(row => row.id == id);

    public bool JumpByChoiceNumber(int choiceNumber) => JumpTo(row => row.choiceNumber == choiceNumber);

    bool JumpTo(Predicate<Command> match)
    {
        var index = commands.FindIndex(match);
        if (index >= 0)
            Progress = index;
        return index >= 0;
    }

    /// <summary>Whether another line follows, whoever speaks it, so that the window can stay open.</summary>
    public bool IsLineNext => NextEvent?.commandName is "still_text" or "message" or "text" or "text_2character";

    /// <summary>Whether a picture follows, which can then come out of a flash.</summary>
    public bool IsStillNext => NextEvent?.commandName == "still_on";

    /// <summary>The next row that is more than a small direction.</summary>
    Command? NextEvent
    {
        get
        {
            for (var i = Progress + 1; Get(i) is { } row; i++)
                // The branch of an answer or of a condition has ended: the block's end comes next.
                if (row.commandName is "sel_label" or "else")
                    i = Math.Max(i, commands.FindIndex(end => end.id == row.jumpId) - 1);
                else if (!IsSmall(row) || IsAskedAgain(row))
                    return row;
            return null;
        }
    }

    /// <summary>A lasting effect starts at once, so the window would only blink for it.</summary>
    static bool IsSmall(Command row) =>
        CommandList.IsSmall(row.commandName)
        || (row.commandName == "direction" && !Direction.Manager.IsOneShot(Direction.Manager.EffectOf(row)));

    /// <summary>Whether this ends a block that returns until every answer has been given.</summary>
    bool IsAskedAgain(Command row) =>
        row.commandName == "end_sel"
        && bool.TryParse(commands.Find(start => start.choiceNumber == row.choiceNumber)?.Arg(0), out var needsAll)
        && needsAll;

    public static bool IsSelectStartCommand(string? name) => name is "start_sel_stamp" or "start_sel_text" or "start_sel_time";

    /// <summary>Rows that need what the server answers when a story starts.</summary>
    public static bool IsApiWaitCommand(Command cmd) =>
        cmd.commandName is "if" or "if_or" or "set_parameter" or "set_chara_bond" or "sns_start" or "sns_image" or "sns_movie"
        || IsSelectStartCommand(cmd.commandName);
}

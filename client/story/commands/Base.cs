namespace KITRA.Adv.Commands;

using System.Globalization;
using KITRA.Common;

/// <summary>Carries out one row: the player calls Init, then SetCommand to read the row, then runs Exec.</summary>
public abstract class Base
{
    protected Main main = null!;
    protected CharacterManager? characterManager;
    protected Data.Chapter chapterData = null!;
    protected MenuManager? menu;
    int argIndex;

    protected PlaySetting Setting => main.PlaySetting;

    /// <summary>Fast auto-play goes without voices.</summary>
    protected bool WantsVoice => menu?.CurrentAutoPlayType != AutoPlayType.Fast;
    protected bool IsChoiceNext => ScriptData.IsSelectStartCommand(main.script?.NextCommand?.commandName);

    public virtual void Init(Main main)
    {
        this.main = main;
        characterManager = main.PlaySetting?.charaManager;
        menu = main.PlaySetting?.menuManager;
        chapterData = main.ChapterData;
    }

    /// <summary>Reads the arguments and writes what a restored play must know into the chapter's records.</summary>
    public virtual void SetCommand(Command cmd) { }

    public virtual IEnumerator Exec()
    {
        yield break;
    }

    /// <summary>Writes the row into a chat's record without showing it.</summary>
    public virtual IEnumerator ExecForChatLog(Data.ChatData.Data chatData)
    {
        yield break;
    }

    protected string ArgNext(Command cmd, string fallback = "") => argIndex < Command.ArgNum ? cmd.Arg(argIndex++) : fallback;

    /// <summary>An id for which "0" means none.</summary>
    protected string ArgNextId(Command cmd) => ArgNext(cmd) is var id and not "0" ? id : "";

    protected int ArgNextInt(Command cmd, int fallback = 0) => ToInt(ArgNext(cmd)) ?? fallback;

    protected bool ArgNextBool(Command cmd, bool fallback = false) =>
        bool.TryParse(ArgNext(cmd), out var value) ? value : fallback;

    protected float ArgNextFloat(Command cmd, float fallback = 0) =>
        float.TryParse(ArgNext(cmd), NumberStyles.Number, CultureInfo.InvariantCulture, out var value) ? value : fallback;

    /// <summary>RRGGBB; anything shorter gives the fallback.</summary>
    protected Color ArgNextColor(Command cmd, Color fallback) =>
        ArgNext(cmd) is { Length: > 5 } text ? text.ParseColor(0) : fallback;

    protected void ArgSkip(int count = 1) => argIndex += count;

    protected static int? ToInt(string text) => int.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : null;

    /// <summary>The part of a multilingual text in the script's language.</summary>
    protected string InScriptLanguage(string text) => MessageUtility.SplitByLanguage(text, main.TextLanguageId);

    /// <summary>A character's record, made if need be; an id that is a number is the character's number.</summary>
    protected Data.Character.Data RecordOf(string id)
    {
        var data = chapterData.character.GetOrCreate(id);
        data.charaNo = ToInt(id) ?? data.charaNo;
        return data;
    }
}

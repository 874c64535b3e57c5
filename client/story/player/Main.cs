namespace KITRA.Adv;

using KITRA.Common;
using Hub = KITRA.Util.Ad.Event.Manager;

/// <summary>Plays one script row by row, and offers the rows' handlers what they share.</summary>
public sealed partial class Main
{
    public string scenarioCode = "";
    public ScriptData? script;
    public Dictionary<string, ScriptData> subScripts = [];
    public AssetLoader? loader;

    List<string> parameterCodes = [];

    public Data.Chapter ChapterData { get; private set; } = new();

    // These five are made by Init, which comes before any row.
    public PlaySetting PlaySetting { get; private set; } = null!;
    public Select.Manager SelectManager { get; private set; } = null!;
    public Message Message { get; private set; } = null!;
    public Direction.Manager DirectionManager { get; private set; } = null!;
    public CharacterAura CharaAura { get; private set; } = null!;

    public Condition Condition { get; private set; } = new();
    public Chat.Room.TalkViewController? CurrentSnsTalkVC { get; set; }
    public Phone.PhoneCallViewController? CurrentPhoneVC { get; set; }
    public LanguageId TextLanguageId { get; set; }

    /// <summary>The script was missing, or its quest part could not be started.</summary>
    public bool IsBrokenOff { get; private set; }

    /// <summary>Every wait of the story player ends early while this holds.</summary>
    public bool IsCommandAbort => IsEnding || CurrentPhoneVC is { IsIgnore: true };

    public bool IsPhoneSkip
    {
        get => PlaySetting.IsPhoneSkip;
        set => PlaySetting.IsPhoneSkip = value;
    }

    MenuManager? Menu => PlaySetting.menuManager;
    bool IsSkipping => Menu is { IsSkip: true };
    bool IsEnding => PlaySetting.IsFinishRequest || IsSkipping;

    /// <summary>A setting without any view is enough, as for building a chat's log.</summary>
    public void Init(PlaySetting setting)
    {
        PlaySetting = setting;
        Message = new(this, setting.messageBox);
        Message.Disable();
        ChapterData = new();
        SelectManager = new(setting);
        DirectionManager = new();
        Condition = new();
        CharaAura = new(setting);
        TextLanguageId = SaveData.Language;
        if (Menu is not { } menu)
            return;
        if (!setting.IsChatOrPhone)
            menu.Node.Active = true;
        menu.Init(setting);
        menu.WillDisableUI = WillDisableUI;
        menu.DidDisableUI = DidDisableUI;
    }

    /// <summary>Falls back to English when the script's first line lacks the player's language.</summary>
    public void SetScenarioLanguage()
    {
        if (
            script?.commands.Find(row =>
                row.commandName is "sns_text" or "phone_text" or "text" or "text_2character" or "still_text"
            ) is
            { } first
        )
            TextLanguageId = MessageUtility.GetLanguageInText(first.Arg(3));
    }

    /// <summary>Plays a loaded sub-script on a second player that shares this one's stage.</summary>
    public IEnumerator PlaySubscript(string scenarioCode)
    {
        if (!subScripts.TryGetValue(scenarioCode, out var subScript))
            yield break;
        var player = new Main
        {
            scenarioCode = scenarioCode,
            script = subScript,
            loader = loader,
            PlaySetting = PlaySetting,
            ChapterData = ChapterData,
            DirectionManager = DirectionManager,
            Condition = Condition,
            CharaAura = CharaAura,
            Message = Message,
            itemWindows = itemWindows,
            parameterCodes = parameterCodes,
            SelectManager = new(PlaySetting),
            TextLanguageId = TextLanguageId,
        };
        yield return player.PlayScript(false);
        IsBrokenOff |= player.IsBrokenOff;
    }

    /// <param name="bOutside">The row runs inside another row, ahead of its turn.</param>
    /// <param name="bSetExecuted">The loop will pass over it later.</param>
    public IEnumerator ExecuteCommand(Command cmd, bool bOutside, bool bSetExecuted)
    {
        SetReportKeys(scenarioCode, cmd.id.ToString());
        if (cmd.IsExecuted || CommandList.CreateInstance(cmd.commandName) is not { } handler)
            yield break;
        if (!bOutside)
            bCommandExecuting = true;
        // The engine reports a handler that throws; the story then goes on with the next row.
        try
        {
            handler.Init(this);
            handler.SetCommand(cmd);
            yield return handler.Exec();
            if (bSetExecuted)
                cmd.IsExecuted = true;
        }
        finally
        {
            if (!bOutside)
                bCommandExecuting = false;
        }
    }

    static void SetReportKeys(string code, string commandId)
    {
        Hub.CrashlyticsSetCustomKey("Scenario Code", code);
        Hub.CrashlyticsSetCustomKey("Command ID", commandId);
    }

    /// <summary>Takes the server's parameters; those that this play sets itself start at -1.</summary>
    public void InitParameters()
    {
        SetExistParameterCode();
        foreach (var entry in ResponseCache.ScenarioStart?.parameter.list ?? [])
            ChapterData.parameter.Set(entry.code, entry.value, entry.id);
        foreach (var code in parameterCodes)
            ChapterData.parameter.Set(code, -1, 0);
    }

    public void SetExistParameterCode()
    {
        foreach (var row in subScripts.Values.Prepend(script).SelectMany(each => each?.commands ?? []))
            if (row.commandName == "set_parameter" && ParameterCode(row.Arg(0)) is { } code && !parameterCodes.Contains(code))
                parameterCodes.Add(code);
    }

    /// <summary>A reference is one marker character and the code.</summary>
    internal static string? ParameterCode(string reference) => reference == "" ? null : reference[1..];

    public IEnumerator UnloadResources()
    {
        Message.Destroy();
        if (PlaySetting.charaManager.Exists())
            PlaySetting.charaManager.RemoveAll();
        yield break;
    }
}

namespace KITRA.Adv;

public sealed partial class AssetLoader
{
    /// <summary>A play that had to stop goes on once so many rows ahead are ready.</summary>
    public const int BufferRows = 10;

    /// <summary>Each check reads the disk, so they are spread over frames.</summary>
    const int ChecksPerFrame = 8;

    Dictionary<string, ScriptData> subScripts = [];
    Routine? coDownloadLoop;

    /// <summary>For each script, the number of rows from its start that are ready.</summary>
    public Dictionary<string, int> CheckedProgress { get; private set; } = [];
    public bool IsDownloadStartable { get; set; }

    /// <summary>The row whose asset is being fetched.</summary>
    public int CurrentLoadCommandId { get; private set; }

    public void StartDownloadLoop(ScriptData? script, Dictionary<string, ScriptData> subScripts)
    {
        this.subScripts = subScripts;
        CheckedProgress = subScripts.Values.ToDictionary(each => each.Name, _ => 0);
        coDownloadLoop?.Stop();
        if (script == null)
            return;
        CheckedProgress[script.Name] = 0;
        coDownloadLoop = AdvCoroutineManager.StartCoroutineByInstance(AssetDownloadLoop(script, isMain: true));
    }

    IEnumerator AssetDownloadLoop(ScriptData script, bool isMain)
    {
        yield return Wait.Until(() => IsDownloadStartable);
        CheckedProgress[script.Name] = script.Progress;
        var first = script.CurrentCommand?.id ?? 0;
        var pending = new Queue<AssetData>(script.AssetList.Where(asset => asset.commandId >= first));
        var finished = new HashSet<(AssetData.AssetType, string)>();
        // The last row too: a sub-script there would else never become ready.
        for (var id = first; id <= LastId(script); id++)
        {
            if (isMain && SubScriptOf(script.GetById(id)) is { } subScript)
            {
                if (!IsReady(subScript))
                    yield return AssetDownloadLoop(subScript, isMain: false);
            }
            else if (pending.TryPeek(out var head) && head.commandId <= id)
            {
                CurrentLoadCommandId = pending.Dequeue().commandId;
                if (finished.Add((head.type, head.name)) && IsNeedUpdate(head))
                {
                    pending.TakeWhile(next => next.commandId < id + BufferRows).ToList().ForEach(FetchAhead);
                    yield return Download(head);
                }
                else if (finished.Count % ChecksPerFrame == 0)
                    yield return null;
            }
            CheckedProgress[script.Name] = id;
        }
        CheckedProgress[script.Name] = LastId(script);
    }

    static int LastId(ScriptData script) => script.Get(script.CommandCount - 1)?.id ?? 0;

    bool IsReady(ScriptData script) => CheckedProgress.GetValueOrDefault(script.Name) == LastId(script);

    ScriptData? SubScriptOf(Command? row) => row?.commandName == "exec_script" ? subScripts.GetValueOrDefault(row.Arg(0)) : null;

    /// <summary>How many rows from the current one on are ready; the largest number once all are.</summary>
    public int GetDownloadProgressFromCurrent(ScriptData script) => CountReady(script, withSubScripts: true);

    int CountReady(ScriptData script, bool withSubScripts)
    {
        if (IsReady(script))
            return int.MaxValue;
        long rows = 0;
        for (var i = script.Progress; i <= CheckedProgress.GetValueOrDefault(script.Name); i++)
            rows +=
                withSubScripts && SubScriptOf(script.Get(i)) is { } subScript ? CountReady(subScript, withSubScripts: false) : 1;
        return (int)Math.Min(rows, int.MaxValue);
    }

    /// <summary>Waits until enough rows ahead are ready, and tells how many there are meanwhile.</summary>
    public IEnumerator WaitDownload(ScriptData script, Action<int>? onWait)
    {
        while (GetDownloadProgressFromCurrent(script) is var rows and < int.MaxValue)
        {
            onWait?.Invoke(rows);
            if (rows >= BufferRows)
                yield break;
            yield return null;
        }
    }
}

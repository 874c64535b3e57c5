namespace KITRA.Adv.Direction;

/// <summary>Starts and ends the screen effects of a play; each runs at most once at a time.</summary>
public sealed class Manager
{
    // By the number of the effect: a dictionary with enum keys is compiled in the frame that first uses it.
    readonly Dictionary<int, Object.Base> objects = [];

    /// <summary>Effects that end by themselves.</summary>
    public static bool IsOneShot(DirectionId id) =>
        id
            is (>= DirectionId.FadeIn and <= DirectionId.Flash_Red_White)
                or (>= DirectionId.Slash and <= DirectionId.BgShake_Handshake)
                or DirectionId.CharaShake_H
                or DirectionId.EyeClosure;

    static bool IsBehindPeople(DirectionId id, bool bBgOnly) =>
        id is (>= DirectionId.Rain and <= DirectionId.Flame) or (>= DirectionId.Particle and <= DirectionId.ContractCompleted)
        || (id == DirectionId.Cinema && bBgOnly);

    static string TemplateOf(DirectionId id) => $"Direction/{(int)id}";

    /// <summary>Loads the pictures of a script's effects on workers, so that none stalls the frame it starts in.</summary>
    public static void Prepare(ScriptData script)
    {
        foreach (var row in script.commands)
            if (row.commandName == "direction" && Templates.Has(TemplateOf(EffectOf(row))))
                Templates.Prepare(TemplateOf(EffectOf(row)));
    }

    /// <summary>The effect that a "direction" row starts.</summary>
    public static DirectionId EffectOf(Command row) => Enum.TryParse<DirectionId>(row.Arg(0), out var id) ? id : DirectionId.None;

    public bool IsExecute(DirectionId id) => objects.GetValueOrDefault((int)id).Exists();

    public void Start(Main main, DirectionId id, float time, Color color, bool bBgOnly, float blurSize, CharaDisplayPos pos)
    {
        if (IsExecute(id) || !Templates.Has(TemplateOf(id)))
            return;
        var setting = main.PlaySetting;
        // A call from the phone app has no stage: its weather is that behind the caller.
        var parent =
            IsBehindPeople(id, bBgOnly) ? setting.bgManager?.Node ?? setting.phoneObj?.imageBg.Node
            : id == DirectionId.Slash ? setting.transUIRoot
            : setting.transDirectionRoot;
        var clone = Templates.Make(TemplateOf(id), parent);
        if (clone?.Get<Object.Base>() is not { } effect)
        {
            clone?.Destroy();
            return;
        }
        effect.Init(id, time, color, bBgOnly, blurSize, pos, main);
        effect.OnFinished = End;
        objects[(int)id] = effect;
    }

    /// <summary>Waits for an effect that ends by itself; for any other it ends at once.</summary>
    public IEnumerator WaitFor(DirectionId id, Main main)
    {
        while (IsOneShot(id) && IsExecute(id) && !main.IsCommandAbort)
            yield return null;
    }

    public void End(DirectionId id)
    {
        if (objects.Remove((int)id, out var effect) && effect.Exists())
            AdvCoroutineManager.StartCoroutineByInstance(effect.Finish(effect.Node.Destroy));
    }

    public void EndAll()
    {
        foreach (var id in objects.Keys.ToArray())
            End((DirectionId)id);
    }
}

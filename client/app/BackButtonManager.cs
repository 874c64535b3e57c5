namespace KITRA;

using KITRA.Common.Loading;
using VemraUtil;

/// <summary>
/// What the back key does: the topmost action, taken off before it runs. A component's action counts only while the component
/// is shown, so nobody has to take it off on hiding.
/// </summary>
public sealed class BackButtonManager : BehaviourSingleton<BackButtonManager>
{
    readonly record struct Entry(Action Action, bool DuringLoading);

    /// <summary>Two presses within this time are one wish to get away.</summary>
    const float HurrySeconds = .5f;

    readonly List<Entry> entries = [];
    double usedAt = double.MinValue;
    bool wasEarly;

    /// <summary>The key has just done something else: this press was hardly meant for what that has uncovered.</summary>
    public static bool IsHurried { get; private set; }

    /// <summary>The key does nothing, as during transitions; the next action pushed ends that.</summary>
    public static bool BackStop { get; set; }

    /// <summary>The latest first.</summary>
    public static IEnumerable<Action> backActions =>
        Enumerable.Reverse(Instance.entries).Where(Counts).Select(static entry => entry.Action);

    /// <param name="action">What the key does until the action is taken off.</param>
    /// <param name="duringLoading">Also while the loading overlay is up, for what is shown above it.</param>
    public static void SetBackAction(Action? action, bool duringLoading = false)
    {
        if (action == null)
            return;
        // A dialog that is shown again comes to the top.
        if (action.Target is Component)
            DelItemBackAction(action);
        Instance.entries.Add(new(action, duringLoading));
        BackStop = false;
    }

    /// <summary>Puts the action below all others: it runs when nothing else is open.</summary>
    public static void SetBottomAction(Action action)
    {
        Instance.entries.Insert(0, new(action, false));
        BackStop = false;
    }

    /// <summary>Takes the action off if it is the topmost. Actions are equal by method and target.</summary>
    public static void DelBackAction(Action action)
    {
        var entries = Instance.entries;
        var top = entries.FindLastIndex(Counts);
        if (top >= 0 && entries[top].Action == action)
            entries.RemoveAt(top);
    }

    /// <summary>Takes off everything above the action.</summary>
    public static bool DelRangeBackAction(Action action)
    {
        var entries = Instance.entries;
        var at = entries.FindLastIndex(entry => entry.Action == action);
        if (at >= 0)
            entries.RemoveRange(at + 1, entries.Count - at - 1);
        return at >= 0;
    }

    /// <summary>Takes just this one off, wherever it is.</summary>
    public static bool DelItemBackAction(Action action)
    {
        var entries = Instance.entries;
        var at = entries.FindLastIndex(entry => entry.Action == action);
        if (at >= 0)
            entries.RemoveAt(at);
        return at >= 0;
    }

    public static void AllDeleteBackAction() => Instance.entries.Clear();

    public static void Init()
    {
        AllDeleteBackAction();
        BackStop = false;
    }

    static bool IsHeld => Hold.Has(Off.BackKey) && !EventSystemInstance.EnabledForNetwork;

    /// <summary>A screen that loads or comes in keeps the key off.</summary>
    public static bool IsEarly => IsHeld || LoadingManager.IsViewSimple;

    /// <summary>The key was pressed while it was too early.</summary>
    public static bool HasEarlyPress => Instance.wasEarly;

    /// <summary>From here on an early press is remembered.</summary>
    public static void ForgetEarlyPress() => Instance.wasEarly = false;

    /// <summary>Does what it was meant to do, now that the new screen is there.</summary>
    public static void RepeatEarlyPress()
    {
        if (Instance.wasEarly)
            Instance.Press();
        Instance.wasEarly = false;
    }

    protected override void OnEnable() => InputSystem.BackKey += Press;

    protected override void OnDisable() => InputSystem.BackKey -= Press;

    static bool Counts(Entry entry) => entry.Action.Target is not Component owner || owner.Exists() && owner.IsActive;

    void Press()
    {
        if (BackStop)
            return;
        entries.RemoveAll(static entry => entry.Action.Target is Component owner && !owner.Exists());
        var top = entries.FindLastIndex(Counts);
        wasEarly = IsHeld || LoadingManager.IsViewSimple && (top < 0 || !entries[top].DuringLoading);
        if (top < 0 || wasEarly)
            return;
        var action = entries[top].Action;
        entries.RemoveAt(top);
        IsHurried = Clock.RealTime - usedAt < HurrySeconds;
        usedAt = Clock.RealTime;
        TapSound.Ensure(SeId.Cancel);
        action();
    }
}

namespace KITRA;

using Engine;
using KITRA.Common.Loading;
using KITRA.Util.Sound;
using VemraUtil;

/// <summary>
/// What the back key does: the topmost action, taken off before it runs. A component's action counts only while the component
/// is shown, so nobody has to take it off on hiding.
/// </summary>
public sealed class BackButtonManager : BehaviourSingleton<BackButtonManager>
{
    readonly List<Action> actions = [];

    /// <summary>The key does nothing, as during transitions; the next action pushed ends that.</summary>
    public static bool BackStop { get; set; }

    /// <summary>Lets one press through while the loading overlay is up.</summary>
    public static bool LoadIgnore { get; set; }

    /// <summary>The latest first.</summary>
    public static IEnumerable<Action> backActions => Enumerable.Reverse(Instance.actions).Where(Counts);

    public static void SetBackAction(Action? action)
    {
        if (action == null)
            return;
        // A dialog that is shown again comes to the top.
        if (action.Target is Component)
            Instance.actions.Remove(action);
        Instance.actions.Add(action);
        BackStop = false;
    }

    /// <summary>Puts the action below all others: it runs when nothing else is open.</summary>
    public static void SetBottomAction(Action action)
    {
        Instance.actions.Insert(0, action);
        BackStop = false;
    }

    /// <summary>Takes the action off if it is the topmost. Actions are equal by method and target.</summary>
    public static void DelBackAction(Action action)
    {
        var actions = Instance.actions;
        var top = actions.FindLastIndex(Counts);
        if (top >= 0 && actions[top] == action)
            actions.RemoveAt(top);
    }

    /// <summary>Takes off everything above the action.</summary>
    public static bool DelRangeBackAction(Action action)
    {
        var actions = Instance.actions;
        var at = actions.LastIndexOf(action);
        if (at >= 0)
            actions.RemoveRange(at + 1, actions.Count - at - 1);
        return at >= 0;
    }

    /// <summary>Takes just this one off, wherever it is.</summary>
    public static bool DelItemBackAction(Action action)
    {
        var actions = Instance.actions;
        var at = actions.LastIndexOf(action);
        if (at >= 0)
            actions.RemoveAt(at);
        return at >= 0;
    }

    public static void AllDeleteBackAction() => Instance.actions.Clear();

    public static void Init()
    {
        AllDeleteBackAction();
        BackStop = false;
        LoadIgnore = false;
    }

    protected override void OnEnable() => InputSystem.BackKey += Press;

    protected override void OnDisable() => InputSystem.BackKey -= Press;

    static bool Counts(Action action) => action.Target is not Component owner || owner.Exists() && owner.IsActive;

    void Press()
    {
        var isHeld = Hold.Has(Off.BackKey) && !EventSystemInstance.EnabledForNetwork;
        if (BackStop || isHeld || (LoadingManager.IsViewSimple && !LoadIgnore))
            return;
        actions.RemoveAll(static action => action.Target is Component owner && !owner.Exists());
        var top = actions.FindLastIndex(Counts);
        if (top >= 0)
        {
            var action = actions[top];
            actions.RemoveAt(top);
            TapSound.Ensure(SeId.Cancel);
            action();
        }
        LoadIgnore = false;
    }
}

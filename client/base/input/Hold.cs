namespace KITRA;

using System.Runtime.CompilerServices;
using VemraUtil;

[Flags]
public enum Off
{
    Taps = 1,
    BackKey = 2,
    Launcher = 4,

    /// <summary>Bars that come by themselves: notices and gained bond points.</summary>
    Notices = 8,

    /// <summary>The loading overlay steps aside for a dialog.</summary>
    Loading = 16,

    /// <summary>The header's counters keep their numbers; afterwards they count to the new ones.</summary>
    Counters = 32,

    /// <summary>What lies behind is blurred.</summary>
    Sharpness = 64,
    Input = Taps | BackKey,
    Overlays = Launcher | Notices,
}

/// <summary>
/// Keeps something off while a passage plays: <c>using (new Hold(Off.Taps)) yield return clip;</c>. It comes back by itself
/// when the routine ends, fails, is stopped or loses its node. Nothing that waits for the player belongs inside.
/// </summary>
public sealed class Hold : IDisposable
{
    static readonly List<Hold> all = [];

    /// <summary>Something is held off that was not before, or no longer; taps follow by themselves.</summary>
    public static event Action? Changed;

    readonly string holder;
    readonly long since = Clock.Frame;
    Off what;

    public Hold(Off what, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
    {
        this.what = what;
        holder = $"{Path.GetFileNameWithoutExtension(file)}:{line}";
        all.Add(this);
        Apply();
    }

    /// <summary>For what ends in another call: start it as a routine. It ends with Stop, or with its host.</summary>
    public static IEnumerator Lasting(Off what, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
    {
        using (new Hold(what, file, line))
            yield return Wait.Until(static () => false);
    }

    public static bool Has(Off what)
    {
        foreach (var hold in all)
            if ((hold.what & what) != 0)
                return true;
        return false;
    }

    /// <summary>Who keeps what off, for debugging.</summary>
    public static string Holders => string.Join(", ", all.Select(hold => $"{hold.holder} ({hold.what})"));

    public void Dispose()
    {
        if (all.Remove(this))
            Apply();
    }

    /// <summary>A new scene begins open to taps and the back key, whatever a passage of the one before still waits for.</summary>
    public static void ReleaseInput(long heldBefore)
    {
        foreach (var hold in all)
            if (hold.since < heldBefore)
                hold.what &= ~Off.Input;
        all.RemoveAll(static hold => hold.what == 0);
        Apply();
    }

    /// <summary>As at the start of the game.</summary>
    public static void Reset()
    {
        all.Clear();
        Apply();
    }

    static void Apply()
    {
        EventSystemInstance.Apply();
        Changed?.Invoke();
    }
}

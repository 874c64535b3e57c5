namespace VemraUtil;

using KITRA;

/// <summary>
/// The one switch of all UI input: on while the screen wants it and nobody holds taps off, or an open network dialog wants it.
/// A screen sets it to say that it is ready or is being left; a passage that only has to wait takes a <see cref="Hold"/>.
/// Whoever asks whether taps arrive asks <see cref="InputSystem.Enabled"/>. The back key does not ask it.
/// </summary>
public static class EventSystemInstance
{
    static bool _enabled = true,
        _enabledForNetwork;

    public static bool Enabled
    {
        get => _enabled;
        set
        {
            _enabled = value;
            Apply();
        }
    }

    public static bool EnabledForNetwork
    {
        get => _enabledForNetwork;
        set
        {
            _enabledForNetwork = value;
            Apply();
        }
    }

    internal static void Apply() => InputSystem.Enabled = _enabledForNetwork || _enabled && !Hold.Has(Off.Taps);

    /// <summary>As at the start of the game.</summary>
    public static void Reset()
    {
        _enabled = true;
        EnabledForNetwork = false;
    }
}

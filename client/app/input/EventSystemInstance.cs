namespace VemraUtil;

using Engine;

/// <summary>The one switch of all UI input: on while the screens or an open network dialog want it. The back key does not ask it.</summary>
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

    static void Apply() => InputSystem.Enabled = _enabled || _enabledForNetwork;

    /// <summary>As at the start of the game.</summary>
    public static void Reset()
    {
        _enabled = true;
        EnabledForNetwork = false;
    }
}

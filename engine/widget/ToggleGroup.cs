namespace Engine;

/// <summary>Keeps at most one of its toggles on.</summary>
public sealed class ToggleGroup : Component
{
    [Field]
    internal bool allOff;
    readonly List<Toggle> toggles = [];

    /// <summary>Whether the last one may be switched off by a tap.</summary>
    public bool AllOff
    {
        get => allOff;
        set => allOff = value;
    }
    public IReadOnlyList<Toggle> Toggles => toggles;

    /// <summary>The one that is on.</summary>
    public Toggle? Current => toggles.Find(static t => t.on);

    internal void Add(Toggle toggle)
    {
        if (toggles.Contains(toggle))
            return;
        // Who joins while on takes over without a word: nobody has chosen anything yet.
        if (toggle.on)
            SwitchOthersOff(toggle, false);
        toggles.Add(toggle);
    }

    internal void Remove(Toggle toggle) => toggles.Remove(toggle);

    internal bool AnyOther(Toggle toggle)
    {
        foreach (var other in toggles)
            if (other != toggle && other.on)
                return true;
        return false;
    }

    internal void SwitchOthersOff(Toggle toggle, bool tells)
    {
        for (var i = toggles.Count - 1; i >= 0; i--)
            if (i < toggles.Count && toggles[i] != toggle)
                toggles[i].Apply(false, tells);
    }
}

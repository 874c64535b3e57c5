namespace KITRA.Common.Tab;

/// <summary>A row of tabs of which one is chosen.</summary>
public sealed class TabViewController : UIBase
{
    [Runtime]
    public Action<int>? OnSelect;
    public TabToggle?[] toggles = [];

    public TabToggle?[] Toggles => toggles;
    public int TabCount => toggles.Length;

    protected override void OnCreate()
    {
        for (var i = 0; i < toggles.Length; i++)
        {
            if (toggles[i] is not { } tab)
                continue;
            var index = i;
            // What is chosen cannot be chosen again.
            tab.IsInteractable = !tab.IsOn;
            tab.OnToggleChange = value =>
            {
                Select(index, value);
                tab.IsInteractable = !value;
            };
        }
    }

    void Select(int index, bool flag)
    {
        if (!flag)
            return;
        OnSelect?.Invoke(index);
    }

    public void SetTabText(int index, string text) => SetText(toggles.ElementAtOrDefault(index)?.textTabName, text);

    /// <summary>As if the player had tapped it.</summary>
    public void SetSelect(int index, bool bMuteSe)
    {
        if (toggles.ElementAtOrDefault(index) is not { } tab)
            return;
        tab.IsMuteSe = bMuteSe;
        tab.IsOn = true;
        tab.IsMuteSe = false;
    }

    /// <summary>Restores a state in silence.</summary>
    public void SetOn(int index, bool flag, bool bImmediate) => toggles.ElementAtOrDefault(index)?.SetOn(flag, bImmediate);
}

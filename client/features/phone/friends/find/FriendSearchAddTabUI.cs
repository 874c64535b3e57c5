namespace KITRA.Phone.FriendSearchAdd;

using KITRA.Common.Tab;

/// <summary>The two tabs of the search page, the second with the number of waiting requests.</summary>
public sealed class FriendSearchAddTabUI : UIBase
{
    public required TabToggle toggleSearch,
        toggleAwaiting;
    public required Node badgeObj;
    public required Text badgeNumText;

    Action? onToggleChangeSearch,
        onToggleChangeAwaiting;

    /// <summary>Each action runs when its tab is chosen.</summary>
    public void Init(Action onToggleChangeSearch, Action onToggleChangeAwaiting)
    {
        this.onToggleChangeSearch = onToggleChangeSearch;
        this.onToggleChangeAwaiting = onToggleChangeAwaiting;
        toggleSearch.OnToggleChange = OnToggleChangeSearch;
        toggleAwaiting.OnToggleChange = OnToggleChangeAwaiting;
        toggleSearch.IsInteractable = false;
    }

    public void badgeNum(int num)
    {
        badgeObj.Active = num > 0;
        badgeNumText.Value = $"{num}";
    }

    void OnToggleChangeSearch(bool value) => Change(toggleSearch, value, onToggleChangeSearch);

    void OnToggleChangeAwaiting(bool value) => Change(toggleAwaiting, value, onToggleChangeAwaiting);

    static void Change(TabToggle tab, bool isOn, Action? onChosen)
    {
        tab.IsInteractable = !isOn;
        if (isOn)
            onChosen?.Invoke();
    }
}

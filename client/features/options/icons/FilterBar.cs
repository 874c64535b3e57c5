namespace KITRA.Option.Modal;

/// <summary>One choice of the icon filter.</summary>
public sealed class FilterBar : UIBase
{
    public required Text textFilter;
    public required Toggle toggle;

    public Action<IconFilterType, bool>? OnChangeToggle { get; set; }
    public IconFilterType FilterType { get; set; }

    public bool IsOn
    {
        get => toggle.Value;
        set => toggle.SetSilently(value);
    }

    public bool IsInteractable
    {
        set => SetButtonInteractable(toggle, value);
    }

    protected override void OnCreate() => SetToggleListener(toggle, isOn => OnChangeToggle?.Invoke(FilterType, isOn));
}

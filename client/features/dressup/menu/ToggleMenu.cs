namespace KITRA.SceneZevevida.UI.DressupMenu;

using ToggleMenuType = DressupMenuManager.ToggleMenuType;

/// <summary>One tab of the dress-up menu.</summary>
public sealed class ToggleMenu : UIBase
{
    const float RestingAlpha = .65f;

    public ToggleMenuType toggleType;
    public required Toggle toggle;
    public required Node iconNew;

    /// <summary>Icon and caption, which dim while the tab is off.</summary>
    public required Group face;

    public Action<bool, ToggleMenuType>? onToggleAction { get; set; }

    public bool IsOn
    {
        get => toggle is { Value: true };
        set => SetToggleValue(toggle, value);
    }

    public bool IsNew
    {
        set => iconNew.Active = value;
    }

    public void Init()
    {
        IsNew = false;
        face.Alpha = RestingAlpha;
        SetToggleListener(toggle, isOn =>
        {
            if (isOn)
                SePlayer.PlaySE(SeId.Select, false);
            onToggleAction?.Invoke(isOn, toggleType);
            SetButtonInteractable(toggle, !isOn);
            face.Alpha = isOn ? 1 : RestingAlpha;
        });
    }
}

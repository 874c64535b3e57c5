namespace KITRA.Option.System;

using KITRA.Common.Tab;

/// <summary>One choice of a setting, with a line that explains it.</summary>
public sealed class SystemToggle : TabToggle
{
    public Text? textGuide;

    /// <summary>When false, a tap does nothing, and nothing moves under it.</summary>
    public override bool IsInteractable
    {
        set
        {
            base.IsInteractable = value;
            toggle?.Motion = value;
        }
    }

    public void SetInteractable(bool flag) => IsInteractable = flag;
}

/// <summary>A setting that is on or off.</summary>
public sealed class CommonToggle : UIBase
{
    [Runtime]
    public Action<bool>? OnToggleChange;
    public required Text textTitle,
        textGuide,
        textToggleOff,
        textToggleOn;
    public required Toggle toggle;

    public void SetText(string strTitle, string strGuide)
    {
        textTitle.Value = strTitle;
        textGuide.Value = strGuide;
    }

    public void SetTextOnOff(string strOn, string strOff)
    {
        textToggleOn.Value = strOn;
        textToggleOff.Value = strOff;
    }

    /// <summary>Sets the switch without calling <see cref="OnToggleChange"/>.</summary>
    public void SetToggle(bool bOn)
    {
        if (toggle.Exists())
            toggle.SetSilently(bOn);
        SetToggleListener(toggle, ToggleChanged);
        ShowCaption(bOn);
    }

    public void ToggleChanged(bool value)
    {
        SePlayer.PlaySE(SeId.Select, false);
        ShowCaption(value);
        OnToggleChange?.Invoke(value);
    }

    void ShowCaption(bool isOn)
    {
        textToggleOn.Node.Active = isOn;
        textToggleOff.Node.Active = !isOn;
    }
}

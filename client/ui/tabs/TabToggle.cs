namespace KITRA.Common.Tab;

using VemraUtil.Animation;

/// <summary>One of several choices, with a clip each for being chosen and being left.</summary>
public class TabToggle : UIBase
{
    [Runtime]
    public Action<bool>? OnToggleChange;
    public Toggle? toggle;
    public AnimationInOut? anmInOut;
    public Text? textTabName;

    public Toggle? Toggle => toggle;

    /// <summary>The next choice is made in silence.</summary>
    public bool IsMuteSe { get; set; }
    public bool IsOn
    {
        get => toggle is { Value: true };
        set => SetToggleValue(toggle, value);
    }
    public virtual bool IsInteractable
    {
        set => SetButtonInteractable(toggle, value);
    }

    protected override void OnCreate()
    {
        toggle ??= Node.GetBelow<Toggle>();
        textTabName ??= Node.GetBelow<Text>();
        SetToggleListener(toggle, Change);
    }

    void Change(bool value)
    {
        if (value && !IsMuteSe)
            SePlayer.PlaySE(SeId.Select, false);
        Show(value, false);
        OnToggleChange?.Invoke(value);
    }

    void Show(bool value, bool bImmediate)
    {
        if (!anmInOut.Exists())
            return;
        if (value)
            anmInOut.In(bImmediate: bImmediate);
        else
            anmInOut.Out(bImmediate: bImmediate);
    }

    /// <summary>Sets it without telling anybody.</summary>
    public void SetOn(bool flag, bool bImmediate)
    {
        if (toggle.Exists())
        {
            // Only this tab is silent: the one that was on before still reports that it is off.
            toggle.Changed.Remove(Change);
            toggle.Value = flag;
            toggle.Changed.Add(Change);
        }
        Show(flag, bImmediate);
    }
}

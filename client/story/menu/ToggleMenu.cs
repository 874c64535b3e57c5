namespace KITRA.Adv.Menu;

using VemraUtil.Animation;

/// <summary>The ribbon that unrolls from the menu button.</summary>
public sealed class ToggleMenu : UIBase
{
    public required Toggle toggle;
    public required Button buttonLog,
        buttonVolume,
        buttonSkip,
        buttonUiDisplay,
        buttonShare;
    public required AnimationInOut animInOut;

    public Action? OnLog { get; set; }
    public Action? OnVolume { get; set; }
    public Action? OnSkip { get; set; }
    public Action? OnUiDisplay { get; set; }
    public Action? OnShare { get; set; }

    protected override void OnCreate()
    {
        static void Listen(Button? button, Func<Action?> action) => SetButtonListener(button, () =>
            {
                SePlayer.PlaySE(SeId.Select, false);
                action()?.Invoke();
            });
        SetToggleListener(toggle, OnToggle);
        Listen(buttonLog, () => OnLog);
        Listen(buttonVolume, () => OnVolume);
        Listen(buttonSkip, () => OnSkip);
        Listen(buttonUiDisplay, () => OnUiDisplay);
        Listen(buttonShare, () => OnShare);
    }

    protected override void OnDisable() => ForgetBackKey();

    public void Init() => SetUp(hasLogAndSkip: true, canHide: true);

    public void InitSns() => SetUp(hasLogAndSkip: false, canHide: true);

    public void InitPhone() => SetUp(hasLogAndSkip: true, canHide: false);

    // The ribbon is as long as its buttons, so one pair of clips serves all three modes.
    void SetUp(bool hasLogAndSkip, bool canHide)
    {
        toggle.SetSilently(false);
        ForgetBackKey();
        buttonLog.Node.Active = hasLogAndSkip;
        buttonSkip.Node.Active = hasLogAndSkip;
        buttonUiDisplay.Node.Active = canHide;
        animInOut.Stop();
        animInOut.Out(null, true);
    }

    void OnToggle(bool isOpen)
    {
        SePlayer.PlaySE(SeId.Select, false);
        ForgetBackKey();
        if (isOpen)
        {
            // Pushed at once, so that the key closes the ribbon and not the story while it unrolls.
            BackButtonManager.SetBackAction(Close);
            animInOut.In();
        }
        else
            animInOut.Out();
    }

    /// <summary>As a tap on the menu button does, if it is there.</summary>
    public void Open()
    {
        if (IsActive && toggle is { IsActive: true })
            SetToggleValue(toggle, true);
    }

    void Close() => SetToggleValue(toggle, false);

    void ForgetBackKey()
    {
        if (BackButtonManager.IsExistInstance)
            BackButtonManager.DelItemBackAction(Close);
    }
}

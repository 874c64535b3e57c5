namespace KITRA.Adv;

/// <summary>The player's controls over a story: the tap area, auto-play, skip and the overlays of the menu.</summary>
public sealed partial class MenuManager : UIBase
{
    /// <summary>Seconds after which auto-play goes on, besides what there is to read.</summary>
    const float AutoPlayDelay = 1;

    public required Menu.ToggleMenu toggleMenu;
    public required Menu.AutoButton autoButton,
        autoButtonSns;
    public required Menu.HaveMoney haveMoney;

    /// <summary>Skip without opening the ribbon, for those who know the story.</summary>
    public required Button buttonSkipAgain;
    public required UIEventTrigger eventTrigger;
    public required Select.Text.View textSelectView;
    public required Node goLogo,
        logTemplate,
        volumeTemplate;

    readonly Listeners<AutoPlayType> onAutoPlayChanged = new();
    PlaySetting? settings;
    UIEventTrigger? tapArea;
    Routine? coTimer;

    /// <summary>A tap that nobody has used yet; whoever waits for one clears it.</summary>
    public bool IsClick { get; set; }
    public bool IsSkip { get; set; }
    public bool IsDisableSkip { get; set; }
    public AutoPlayType CurrentAutoPlayType { get; private set; }

    /// <summary>Auto-play lets the waiting page go on.</summary>
    public bool IsMessageContinuable { get; private set; }
    public Action? WillDisableUI { get; set; }
    public Action? DidDisableUI { get; set; }
    public Select.Text.View? TextSelectView => textSelectView;

    protected override void OnCreate()
    {
        tapArea ??= eventTrigger;
        SetEventTriggerOnClick(eventTrigger, () => IsClick = true);
        haveMoney.Node.Active = false;
        goLogo.Active = false;
        SetButtonListener(buttonSkipAgain, () =>
        {
            SePlayer.PlaySE(SeId.Select, false);
            Skip();
        });
        toggleMenu.OnSkip = Skip;
        toggleMenu.OnLog = () => StartRoutine(OpenLog());
        toggleMenu.OnVolume = () => StartRoutine(OpenVolume());
        toggleMenu.OnUiDisplay = () => StartRoutine(DisableUI());
        toggleMenu.OnShare = () => StartRoutine(Share());
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        logVC?.Node.Destroy();
    }

    // Space and Enter are a tap, unless the focus ring uses them, something covers the tap area or the interface is hidden.
    protected override void OnFrame()
    {
        if (Input.IsTapKeyPressed && InputSystem.Enabled && tapArea.Exists() && !FocusRing.TakesTapKeys)
            IsClick |= FocusRing.IsReached(tapArea.Node);
    }

    public void Init(PlaySetting setting)
    {
        settings = setting;
        CurrentAutoPlayType = AutoPlayType.Off;
        autoButton.Init(this, OnAuto);
        autoButtonSns.Init(this, OnAuto);
        toggleMenu.Init();
        IsClick = false;
        IsSkip = false;
        haveMoney.OnShop = setting.Suspend;
        haveMoney.OnReturnAdv = setting.Resume;
        // Each play has a log of its own.
        logVC?.Node.Destroy();
        logVC = Instantiate(logTemplate)?.Get<Menu.LogViewController>();
        ApplyAutoPlay();
        ShowSkipAgain();
    }

    void Skip() => IsSkip |= !IsDisableSkip;

    /// <summary>Its place is taken in a chat, and beside answers with a price.</summary>
    void ShowSkipAgain() =>
        buttonSkipAgain.Node.Active = settings is { IsReplay: true } && !autoButtonSns.Node.Active && !haveMoney.Node.Active;

    public void OnAuto()
    {
        SePlayer.PlaySE(SeId.Select, false);
        CurrentAutoPlayType = CurrentAutoPlayType == AutoPlayType.Fast ? AutoPlayType.Off : CurrentAutoPlayType + 1;
        // Who turns the pages again does so with Enter, too.
        if (CurrentAutoPlayType == AutoPlayType.Off)
            FocusRing.Hide();
        ApplyAutoPlay();
    }

    void ApplyAutoPlay()
    {
        Device.KeepAwake = CurrentAutoPlayType != AutoPlayType.Off;
        autoButton.Redraw();
        autoButtonSns.Redraw();
        onAutoPlayChanged.Invoke(CurrentAutoPlayType);
    }

    public void AddAutoPlayChanged(Action<AutoPlayType> listener) => onAutoPlayChanged.Add(listener);

    public void RemoveAutoPlayChanged(Action<AutoPlayType> listener) => onAutoPlayChanged.Remove(listener);

    /// <param name="readingSeconds">What the player still needs to read what is shown.</param>
    public void StartAutoPlayTimer(double readingSeconds = 0)
    {
        IsMessageContinuable = false;
        StopAutoPlayTimer();
        coTimer = AdvCoroutineManager.StartCoroutineByInstance(AutoPlayTimer(AutoPlayDelay + Math.Max(0, readingSeconds)));
    }

    public void StopAutoPlayTimer() => coTimer?.Stop();

    IEnumerator AutoPlayTimer(double seconds)
    {
        for (var timer = 0f; ; )
        {
            if (settings is not { IsPause: true })
            {
                // Not before "Auto" is on: the page that somebody is reading must not turn as they press it.
                if (CurrentAutoPlayType == AutoPlayType.Normal)
                    timer += Clock.Delta;
                if (CurrentAutoPlayType == AutoPlayType.Fast || timer > seconds)
                    break;
            }
            yield return null;
        }
        IsMessageContinuable = true;
    }

    public void SetAdvMode()
    {
        toggleMenu.Init();
        autoButton.Node.Active = true;
        autoButtonSns.Node.Active = false;
        ShowSkipAgain();
    }

    public void SetSnsMode()
    {
        toggleMenu.InitSns();
        autoButton.Node.Active = false;
        autoButtonSns.Node.Active = true;
        ShowSkipAgain();
    }

    public void SetPhoneMode() => toggleMenu.InitPhone();

    /// <summary>What the player owns, beside answers with a price.</summary>
    public void EnableHaveMoney()
    {
        haveMoney.Node.Active = true;
        ShowSkipAgain();
    }

    public void DisableHaveMoney()
    {
        haveMoney.Node.Active = false;
        ShowSkipAgain();
    }

    /// <summary>Switches the menu's own tap area.</summary>
    public void SetColliderEnable(bool flag)
    {
        SetRaycastTarget(eventTrigger.Node.Get<Graphic>(), flag);
        if (flag)
            tapArea = eventTrigger;
    }

    /// <summary>Takes taps from another screen's area instead of its own.</summary>
    public void OverwriteEventTrigger(UIEventTrigger? trigger)
    {
        SetColliderEnable(false);
        SetEventTriggerOnClick(trigger, () => IsClick = true);
        tapArea = trigger;
    }
}

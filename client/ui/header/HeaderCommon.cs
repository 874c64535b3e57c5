/*
 * Joins a screen's home button with its three counters and routes a press on a plus to whoever
 * handles it. Creation hides the counters, so a screen has to turn on those it wants; the first
 * frame then connects the plus buttons and refreshes the numbers. AP and tokens are sold through
 * SupplyOf, which must be set before a press, while the premium currency only raises events. The
 * counters work out their own numbers, and the header merely asks them to refresh.
 */
namespace KITRA.Common.Header;

using VemraUtil.Scene;

/// <summary>Which counter of the header.</summary>
public enum CurrencyType
{
    Invalid,
    Billing,
    Virtual,
    AP,
}

/// <summary>Home button and counters at the top of a screen.</summary>
public sealed class HeaderCommon : UIBase
{
    public required Button buttonHome;
    public required CurrencyBase billingCurrency,
        virtualCurrency,
        ap;

    /// <summary>After a purchase that began here.</summary>
    [Runtime]
    public Action? OnApSupplyFinished,
        OnVirtualSupplyFinished;

    /// <summary>First thing after a tap on the plus.</summary>
    [Runtime]
    public Action? OnVirtualPlusButton,
        OnBillingPlusButton;

    /// <summary>The player wants to buy premium currency.</summary>
    public static event Action? BillingWanted;

    /// <summary>Sells the player more AP or tokens without leaving the screen, then calls back.</summary>
    public static Func<CurrencyType, Action, IEnumerator> SupplyOf { private get; set; } = null!;

    public Button? ButtonHome => buttonHome;

    /// <summary>
    /// Invalid gives null, as does a value outside the enum, so callers have to allow for no
    /// counter.
    /// </summary>
    public CurrencyBase? GetCurrency(CurrencyType type) =>
        type switch
        {
            CurrencyType.Billing => billingCurrency,
            CurrencyType.Virtual => virtualCurrency,
            CurrencyType.AP => ap,
            _ => null,
        };

    public void SetHomeVisible(bool flag) => buttonHome.Node.Active = flag;

    public void SetHomeButton(Action? action, bool bOneShot, bool isAdd) =>
        SetButtonListener(
            buttonHome,
            () =>
            {
                SePlayer.PlaySE(SeId.Select, false);
                action?.Invoke();
            },
            bOneShot,
            isAdd
        );

    public void SetCurrencyVisible(CurrencyType type, bool flag) => SetActive(GetCurrency(type), flag);

    public void SetCurrencyButtonVisible(CurrencyType type, bool flag)
    {
        // Goes through the counter because it may refuse: a PaidCounter keeps its plus hidden
        // during the first tutorial even when the flag is true.
        if (GetCurrency(type) is { } counter && counter.Exists())
            counter.SetButtonVisible(flag);
    }

    public void SetCurrencyButtonEnable(CurrencyType type, bool flag)
    {
        if (GetCurrency(type) is { } counter && counter.Exists())
            counter.SetButtonEnable(flag);
    }

    /// <summary>
    /// Can be called while a gain is being counted: a FollowingCounter ignores Refresh as long as
    /// it counts or awaits flying rewards.
    /// </summary>
    public void UpdateHeaderInfo()
    {
        foreach (var counter in new[] { ap, virtualCurrency, billingCurrency })
            if (counter.Exists())
                counter.Refresh();
    }

    protected override void OnCreate()
    {
        SetHomeVisible(true);
        foreach (var counter in new[] { billingCurrency, virtualCurrency, ap })
            SetActive(counter, false);
    }

    protected override System.Collections.IEnumerator? OnFirstFrame()
    {
        // AP and tokens take one press until Supply connects them again, so a second tap cannot
        // start a second purchase. Billing stays connected, since nothing here would renew it.
        SetBuyListener(ap, OnClick_Ap, true);
        SetBuyListener(virtualCurrency, OnClick_Virtual, true);
        SetBuyListener(billingCurrency, OnClick_Billing, false);
        UpdateHeaderInfo();
        return null;
    }

    static void SetBuyListener(CurrencyBase? counter, Action action, bool isOneShot)
    {
        if (counter.Exists())
            counter.SetBuyListener(action, isOneShot);
    }

    /// <summary>
    /// The lambda reads the field only when the supply calls back, so a handler set or cleared in
    /// the meantime counts.
    /// </summary>
    void OnClick_Ap() => Supply(CurrencyType.AP, OnClick_Ap, () => OnApSupplyFinished?.Invoke());

    void OnClick_Virtual()
    {
        OnVirtualPlusButton?.Invoke();
        Supply(CurrencyType.Virtual, OnClick_Virtual, () => OnVirtualSupplyFinished?.Invoke());
    }

    /// <summary>The plus can be pressed again afterwards.</summary>
    void Supply(CurrencyType type, Action onPlus, Action onFinished)
    {
        // It outlives the screen that started it, so it runs on the scene loader.
        SceneManager.StartCoroutineByInstance(SupplyOf(type, () =>
            {
                SetBuyListener(GetCurrency(type), onPlus, true);
                onFinished();
            }));
    }

    void OnClick_Billing()
    {
        OnBillingPlusButton?.Invoke();
        BillingWanted?.Invoke();
    }

    protected override void OnDestroy()
    {
        // A supply can still be running on the scene loader; with these cleared, its callback no
        // longer reaches handlers of the destroyed screen.
        OnApSupplyFinished = null;
        OnVirtualSupplyFinished = null;
        base.OnDestroy();
    }
}

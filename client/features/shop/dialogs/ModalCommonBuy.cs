namespace KITRA.Shop.Modal;

using KITRA.SceneHome.UI;
using KITRA.Shop.UI;
using DialogButton = KITRA.Modal.Button;

/// <summary>Lets the player choose how much premium currency to spend on a top-up. The caller fills the captions.</summary>
public sealed class ModalCommonBuy : ModalBase
{
    /// <summary>A held button takes single steps up to a multiple of this, then speeds up.</summary>
    const int RoundStep = 10;
    const float SecondsToFullSpeed = 4;

    /// <summary>So long a number stands before a larger step, for the player to let go at it.</summary>
    const float SecondsToLetGo = .3f;
    static readonly int[] addTable = [10, 50, 100, 500];

    public required Text titleText,
        messageText,
        buyText,
        payText,
        payNumText,
        textBuyWealthBefore,
        textBuyWealthAfter,
        textBuyWealthIncrease;
    public required RawPicture imageIconBuy;
    public required ButtonExtention plusButton,
        minasButton;
    public required Node objPlusDisable,
        objMinasDisable;
    public required DialogButton cancelButton,
        okButton;

    Action? restorePhoneFrame;
    Action? onCancel;
    int rate,
        visibleMaxCount,
        maxPayCount;
    double? speedsUpSince;
    double steppedAt;

    public int PayCount { get; private set; } = 1;
    public int BeforeCount { get; private set; }
    long BuyCount => (long)PayCount * rate;

    public void Init(
        int rate,
        int beforeCount,
        int visibleMaxCount,
        Action<int>? onOk,
        Action? onCancel,
        Action? onShop,
        int defaultPayCount
    )
    {
        this.rate = rate;
        this.visibleMaxCount = visibleMaxCount;
        this.onCancel = onCancel;
        BeforeCount = beforeCount;
        PayCount = Math.Max(1, defaultPayCount);
        var room = visibleMaxCount - beforeCount;
        maxPayCount = room < 1 || rate < 1 ? 1 : room / rate + 1;
        Bind(okButton, "COMMON_AP_SHOP_OK_BTN", () => Answer(() => onOk?.Invoke(PayCount)));
        Bind(cancelButton, "COMMON_AP_SHOP_CANCEL_BTN", OnBackKey);
        BindStepper(plusButton, 1, room > 0);
        BindStepper(minasButton, -1, room > 0);
        Show();
        SetButtonInteractable(okButton.button, room > 0);
        Refresh();
    }

    void BindStepper(ButtonExtention? button, int direction, bool isUsable)
    {
        SetButtonInteractable(button, isUsable);
        SetStepListeners(button, () => Step(direction), () => StepOn(direction));
        SetButtonOnLongPressListener(button, () => speedsUpSince = null);
    }

    void StepOn(int direction)
    {
        if (PayCount % RoundStep == 0)
            speedsUpSince ??= Clock.Time;
        if (speedsUpSince is not { } since)
        {
            Step(direction);
            return;
        }
        if (Clock.Time < steppedAt + SecondsToLetGo)
            return;
        var share = Math.Min(1, (Clock.Time - since) / SecondsToFullSpeed);
        var gear = (int)((addTable.Length - 1) * share);
        Step(direction * addTable[gear]);
    }

    void Step(int change)
    {
        var next = Math.Clamp(PayCount + change, 1, maxPayCount);
        if (isFinished || next == PayCount)
            return;
        PayCount = next;
        steppedAt = Clock.Time;
        if (PayCount < maxPayCount)
            SePlayer.PlaySE(SeId.NumberCount, false);
        Refresh();
    }

    void Refresh()
    {
        payNumText.Value = CostInfoUI.CostText(PayCount, ItemDataManager.RurerEdevTotalCount);
        textBuyWealthBefore.Value = LocalizeManager.Format("COMMON_SHOP_BUY_NUM", Math.Min(BeforeCount, visibleMaxCount));
        textBuyWealthAfter.Value = LocalizeManager.Format(
            "COMMON_SHOP_BUY_NUM",
            Math.Min(BeforeCount + BuyCount, visibleMaxCount)
        );
        textBuyWealthIncrease.Value = $"+{Math.Clamp(BuyCount, 0, visibleMaxCount):#,0}";
        objPlusDisable.Active = PayCount >= maxPayCount;
        objMinasDisable.Active = PayCount <= 1 || BeforeCount >= visibleMaxCount;
    }

    protected override void OnBackKey() => Answer(onCancel);

    protected override void OnCreate()
    {
        base.OnCreate();
        restorePhoneFrame = PhoneFrame.Switch();
    }

    protected override void OnDestroy()
    {
        restorePhoneFrame?.Invoke();
        base.OnDestroy();
    }
}

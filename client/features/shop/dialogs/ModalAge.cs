namespace KITRA.Shop.Modal;

using global::Common.Modal;
using KITRA.App;
using DialogButton = KITRA.Modal.Button;

/// <summary>Asks for the player's age class, which decides the monthly spending limit.</summary>
public sealed class ModalAgeConfirmation : ModalBase
{
    public required Text title,
        message;
    public required DialogButton closeButton;

    /// <summary>One for each age class, from class 1.</summary>
    public DialogButton?[] choiceButtons = [];
    public Text?[] choiceLimitTexts = [];
    public required Node modalAgeErrorPrefab;

    Action? endAction,
        closeAct;
    bool isChosen;

    public void Init(Action? endAct, Action? cancelAct)
    {
        isAutoFinish = true;
        endAction = endAct;
        closeAct = cancelAct;
        title.Value = LocalizeManager.Get("SHOP_MODAL_AGE_CONFIRMATION_TITLE");
        message.Value = LocalizeManager.Get("SHOP_MODAL_AGE_CONFIRMATION_MESSAGE");
        Bind(closeButton, "SHOP_MODAL_AGE_CONFIRMATION_CANCEL_BTN", OnBackKey);
        BindVeil();
        for (var i = 0; i < choiceButtons.Length; i++)
        {
            var ageId = i + 1;
            Bind(choiceButtons[i], $"SHOP_MODAL_AGE_CHOICE_{ageId}", () => StartRoutine(ChoiceAct(ageId)));
            SetText(choiceLimitTexts[i], LimitText(ageId));
        }
        Show();
    }

    static string LimitText(int ageId) =>
        ShopBuyController.FindAge(ageId) is not { } age ? ""
        : ageId == ShopBuyController.AdultAgeId ? LocalizeManager.Get("SHOP_MODAL_AGE_CHOICE_BTN_NO_LIMIT")
        : LocalizeManager.Format("SHOP_MODAL_AGE_CHOICE_BTN_LIMIT", age.limited_pay.ToString("#,0"));

    protected override void OnBackKey()
    {
        if (!isChosen)
            Answer(closeAct);
    }

    IEnumerator ChoiceAct(int num)
    {
        if (isChosen || isFinished)
            yield break;
        isChosen = true;
        yield return ApiManager.UserSetAge(num, isSaved => isChosen = isSaved);
        // The server refused it, and has said so: the question stays.
        if (!isChosen)
            yield break;
        if (ResponseCache.ShopGetList?.shop is { } shop)
        {
            shop.AgeUpdate = GameTimer.Now;
            shop.age_id = num;
        }
        var acknowledgement = Manager.Create<ModalAgeError>(modalAgeErrorPrefab);
        acknowledgement?.Init(null, true);
        // The question gives its place to it for good.
        Node.Get<ModalBlur>()?.Close();
        animInOut.Out();
        yield return Wait.While(() => acknowledgement.Exists());
        Answer(endAction);
    }

    protected override IEnumerator _Finish()
    {
        if (!isChosen)
            yield return base._Finish();
    }
}

/// <summary>Tells the limit of the player's age class: as an error, or to acknowledge the choice.</summary>
public sealed class ModalAgeError : ModalBase
{
    public required Text title,
        message,
        info;
    public required DialogButton closeButton;
    Action? closeAct;

    public void Init(Action? closeAct, bool isConfirmation)
    {
        isAutoFinish = true;
        this.closeAct = closeAct;
        title.Value = LocalizeManager.Get(isConfirmation ? "SHOP_MODAL_AGE_CONFIRM_SETTING_TITLE" : "SHOP_MODAL_AGE_ERROR_TITLE");
        message.Value = LocalizeManager.Get("SHOP_MODAL_AGE_ERROR_MESSAGE");
        message.Node.Active = !isConfirmation;
        var age = ShopBuyController.FindAge(ResponseCache.ShopGetList?.shop.age_id) ?? new();
        var key = age.age_id == ShopBuyController.AdultAgeId ? "SHOP_MODAL_AGE_ERROR_INFO_NO_LIMIT" : "SHOP_MODAL_AGE_ERROR_INFO";
        info.Value = LocalizeManager.Format(
            key,
            LocalizeManager.Get($"SHOP_MODAL_AGE_CHOICE_{age.age_id}"),
            age.limited_pay.ToString("#,0")
        );
        Bind(closeButton, "SHOP_MODAL_AGE_ERROR_CANCEL_BTN", OnBackKey);
        BindVeil();
        Show();
    }

    protected override void OnBackKey() => Answer(closeAct);
}

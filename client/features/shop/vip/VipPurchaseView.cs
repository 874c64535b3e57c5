/*
 * Fills the page that sells the VIP subscription and runs its purchase, restore, cancel and
 * information buttons. VipPurchaseView only holds the parts; VipPurchaseViewController.Init sets
 * the fixed texts and listeners, then calls UpdateView for what depends on the subscription.
 * Longer flows pass through Run, which starts them on SceneManager and calls UpdateView when they
 * end. The controller can therefore outlive its view, and UpdateView returns early when the view
 * has gone.
 */
namespace KITRA.Shop.Vip;

using KITRA.Modal;
using KITRA.Util.Purchasing;
using VemraUtil.Scene;
using DialogButton = KITRA.Modal.Button;
using ShopDialogs = KITRA.Shop.Modal.Manager;

/// <summary>The parts of the page that sells VIP; its controller fills them.</summary>
public sealed class VipPurchaseView : UIBase
{
    public required Text textTitle,
        textMonthCourseAcquisition,
        textMonthCourseBonus,
        textMonthCourseBonusNum,
        textCautionJapanese,
        textNotesTitle,
        textNotesSentence;

    /// <summary>A line for each benefit, on a node with the benefit's name.</summary>
    public required Node benefitLines;
    public required DialogButton buttonPlan,
        buttonModelChange,
        buttonDetails,
        buttonTermsOfService,
        buttonPrivacyPolicy,
        buttonRestore;
    public required VipFreeTrialUI trialCourseUI;
    public required VipCourseUI monthCourseUI;
    public required Node modalImportantsPrefab,
        modalPlanPrefab,
        modalModelChangePrefab;

    public static VipPurchaseView? Create(Node? parent) => Templates.Load<VipPurchaseView>("Shop/VipPurchaseView", parent);
}

/// <summary>Fills the VIP page and carries out its buttons, in the shop's tab and in the VIP dialog alike.</summary>
public sealed class VipPurchaseViewController
{
    readonly VipSettings settings = new();
    VipPurchaseView? view;
    /// <summary>
    /// Null in the shop tab; the VIP dialog passes its own canvas, so that the plan dialog can be
    /// sorted above it.
    /// </summary>
    Canvas? parentCanvas;

    public void Init(VipPurchaseView view, Canvas? parentCanvas)
    {
        this.view = view;
        this.parentCanvas = parentCanvas;
        SetTexts(view);
        view.buttonPlan.SetButtonListener(() => Run(ProcessTrialFree()), false);
        view.buttonModelChange.Init(LocalizeManager.Get("SHOP_VIP_MODAL_MODELCHANGE_TITLE"), OnClick_ModelChange, false);
        view.buttonDetails.SetButtonListener(OnClick_Details, false);
        view.buttonTermsOfService.Init(
            LocalizeManager.Get("SHOP_VIP_TOP_TERMSOFSERVICE_BUTTON"),
            () => OpenPage(ServerSettingType.TermsOfServiceURL),
            false
        );
        view.buttonPrivacyPolicy.Init(
            LocalizeManager.Get("SHOP_VIP_TOP_PRIVACYPOLICY_BUTTON"),
            () => OpenPage(ServerSettingType.PrivacyPolicyURL),
            false
        );
        UpdateView();
    }

    public void UpdateView()
    {
        if (!view.Exists())
            return;
        // Must come before the reads below, which take the plan and trial status from this
        // snapshot.
        settings.Update();
        var lineup = settings.MonthlySubscriptionData;
        var isRunning = lineup?.IsOnGoing ?? false;
        var isPurchase = lineup?.IsPurchase ?? false;
        // Each status but After shows the trial ticket; After brings the monthly one. The other
        // ticket is switched off, and only the visible one gets its texts and cancel action.
        var isTrial = settings.Status != SubscriptionFreeStatus.After;
        view.textCautionJapanese.Node.Active = SpendingMode.IsOn && !VipSettings.IsEnding(lineup);
        view.trialCourseUI.Node.Active = isTrial;
        view.monthCourseUI.Node.Active = !isTrial;
        if (isTrial)
            view.trialCourseUI.InitByFreeTrial(
                lineup,
                settings.Status == SubscriptionFreeStatus.Going,
                isRunning,
                isPurchase,
                OnClick_Purchase
            );
        else
            view.monthCourseUI.InitByMonthly(lineup, isRunning, isPurchase, OnClick_Purchase);
        (isTrial ? (VipTicketUI?)view.trialCourseUI : view.monthCourseUI)?.SetCancelAction(() =>
            Run(ShopSubscriptionBuyController.Manage())
        );
        // Bound anew at each refresh, unlike the buttons set in Init; Run ends with a refresh, so
        // the listener is set again after each restore.
        view.buttonRestore.Init(LocalizeManager.Get("SHOP_VIP_TOP_RESTORE_BUTTON"), () => Run(Restore()));
    }

    static void SetTexts(VipPurchaseView view)
    {
        var gems = VipSettings.Value(ServerSettingType.SubscriptionHcOnMonth);
        view.textTitle.Value = LocalizeManager.Get("SHOP_VIP_TOP_TITLE");
        var amount = LocalizeManager.Format("SHOP_VIP_TOP_COUSE_GET_NUM", gems);
        // The flag is false for exactly 1 and true for 0 or 500, so the unit can agree with the
        // number.
        var unit = LocalizeManager.Get("SHOP_VIP_TOP_COUSE_GET_PTS", gems != 1);
        view.textMonthCourseAcquisition.Value =
            $"{LocalizeManager.WithUnit($"<b><size=24>{amount}</size></b>", unit)} {LocalizeManager.Get("SHOP_VIP_TOP_COUSE_GET_TEXT")}";
        view.textMonthCourseBonus.Value = LocalizeManager.Get("SHOP_VIP_TOP_COUSE_BONUS_GET");
        view.textMonthCourseBonusNum.Value = LocalizeManager.Format(
            "SHOP_VIP_TOP_COUSE_BONUS_GET_NUM",
            VipSettings.Value(ServerSettingType.SubscriptionHcByContinue)
        );
        view.textCautionJapanese.Value = LocalizeManager.Get("SHOP_VIP_TOP_COUSE_CAUTION_JAPANESE");
        view.textNotesTitle.Value =
            $"{LocalizeManager.Get("SHOP_VIP_WARNING_TITLE_SHIKAKU_ANDROID")} {LocalizeManager.Get("SHOP_VIP_WARNING_TITLE_ANDROID")}";
        view.textNotesSentence.Value = LocalizeManager.Get("SHOP_VIP_WARNING_CONTEXT_ANDROID");
        foreach (var benefit in VipBenefit.All)
        {
            // The child node's name must equal VipBenefit.Name, or the text and the visibility
            // miss their line. This runs only from Init, so a benefit released while the page is
            // open appears when the page is next built.
            var line = view.benefitLines.Find(benefit.Name);
            UIBase.SetText(line?.GetBelow<Text>(), benefit.Format(benefit.PageKey));
            UIBase.SetActive(line, benefit.IsReleased);
        }
    }

    /// <summary>Runs a flow that outlives the page, and refreshes the page afterwards.</summary>
    void Run(IEnumerator flow) => SceneManager.StartCoroutineByInstance(RefreshAfter(flow));

    IEnumerator RefreshAfter(IEnumerator flow)
    {
        yield return flow;
        UpdateView();
    }

    void OnClick_Purchase()
    {
        // Reads the plan at the press; without one the press does nothing.
        if (settings.MonthlySubscriptionData?.MasterData is { } plan)
            Run(Purchase.Of(plan).Run());
    }

    void OnClick_Details() => ShopDialogs.Create<ModalVipImportants>(view?.modalImportantsPrefab)?.InitByBenefits();

    void OnClick_ModelChange() => ShopDialogs.Create<ModalModelChange>(view?.modalModelChangePrefab);

    static void OpenPage(ServerSettingType page)
    {
        if (ServerSettingManager.GetUrl(page) is { Length: > 0 } url)
            ModalManager.OpenWebView(url, true);
    }

    static IEnumerator Restore()
    {
        var isDone = false;
        PurchaseManager.DispLoading = true;
        // Whatever the callback receives, it ends the wait; the purchase setup then runs again
        // before RefreshAfter redraws the page.
        PurchaseManager.Restore(_ => isDone = true);
        yield return Wait.Until(() => isDone);
        yield return PurchaseInitializer.InitAndWait(null, true);
    }

    /// <summary>Offers the plan in a dialog of its own, and waits until that is gone.</summary>
    IEnumerator ProcessTrialFree()
    {
        if (ShopDialogs.Create<ModalVipPlan>(view?.modalPlanPrefab) is not { } dialog)
            yield break;
        // The dialog gives UpdateView to Answer once its purchase flow ends; closing it by its
        // button gives null, and the page is then refreshed only by RefreshAfter.
        dialog.Init(settings.MonthlySubscriptionData, UpdateView);
        // One above the parent: with the VIP dialog at order 10, this one gets 11 and isn't hidden
        // behind it.
        if (parentCanvas.Exists())
            dialog.SetCanvasSortingOrder(parentCanvas.Order + 1);
        // Without this wait RefreshAfter would redraw the page while the dialog is still open,
        // before any purchase in it.
        yield return Wait.While(() => dialog.Exists());
    }
}

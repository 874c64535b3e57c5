namespace KITRA.Shop.Vip;

using VemraUtil.Scene;
using DialogButton = KITRA.Modal.Button;
using MasterLineup = KITRA.Network.Response.MasterShop.List.Lineup;
using ModalBase = KITRA.Shop.Modal.ModalBase;
using SceneShop = KITRA.SceneShop.SceneShop;

/// <summary>The VIP page as a dialog, for any screen that needs VIP. It closes itself.</summary>
public sealed class ModalVip : ModalBase
{
    public required DialogButton buttonShop,
        buttonOk;
    public required Node parentTrans;

    /// <summary>Runs when the player goes to the shop.</summary>
    [Runtime]
    public Action? onShopAction;

    /// <summary>Runs as the dialog begins to close, when the player has joined VIP in it: the screen below changes unseen.</summary>
    [Runtime]
    public Action? onJoinedAction;

    bool wasVip;

    public void Init()
    {
        wasVip = UserManager.IsVipUser();
        Bind(buttonShop, "SHOP_TOP_TITLE", () => Answer(OnClick_Shop));
        Bind(buttonOk, "SHOP_VIP_MODAL_CLOSE_BUTTON", OnBackKey);
        BindVeil();
        Show();
        if (VipPurchaseView.Create(parentTrans) is { } view)
            new VipPurchaseViewController().Init(view, canvas);
    }

    protected override void OnBackKey() => Answer(Close);

    void Close()
    {
        SceneManager.StartCoroutineByInstance(Finish(true));
        if (!wasVip && UserManager.IsVipUser())
            onJoinedAction?.Invoke();
    }

    void OnClick_Shop()
    {
        onShopAction?.Invoke();
        // The screen below brings itself up to date on the way back from the shop.
        onJoinedAction = null;
        Close();
        if (SceneManager.CurrentSceneId == SceneId.SceneShop)
            SceneShop.OnVipByShopScene?.Invoke();
        SceneShop.PlayShopScene(ShopType.Vip, false);
    }
}

/// <summary>Every benefit of VIP, with a picture and an explanation.</summary>
public sealed class ModalVipImportants : ModalBase
{
    public required DialogButton buttonClose;
    public required VipSpecialGiftUI cloneImage;

    public void InitByBenefits()
    {
        isAutoFinish = true;
        foreach (var benefit in VipBenefit.All.Where(benefit => benefit.IsReleased))
            Instantiate(cloneImage, cloneImage.Node.Parent)?.Init(benefit);
        Bind(buttonClose, "SHOP_VIP_MODAL_BENEFITS_CLOSE_BUTTON", OnBackKey);
        BindVeil();
        Show();
    }

    protected override void OnBackKey() => Answer(null);
}

/// <summary>One benefit in the list of details.</summary>
public sealed class VipSpecialGiftUI : UIBase
{
    public required Text textTitle,
        textSentence;
    public required RawPicture image;
    public Node? imageDefault;

    public void Init(VipBenefit benefit)
    {
        textTitle.Value = benefit.Format(benefit.LineKey);
        textSentence.Value = benefit.Format(benefit.SentenceKey);
        Utility.LoadImage(benefit.PicturePath, image, imageDefault);
        SetActive(this, true);
    }
}

/// <summary>Offers the monthly plan by itself, and buys it when it is pressed.</summary>
public sealed class ModalVipPlan : ModalBase
{
    public required DialogButton buttonClose;
    public required Text textMessage,
        textMessageWarning;
    public required VipPlanUI monthPlanUI;
    Action? onUpdate;

    public void Init(ShopDataManager.LineupData? monthlySubscriptionData, Action? onUpdate)
    {
        isAutoFinish = true;
        textMessage.Value = LocalizeManager.Get("SHOP_VIP_MODAL_PLAN_MESSAGE");
        textMessageWarning.Value = LocalizeManager.Get("SHOP_VIP_MODAL_PLAN_WARNING");
        var isRunning = monthlySubscriptionData?.IsOnGoing ?? false;
        textMessage.Node.Active = !isRunning;
        textMessageWarning.Node.Active = !VipSettings.IsEnding(monthlySubscriptionData);
        Bind(buttonClose, "SHOP_VIP_MODAL_PLAN_CLOSE_BUTTON", OnBackKey);
        Show();
        this.onUpdate = onUpdate;
        monthPlanUI.InitByMonthly(monthlySubscriptionData, isRunning, () =>
            SceneManager.StartCoroutineByInstance(SubscriptionPurchase(monthlySubscriptionData?.MasterData))
        );
    }

    IEnumerator SubscriptionPurchase(MasterLineup? plan)
    {
        if (plan != null)
            yield return Purchase.Of(plan).Run();
        Answer(onUpdate);
    }

    protected override void OnBackKey() => Answer(null);
}

/// <summary>Explains how VIP moves to another device.</summary>
public sealed class ModalModelChange : ModalBase
{
    public required DialogButton buttonOk;
    public required Text textTitle,
        textSentence;

    protected override void OnCreate()
    {
        base.OnCreate();
        isAutoFinish = true;
        textTitle.Value = LocalizeManager.Get("SHOP_VIP_MODAL_MODELCHANGE_TITLE");
        textSentence.Value = LocalizeManager.Get("SHOP_VIP_MODAL_MODELCHANGE_SENTENCE");
        Bind(buttonOk, "SHOP_VIP_MODAL_MODELCHANGE_CLOSE_BUTTON", OnBackKey);
    }

    protected override void OnBackKey() => Answer(null);
}

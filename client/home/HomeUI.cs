namespace KITRA.SceneHome.UI;

using KITRA.Common.Header;
using KITRA.Launcher;
using KITRA.SceneHome.App;
using KITRA.SceneHome.UI.NoticeWid;
using KITRA.SceneShop;
using KITRA.SceneZevevida.UI;
using KITRA.Shop;
using VemraUtil.Scene;

/// <summary>The view of home. Its static members may be called from any scene; without home they do nothing.</summary>
public sealed partial class HomeUI : UIBase
{
    public enum CanvasNumber
    {
        UPPER_TAB,
        UI,
        CHARA,
        BG,
        PHONE,
    }

    public enum UINumber
    {
        SUGGESTION,
        MESSAGEBOX,
        LOCK_SCREEN,
    }

    public enum HomeAnimationNumber
    {
        HOME_IN,
        HOME_OUT,
        HOME_START,
    }

    public enum CanvasLockScreenType
    {
        Normal,
        LoginBonus,
        Invalid,
    }

    /// <summary>How much faster a clip runs once the player has tapped.</summary>
    const float HurrySpeed = 4;

    static HomeUI? instance;

    public required Canvas canvasUpperTab,
        canvasUI,
        canvasChara,
        canvasBG,
        canvasLockScreen;
    public required CharaNoneUI charaNone;
    public required LockScreenUI lockScreenUI;
    public required SkinshipIconUI skinshipIconUI;
    public required PlayerLevelUI playerLevelUI;
    public required BackGroundManager backGroundUI;
    public required CurrencyBase billingCurrency,
        virtualCurrency,
        apCurrency;
    public required Button buttonOption;

    /// <summary>What stands before the person; a still brings its own foreground.</summary>
    public required Node desk;

    /// <summary>Where the background stands when it is a room, and when it is a still.</summary>
    public required Node roomAnchor,
        stillAnchor;

    public required Node transArrowTutorialPos,
        transArrowTutorial2Pos,
        transMaskTutorial;

    ClipPlayer? homeAnimation;
    Routine? backGroundProc;

    public static bool IsBgLoaded => instance?.backGroundUI.IsBgLoaded ?? false;

    public static bool IsLocked => instance?.lockScreenUI.Node.Active ?? false;

    /// <summary>The phone comes in or goes out.</summary>
    public static bool IsPhoneMoving => instance?.homeAnimation is { IsPlaying: true };

    public static CanvasLockScreenType SetCanvasLockScreenType
    {
        set
        {
            if (value == CanvasLockScreenType.Invalid || instance?.canvasLockScreen is not { } canvas)
                return;
            canvas.SortingLayer = value == CanvasLockScreenType.Normal ? "LockScreen" : "";
            canvas.Order = 0;
        }
    }

    protected override void OnCreate()
    {
        instance = this;
        homeAnimation = Node.Get<ClipPlayer>();
    }

    protected override void OnDestroy()
    {
        if (instance == this)
            instance = null;
        base.OnDestroy();
    }

    public static void Initialize()
    {
        if (instance is not { } view)
            return;
        Launcher.Enable = false;
        NoticeWidManager.Enable = true;
        view.InitializeMessageBox();
        view.skinshipIconUI.OnPressAction = () => HomeSystem.OnPlaySkinShip?.Invoke();
        view.apCurrency.SetBuyListener(OnClick_Ap, true);
        view.virtualCurrency.SetBuyListener(OnClick_Virtual, true);
        view.billingCurrency.SetBuyListener(OnClick_Billing, false);
        UpdateVirtualCurrency();
        UpdateBillingCurrency();
        UpdatePlayerInfo();
        SetButtonListener(view.buttonOption, OpenOptions);
        SetAvtiveUI(UINumber.SUGGESTION, false);
    }

    static void OpenOptions()
    {
        AppSceneManager.LoadAppScene(SceneId.SceneOption, null);
        SePlayer.PlaySE(SeId.DecideSmall, false);
    }

    public static void OnClick_Ap()
    {
        if (instance is { } view)
            view.StartRoutine(
                ShopSupplyController.Supply(CurrencyType.AP, () => view.apCurrency.SetBuyListener(OnClick_Ap, true))
            );
    }

    public static void OnClick_Virtual()
    {
        if (instance is { } view)
            view.StartRoutine(
                ShopSupplyController.Supply(CurrencyType.Virtual, () =>
                    view.virtualCurrency.SetBuyListener(OnClick_Virtual, true)
                )
            );
    }

    public static void OnClick_Billing() => SceneShop.PlayShopScene(ShopType.RurerEdev, false);

    public static void SetActiveCanvas(CanvasNumber canvas, bool active)
    {
        if (instance is not { } view)
            return;
        if (canvas == CanvasNumber.PHONE)
            PhoneUIManager.Instance?.IsActiveUI = active;
        SetActive(
            canvas switch
            {
                CanvasNumber.UPPER_TAB => view.canvasUpperTab,
                CanvasNumber.UI => view.canvasUI,
                CanvasNumber.CHARA => view.canvasChara,
                CanvasNumber.BG => view.canvasBG,
                _ => null,
            },
            active
        );
    }

    public static void SetAvtiveUI(UINumber num, bool active)
    {
        Component? widget = num switch
        {
            UINumber.SUGGESTION => instance?.skinshipIconUI,
            UINumber.MESSAGEBOX => instance?.messageBox,
            UINumber.LOCK_SCREEN => instance?.lockScreenUI,
            _ => null,
        };
        SetActive(widget, active);
    }

    public static void PlayHomeAnimation(HomeAnimationNumber num, Action? callback)
    {
        var clip = num switch
        {
            HomeAnimationNumber.HOME_IN => "Home_In",
            HomeAnimationNumber.HOME_OUT => "Home_Out",
            HomeAnimationNumber.HOME_START => "Home_Start",
            _ => null,
        };
        if (clip != null && instance?.homeAnimation is { } clips)
            instance.StartRoutine(PlayClip(clips, clip, callback));
    }

    /// <summary>Plays a clip that a tap hurries along.</summary>
    internal static IEnumerator PlayClip(ClipPlayer clips, string name, Action? callback)
    {
        clips.Play(name);
        clips.Current?.Speed = 1;
        while (clips.Exists() && clips.IsPlaying)
        {
            if (Input.IsHeld())
                clips.Current?.Speed = HurrySpeed;
            yield return null;
        }
        callback?.Invoke();
    }

    /// <summary>An event of the clips: the icons pop up one after another.</summary>
    public void PopIcons() => AppMenuManager.PopIcons();

    public static void PlayLockScreenApproach() => instance?.lockScreenUI.PlayApproach();

    public static IEnumerator PlayLockScreenAnimation()
    {
        if (instance?.lockScreenUI is { } lockScreen)
            yield return lockScreen.PlayUnlockAnimation();
    }

    public static void UpdateVirtualCurrency() => instance?.virtualCurrency.Refresh();

    public static void UpdateBillingCurrency() => instance?.billingCurrency.Refresh();

    public static void UpdatePlayerInfo() => instance?.playerLevelUI.UpdateView();

    public static void ClosePlayerLevelUI()
    {
        if (instance?.playerLevelUI is { } level)
            instance.StartRoutine(level.CloseLevelInfoMenu());
    }

    /// <summary>Does nothing if it is the one shown.</summary>
    public static void CreateBackGroundObject(int bgId)
    {
        if (instance is not { backGroundUI: { } builder } view)
            return;
        view.backGroundProc?.Stop();
        view.backGroundProc = view.StartRoutine(builder.Create(bgId, bReload: false, isCovered: true));
    }

    /// <summary>Ends at once when no background is being built.</summary>
    public static IEnumerator WaitForBackGround()
    {
        yield return Wait.While(static () => instance?.backGroundProc is { IsRunning: true });
    }

    public static void AgainSetBackGroundEffectTexture() => instance?.backGroundUI.AgainSetEffectTexture();

    public static void OpenCharaNoneUI()
    {
        if (instance?.charaNone is { } card)
            SceneManager.StartCoroutineByInstance(card.Open());
    }

    public static void CloseCharaNoneUI()
    {
        if (instance?.charaNone is { } card)
            SceneManager.StartCoroutineByInstance(card.Close());
    }

    public static void SetUiByCharaType(bool isMovieStill)
    {
        instance?.skinshipIconUI.SetButtonType(isMovieStill ? SkinshipIconUI.OverStill : SkinshipIconUI.InRoom);
        instance?.SetMessageFrame(isMovieStill);
        SetActive(instance?.desk, !isMovieStill);
        instance?.backGroundUI.Node.SetParent(isMovieStill ? instance.stillAnchor : instance.roomAnchor);
    }

    public static Node? GetTutorialPos() => instance?.transArrowTutorialPos;

    public static Node? GetTutorial2Pos() => instance?.transArrowTutorial2Pos;

    public static Node? GetMaskTutorial() => instance?.transMaskTutorial;
}

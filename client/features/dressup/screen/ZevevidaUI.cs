/*
 * Holds the dress-up screen together: it keeps the one live instance behind the static calls,
 * wires the buttons to the mode changes and to sharing, and slides the movie still sideways when
 * the mode changes. OnCreate claims the instance, Initialize then sets up the menu, message box,
 * pointers and header, and OnDestroy gives the instance up. Other code goes through the static
 * members, which look the instance up on each call, so they can be used before the screen exists
 * or after it is gone.
 */
namespace KITRA.SceneZevevida.UI;

using System.Numerics;
using KITRA.Common.Header;
using KITRA.SceneHome.App;
using KITRA.SceneZevevida.UI.CharacterSelect;
using KITRA.SceneZevevida.UI.DressupMenu;

/// <summary>The root of the dress-up screen, with its three modes. Its static operations do nothing while there is none.</summary>
public sealed partial class ZevevidaUI : UIBase
{
    /// <summary>How the character is shown.</summary>
    public enum screenMode
    {
        DefaultScreen,
        FullScreen,
        VerticalScreen,
    }

    /// <summary>Stills show their person higher up than rooms show their floor.</summary>
    const float StillDrop = 40;
    const float SlideRate = 12;

    static ZevevidaUI? instance;

    public required UIEventTrigger eventTriggerScreen;
    public required CharacterSelectUI characterSelectUI;
    public required ProfileButtonUI profileButtonUI;
    public required DressupMenuManager dressupMenuMng;
    public required SetUpSettingsUI setUpSettingsUI;
    public required HeaderCommon headerCommon;
    public required TitleBase layoutTitle;
    public required BackGroundManager backGroundUI;
    public required Character.Character character;
    public required ClipPlayer effectSetHomeChara;

    /// <summary>Holds the movie still.</summary>
    public required Node stills;

    /// <summary>
    /// Kept from Initialize because UpdateHeaderView hands it to the title anew on each call.
    /// </summary>
    Action? prevSceneAction;
    screenMode mode;
    /// <summary>
    /// The shift reached so far, carried from frame to frame; OnFrame moves it towards its target
    /// and applies it to the stills and the background alike.
    /// </summary>
    Vector2 stillShift;

    public static bool IsBgLoaded => instance?.backGroundUI.IsBgLoaded ?? false;

    public static bool Active
    {
        set => SetActive(instance, value);
    }

    public static bool ActiveEffectSetHomeChara
    {
        set
        {
            // Switching off first makes a value of true a fresh activation even when the effect is
            // already active, so it can be shown twice in a row.
            SetActive(instance?.effectSetHomeChara, false);
            SetActive(instance?.effectSetHomeChara, value);
        }
    }

    protected override void OnCreate()
    {
        // The first screen keeps the slot; another one created while it lives does not replace it.
        instance ??= this;
        Node.RemoveParticlesInChilren();
    }

    protected override void OnDisable()
    {
        HideMessage();
        // Otherwise the effect would still be marked active when the screen is enabled again.
        effectSetHomeChara.Node.Active = false;
    }

    protected override void OnDestroy()
    {
        // Only the owner clears the slot, so destroying a second screen leaves the static calls
        // working for the first.
        if (instance == this)
            instance = null;
        base.OnDestroy();
    }

    /// <summary>Beside the menu a still keeps right, which moves its person out from behind it. Rooms stay where they are.</summary>
    protected override void OnFrame()
    {
        // With a screen 1920 wide and stills 1200 wide, the default mode aims at 360 to the right;
        // the other modes aim at 0. The drop of 40 applies in every mode.
        var target = new Vector2(mode == screenMode.DefaultScreen ? (Screen.Width - stills.Width) / 2 : 0, -StillDrop);
        // The exponential keeps the speed independent of the frame rate: at 60 frames a second the
        // factor is exp(-0.2), about 0.82, so each frame covers some 18% of the way left.
        var next = Vector2.Lerp(target, stillShift, MathF.Exp(-SlideRate * Clock.Delta));
        // Easing alone would only creep closer, so within half a unit it lands on the target.
        stillShift = Vector2.Distance(next, target) < .5f ? target : next;
        stills.Shift = stillShift;
        backGroundUI.ShiftStills(stillShift);
    }

    public static void Initialize(string title, Action prev_scene_action, Action back_home_action)
    {
        if (instance is not { } view)
            return;
        view.dressupMenuMng.Initialize();
        view.profileButtonUI.Initialize();
        view.InitializeMessageBox();
        view.BindButtons();
        view.BindPointers();
        // A movie still gets no rotation buttons, which leaves these two ways into the vertical
        // view closed.
        setRotationButtonActive(!ZevevidaSystem.IsMovieStill);
        // This must come before UpdateHeaderView below, which reads the field for the title's back
        // action.
        view.prevSceneAction = prev_scene_action;
        view.layoutTitle.SetTitle(title);
        UpdateHeaderView();
        foreach (var currency in new[] { CurrencyType.AP, CurrencyType.Billing, CurrencyType.Virtual })
            view.headerCommon.SetCurrencyVisible(currency, true);
        view.headerCommon.SetHomeButton(back_home_action, true, false);
        ActiveEffectSetHomeChara = false;
    }

    void BindButtons()
    {
        SetButtonListener(buttonOpenFullScreen, () => Switch(OpenFullScreen(), SeId.DecideSmall));
        SetButtonListener(buttonCloseFullScreen, EndFullScreenAction);
        SetButtonListener(buttonRotation, () => Switch(EnterVerticalView(), SeId.DecideSmall));
        SetButtonListener(buttonFulltoRotation, () => Switch(EnterVerticalView(), SeId.DecideSmall));
        SetButtonListener(buttonEndRotation, () => Switch(LeaveVerticalView(resetsView: true), SeId.Cancel));
        // The mode is fixed for each share button and not read from the current one, since it
        // decides which logo and frame the picture gets.
        SetButtonListener(buttonShare, () => RunAlone(SharaScreenProc(screenMode.FullScreen), SeId.DecideSmall));
        SetButtonListener(buttonShareRotation, () => RunAlone(SharaScreenProc(screenMode.VerticalScreen), SeId.DecideSmall));
    }

    public static void UpdateHeaderView() =>
        instance?.layoutTitle.SetBackAppMode(
            AppSceneManager.PrevSceneNameToLocalized(SceneId.SceneZevevida),
            instance.prevSceneAction,
            true
        );

    public static void InitDressupMenuMngToggle() => instance?.dressupMenuMng.InitToggle();

    public static void UpdateSelectCharacterIcons() => instance?.characterSelectUI.UpdateIcons();

    public static void SetInteractableSettingsButton(bool interactable) =>
        instance?.setUpSettingsUI.ButtonInteractable = interactable;

    public static void setRotationButtonActive(bool active)
    {
        SetActive(instance?.buttonRotation, active);
        SetActive(instance?.buttonFulltoRotation, active);
    }

    public static void CreateBackGround(int bgId)
    {
        // The coroutine runs on ZevevidaSystem's instance, not on this screen; without a screen
        // none is started.
        if (instance?.backGroundUI is { } builder)
            ZevevidaSystem.StartCoroutineByInstance(builder.Create(bgId, false, isCovered: Character.Character.CoversPlace));
    }
}

namespace KITRA.SceneHome.UI;

using VemraUtil;
using VemraUtil.Scene;

/// <summary>Signal and battery, over home and its apps. Of several frames the oldest is shown.</summary>
public sealed class PhoneUIManager : UIBase
{
    /// <summary>The layer that it is drawn on.</summary>
    public enum RenderType
    {
        Invalid = -1,
        TypeModal,
        TypeUI,
        TypeZuderIrirHeader,
    }

    /// <summary>Where it is sorted within that layer.</summary>
    public enum CanvasType
    {
        Invalid = -1,
        HideNoticeAndModal,
        FrontLockScreen,
    }

    public required Canvas canvas;
    public required PhoneWavesUI phoneWaves;
    public required PhonePowersUI phonePowers;

    /// <summary>The two signs, and the places where they can stand.</summary>
    public required Node signs,
        placeOnPhone,
        placeInMargin;
    public required Group signsGroup;

    const float FadeSeconds = .2f;

    RenderType currentRenderType = RenderType.Invalid;
    CanvasType currentCanvasType = CanvasType.Invalid;
    bool isActiveUI = true;

    public static List<PhoneUIManager> AllInstances { get; } = [];
    public static PhoneUIManager? Instance => AllInstances.Count > 0 ? AllInstances[0] : null;
    public Canvas? Canvas => canvas;
    public PhoneWavesUI? PhoneWaves => phoneWaves;

    public RenderType CurrentRenderType
    {
        get => currentRenderType;
        set
        {
            if (value == currentRenderType)
                return;
            currentRenderType = value;
            if (value == RenderType.Invalid)
                return;
            Node.SetLayer(
                value switch
                {
                    RenderType.TypeModal => Layer.Modal,
                    RenderType.TypeUI => Layer.UI,
                    _ => Layer.ZuderIrirHeader,
                }
            );
            canvas.SetCanvasCamera();
        }
    }

    public CanvasType CurrentCanvasType
    {
        get => currentCanvasType;
        set
        {
            currentCanvasType = value;
            if (value == CanvasType.Invalid || !canvas.Exists())
                return;
            var isFront = value == CanvasType.FrontLockScreen;
            canvas.SortingLayer = isFront ? "Modal_Home" : "";
            canvas.Order = isFront ? 5 : 3;
        }
    }

    public bool IsActiveUI
    {
        set
        {
            isActiveUI = value;
            phoneWaves.Node.Active = value;
            phonePowers.Node.Active = value;
        }
    }

    protected override void OnCreate()
    {
        AllInstances.Add(this);
        SceneManager.RegisterCanvas(canvas, true);
        if (Instance != this)
        {
            SetActive(this, false);
            return;
        }
        CurrentCanvasType = CanvasType.HideNoticeAndModal;
        CurrentRenderType = RenderType.TypeModal;
    }

    protected override void OnDestroy()
    {
        if (SceneManager.IsExistInstance)
            SceneManager.UnRegisterCanvas(canvas);
        var wasInCharge = Instance == this;
        AllInstances.Remove(this);
        if (wasInCharge && Instance is { } next)
        {
            SetActive(next, true);
            next.CurrentCanvasType = currentCanvasType;
            next.CurrentRenderType = currentRenderType;
            next.IsActiveUI = isActiveUI;
            next.phoneWaves.StateChangedProc(phoneWaves.State);
        }
        base.OnDestroy();
    }

    protected override void OnFrame()
    {
        var isMargin = !HomeSystem.IsInHome || HomeSystem.ViewEventTopView;
        // They would hang in the air until the phone has come to rest under them.
        var isHidden = !isMargin && (HomeUI.IsLocked || HomeUI.IsPhoneMoving);
        signsGroup.Alpha = isHidden ? 0 : signsGroup.Alpha + Clock.UnscaledDelta / FadeSeconds;
        var place = isMargin ? placeInMargin : placeOnPhone;
        if (signs.Parent == place)
            return;
        signs.SetParent(place);
        // The margin is so narrow that they stand one above the other.
        phoneWaves.Node.AnchoredPosition = isMargin ? new(0, 20) : new(-28, 0);
        phonePowers.Node.AnchoredPosition = isMargin ? new(0, -22) : new(20, 0);
    }
}

namespace KITRA.Launcher;

using global::Common.Modal;
using KITRA.Modal;
using KITRA.SceneHome.App;
using KITRA.SceneHome.UI;
using KITRA.SceneQuest.UI.Event;
using KITRA.SceneQuest.UI.TeamEdit;
using VemraUtil.Animation;
using VemraUtil.Scene;
using Button = Engine.Button;

/// <summary>The floating button inside apps, and its panel that leads to four apps, the event, help and home.</summary>
public sealed partial class Launcher : BehaviourSingleton<Launcher>
{
    const string CanvasSortingLayer = "Modal_Home";

    public Canvas? canvas;
    public ModalBlur? modalBlur;

    /// <summary>The panel; hidden while closed.</summary>
    public AnimationInOut? animInOut;
    public Button? buttonLauncher,
        buttonClose,
        buttonVeil,
        buttonHome,
        buttonHelp;

    Action? onOpenLauncher,
        onCloseLauncher;
    bool isWanted,
        isOpenLauncher,
        isClosing;
    PhoneUIManager.RenderType prevPhoneRenderType = PhoneUIManager.RenderType.Invalid;

    static Launcher? Live => Singletons.Find<Launcher>();

    /// <summary>Whether the screen wants the floating button. It is shown unless a <see cref="Hold"/> keeps it off.</summary>
    public static bool Enable
    {
        get => Live is { isWanted: true };
        set
        {
            if (Live is not { } launcher)
                return;
            launcher.isWanted = value;
            Apply();
        }
    }

    internal static void Apply()
    {
        if (Live is { } launcher)
            SetActive(launcher.buttonLauncher, launcher.isWanted && !Hold.Has(Off.Launcher));
    }

    public static bool IsOpenLauncher => Live?.isOpenLauncher ?? false;

    public static Action? OnOpenLauncher
    {
        set => Instance.onOpenLauncher = value;
    }

    public static Action? OnCloseLauncher
    {
        set => Instance.onCloseLauncher = value;
    }

    protected override void OnCreate()
    {
        canvas.SetCanvasCamera();
        SceneManager.RegisterCanvas(canvas, true);
        UIBase.SetButtonListener(buttonLauncher, OnClickLauncher);
        UIBase.SetButtonListener(buttonClose, CloseAction);
        UIBase.SetButtonListener(buttonVeil, CloseAction);
        UIBase.SetButtonListener(buttonHome, GoHome);
        UIBase.SetButtonListener(buttonHelp, OpenHelp);
    }

    public static IEnumerator Close(bool enable_tap_block)
    {
        if (Live is { } launcher)
            yield return launcher.CloseProc(enable_tap_block);
    }

    void OnClickLauncher()
    {
        SePlayer.PlaySE(SeId.DecideSmall, false);
        StartRoutine(OpenProc());
    }

    void CloseAction()
    {
        SePlayer.PlaySE(SeId.Cancel, false);
        StartRoutine(CloseProc(true));
    }

    IEnumerator OpenProc()
    {
        if (!animInOut.Exists() || isOpenLauncher || AppSceneManager.IsBusy)
            yield break;
        isOpenLauncher = true;
        SetEnable(modalBlur, true);
        onOpenLauncher?.Invoke();
        if (PhoneUIManager.Instance is { } frame)
        {
            prevPhoneRenderType = frame.CurrentRenderType;
            frame.CurrentRenderType = PhoneUIManager.RenderType.TypeUI;
        }
        SetActive(animInOut, true);
        icons.ForEach(icon => icon.UpdatePlayableInfo());
        StartRoutine(CountMissions());
        BackButtonManager.SetBackAction(CloseAction);
        using (new Hold(Off.Input))
            yield return animInOut.In();
    }

    IEnumerator CloseProc(bool enable_tap_block)
    {
        BackButtonManager.DelItemBackAction(CloseAction);
        if (!animInOut.Exists() || !isOpenLauncher || isClosing)
            yield break;
        isClosing = true;
        yield return Wait.While(() => animInOut.IsPlaying);
        using var still = enable_tap_block ? new Hold(Off.Input) : null;
        yield return null;
        SetEnable(modalBlur, false);
        onCloseLauncher?.Invoke();
        if (prevPhoneRenderType != PhoneUIManager.RenderType.Invalid)
            PhoneUIManager.Instance?.CurrentRenderType = prevPhoneRenderType;
        yield return animInOut.Out();
        SetActive(animInOut, false);
        isOpenLauncher = false;
        isClosing = false;
    }

    void OpenHelp()
    {
        SePlayer.PlaySE(SeId.DecideSmall, false);
        if (ModalManager.OpenHelp() is not { } help)
            return;
        canvas?.SortingLayer = "";
        help.IsAutoDelete = true;
        help.CloseModalAction = () => canvas?.SortingLayer = CanvasSortingLayer;
    }

    void GoHome()
    {
        SePlayer.PlaySE(SeId.DecideSmall, false);
        if (TeamEditControlUI.Instance is { } editing)
            editing.LeaveForHome(ReturnHome);
        else
            ReturnHome();
        if (EventTopModalSetting.CurrentModalInstance is { } page)
            page.Close();
        StartRoutine(CloseProc(false));
    }

    static void ReturnHome() => AppSceneManager.LatestScene()?.SetReturnHome();
}

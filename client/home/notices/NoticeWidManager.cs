namespace KITRA.SceneHome.UI.NoticeWid;

using global::Common.Modal;
using VemraUtil.Scene;

/// <summary>The notification shade over every screen, and the toasts that announce its notices.</summary>
public sealed partial class NoticeWidManager : BehaviourSingleton<NoticeWidManager>
{
    const string AnimationName_OpenWid = "Notice_Wid_In",
        AnimationName_CloseWid = "Notice_Wid_Out";

    /// <summary>How far a finger moves in the shade before it slides a bar or scrolls.</summary>
    public const int barDragThreshold = 35;

    public Canvas? canvas;
    public NoticeToast? noticeToast;

    /// <summary>The blind; hidden while closed.</summary>
    public ClipPlayer? shade;
    public Button? buttonClose,
        buttonVeil;
    public Text? textNoticeNone;
    public ScrollView? scrollView;
    public ModalBlur? modalBlur;

    bool enableNoticeToast,
        isOpen;
    int usualDragThreshold;

    static NoticeWidManager? Live => Singletons.Find<NoticeWidManager>();

    /// <summary>Whether the shade's button can be used.</summary>
    public static bool Enable
    {
        get => Live?.noticeToast?.EnableNoticeButton ?? false;
        set => Live?.noticeToast?.EnableNoticeButton = value && !IsPlayingTutorialPrologue();
    }

    /// <summary>Whether due notices may pop up.</summary>
    public static bool EnableNoticeToast
    {
        get => Live?.enableNoticeToast ?? false;
        set => Live?.enableNoticeToast = value && !IsPlayingTutorialPrologue();
    }

    public static bool IsOpen => Live?.isOpen ?? false;

    static bool IsPlayingTutorialPrologue() => SceneHome.IsHomeTutorial(false) || !SceneHome.IsFinishedReleaseChapterTutorial();

    /// <summary>Also hides or shows a toast that is on the screen.</summary>
    public static void SetEnableNoticeToastImmediate(bool enable, bool eventTop)
    {
        Live?.noticeToast?.EnableToastWid(enable && !IsPlayingTutorialPrologue(), eventTop);
        EnableNoticeToast = enable;
    }

    /// <summary>Writes the empty shade's line in the present language.</summary>
    public static void ResetText() => UIBase.SetText(Live?.textNoticeNone, LocalizeManager.Get("NOTICE_MENU_NOT_NOTICE"));

    protected override void OnCreate()
    {
        canvas.SetCanvasCamera();
        SceneManager.RegisterCanvas(canvas, true);
        UIBase.SetText(textNoticeNone, LocalizeManager.Get("NOTICE_MENU_NOT_NOTICE"));
        UIBase.SetButtonListener(buttonClose, OnClickCloseButton);
        UIBase.SetButtonListener(buttonVeil, OnClickCloseButton);
        if (noticeToast.Exists())
        {
            noticeToast.EnableNoticeButton = false;
            noticeToast.actionButtonNoticeWid = OnClickOpenButton;
            noticeToast.ActionNoticeToast = OnClickNoticeAppButton;
        }
        StartRoutine(PlayNoticeToastProc());
    }

    void OnClickOpenButton()
    {
        SePlayer.PlaySE(SeId.DecideSmall, false);
        StartRoutine(Open());
    }

    void OnClickCloseButton()
    {
        SePlayer.PlaySE(SeId.Cancel, false);
        StartRoutine(Close(false));
    }

    IEnumerator Open()
    {
        if (!shade.Exists() || isOpen)
            yield break;
        usualDragThreshold = InputSystem.DragThreshold;
        InputSystem.DragThreshold = barDragThreshold;
        noticeToast?.PlayCloseToast();
        SetEnable(modalBlur, true);
        isOpen = true;
        SetActive(shade, true);
        scrollView?.VerticalPosition = 1;
        // The bar's number counts them too.
        while (HangUpNext() != null) { }
        foreach (var bar in barList.FindAll(bar => bar.NoticeInfo.IsDone))
        {
            RemoveNoticeBar(bar);
            ReportView(bar.NoticeInfo.toast_type, bar.NoticeInfo.toast_id, ViewType.Deleted);
        }
        foreach (var (index, bar) in barList.Index())
            bar.Arrive(index);
        // Before the clip, so that the key never reaches the screen below.
        BackButtonManager.SetBackAction(OnClickCloseButton);
        yield return shade.Play(AnimationName_OpenWid);
    }

    /// <param name="check_anim">Does nothing while the blind is moving.</param>
    public static IEnumerator Close(bool check_anim)
    {
        if (
            Live is not { isOpen: true, shade: { } shade } wid
            || check_anim && shade.IsPlaying
            || shade.IsPlayingClip(AnimationName_CloseWid)
        )
            yield break;
        BackButtonManager.DelItemBackAction(wid.OnClickCloseButton);
        InputSystem.DragThreshold = wid.usualDragThreshold;
        SetEnable(wid.modalBlur, false);
        wid.barList.ForEach(bar => bar.ResetBarStatus());
        yield return shade.Play(AnimationName_CloseWid);
        SetActive(shade, false);
        wid.isOpen = false;
        PhoneUIManager.Instance?.CurrentRenderType = PhoneUIManager.RenderType.TypeUI;
    }

    protected override void OnDestroy()
    {
        if (isOpen)
            InputSystem.DragThreshold = usualDragThreshold;
        base.OnDestroy();
    }
}

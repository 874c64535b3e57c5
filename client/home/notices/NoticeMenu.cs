namespace KITRA.SceneHome.UI.NoticeWid;

using System.Numerics;
using KITRA.App;

/// <summary>The sliding content of a bar.</summary>
public sealed class NoticeMenu : UIBase
{
    const float moveMenuRimitX = 136;
    const float ReturnSpeed = 20;

    static readonly string[] weekdays =
    [
        "NOTICE_DAY_OF_WEEK_SUNDAY",
        "NOTICE_DAY_OF_WEEK_MONDAY",
        "NOTICE_DAY_OF_WEEK_TUESDAY",
        "NOTICE_DAY_OF_WEEK_WEDNESDAY",
        "NOTICE_DAY_OF_WEEK_THURSDAY",
        "NOTICE_DAY_OF_WEEK_FRIDAY",
        "NOTICE_DAY_OF_WEEK_SATURDAY",
    ];

    public required NoticeMenuButton btnNotice;
    public required NoticeContent content;
    public required Text textAppName,
        textNoticeTime;

    [Runtime]
    public Action? endDragAction;

    Routine? backDefaultPos;

    /// <summary>How far it is slid to the right.</summary>
    public float MenuPosition
    {
        get => Node.AnchoredPosition.X;
        private set => Node.AnchoredPosition = Node.AnchoredPosition with { X = value };
    }

    public bool NoticeBtnInteractable
    {
        set => btnNotice.ButtonInteractable = value;
    }

    public void Initialize(ToastInfo info, Action pressBtnAction)
    {
        textAppName.Value = AppIconCreator.GetAppNameText(info.app_type, info.optionId);
        ShowAge(info);
        content.Show(info);
        btnNotice.ButtonAction = pressBtnAction;
        btnNotice.dragAction = Slide;
        btnNotice.endDragAction = () => endDragAction?.Invoke();
    }

    public void ShowAge(ToastInfo info) =>
        textNoticeTime.Value = FormatAge(info.noticeTime.ToLocalTime(), GameTimer.Now.ToLocalTime());

    internal static string FormatAge(DateTime time, DateTime now)
    {
        var age = now - time;
        if (age.TotalHours < 1)
            return LocalizeManager.FormatPlural("NOTICE_UPDATETIME_1", Math.Max(0, (int)age.TotalMinutes));
        if (age.TotalDays < 1)
            return LocalizeManager.FormatPlural("NOTICE_UPDATETIME_2", (int)age.TotalHours);
        var day = time.Date == now.Date.AddDays(-1) ? "NOTICE_UPDATETIME_YESTERDAY" : weekdays[(int)time.DayOfWeek];
        return LocalizeManager.Get(day) + LocalizeManager.Format("NOTICE_UPDATETIME_TIME", time.Hour, time.Minute);
    }

    void Slide(float distance)
    {
        backDefaultPos?.Stop();
        MenuPosition = Math.Clamp(MenuPosition + distance, -moveMenuRimitX, moveMenuRimitX);
    }

    public void BackDefaultPosProc()
    {
        NoticeBtnInteractable = true;
        backDefaultPos?.Stop();
        if (IsActive)
            backDefaultPos = StartRoutine(Return());
    }

    // The shade may hide before the way back has ended.
    protected override void OnDisable() => MenuPosition = 0;

    IEnumerator Return()
    {
        while (Math.Abs(MenuPosition) > .1f)
        {
            MenuPosition *= 1 - Math.Clamp(Clock.Delta * ReturnSpeed, 0, 1);
            yield return null;
        }
        MenuPosition = 0;
    }
}

/// <summary>The touch surface of a bar: a sideways drag slides it, any other scrolls the list.</summary>
public sealed class NoticeMenuButton : UIBase, IPointerDown, IPointerClick, IBeginDrag, IDrag, IEndDrag
{
    /// <summary>Degrees from the vertical beyond which a drag is sideways.</summary>
    const float SlideAngle = 35;

    [Runtime]
    public Action<float>? dragAction;

    [Runtime]
    public Action? endDragAction;

    bool isSliding;

    public Action? ButtonAction { private get; set; }
    public bool ButtonInteractable { private get; set; } = true;

    public void OnPointerDown(PointerEvent e) => SePlayer.PlaySE(SeId.Tap, false);

    public void OnPointerClick(PointerEvent e)
    {
        if (ButtonInteractable && !e.IsDragging)
            ButtonAction?.Invoke();
    }

    public void OnBeginDrag(PointerEvent e)
    {
        var way = Vector2.Abs(e.Position - e.PressPosition);
        isSliding = float.RadiansToDegrees(MathF.Atan2(way.X, way.Y)) > SlideAngle;
        if (!isSliding)
            e.PassOn(Node.Parent);
    }

    public void OnDrag(PointerEvent e)
    {
        if (isSliding)
            dragAction?.Invoke(e.Delta.X);
        else
            e.PassOn(Node.Parent);
    }

    public void OnEndDrag(PointerEvent e)
    {
        if (isSliding)
            endDragAction?.Invoke();
        else
            e.PassOn(Node.Parent);
    }
}

/// <summary>A button that also tells of a long press, repeats while held and reports the end of the press.</summary>
public sealed class ButtonExtention : Button
{
    public const float DefaultLongPressIntervalSeconds = .65f;

    public readonly Listeners onPress = new(),
        onLongPress = new(),
        onLongPressing = new(),
        onPressEnded = new();
    float pressingTime;
    bool isEnableLongPress = true;

    public float LongPressIntervalSeconds { get; set; } = DefaultLongPressIntervalSeconds;
    public bool IsPressing { get; private set; }

    public void Initialize()
    {
        pressingTime = 0;
        isEnableLongPress = true;
        IsPressing = false;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        NormalColor = Grey(245);
        FocusColor = Grey(214);
        PressedColor = Grey(147);
        DisabledColor = Grey(194).WithAlpha(128 / 255f);

        static Color Grey(float of255) => new(of255 / 255, of255 / 255, of255 / 255);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Initialize();
    }

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        if (!IsInteractable)
            return;
        Initialize();
        IsPressing = true;
        onPress.Invoke();
        if (IsActive)
            StartRoutine(WatchEnd());
    }

    public override void OnPointerUp(PointerEvent e)
    {
        base.OnPointerUp(e);
        // No repeat comes after the finger has gone.
        if (IsInteractable)
            Initialize();
    }

    public override void OnPointerExit(PointerEvent e)
    {
        // Once the long press has fired, leaving does not stop the repeats.
        if (isEnableLongPress)
        {
            isEnableLongPress = false;
            IsPressing = false;
        }
        base.OnPointerExit(e);
    }

    protected override void OnFrame()
    {
        if (!IsPressing || !IsInteractable)
            return;
        pressingTime += Clock.Delta;
        if (pressingTime < LongPressIntervalSeconds)
            return;
        if (!isEnableLongPress)
        {
            onLongPressing.Invoke();
            return;
        }
        isEnableLongPress = false;
        onLongPress.Invoke();
    }

    IEnumerator WatchEnd()
    {
        while (Input.IsHeld() || FocusRing.IsPressing)
            yield return null;
        onPressEnded.Invoke();
        Initialize();
    }
}

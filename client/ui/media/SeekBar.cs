namespace KITRA.Common.Movie;

/// <summary>Where a movie stands and how much of it has come; dragging it goes elsewhere. Left alone it fades away.</summary>
public sealed class SeekBar : UIBase
{
    const float VisibleSeconds = 5,
        FadeTime = .5f;

    /// <summary>Told of the place while it is dragged and after.</summary>
    [Runtime]
    public Action<float>? OnSeek;
    public Group? canvasGroup;

    /// <summary>A touch here brings the bar back.</summary>
    public UIEventTrigger? eventTriggerOn;
    public required UIEventTrigger eventTriggerSeek;
    public required Slider sliderLoaded,
        sliderRegenerated;
    MediaPlayer? mediaPlayer;
    bool bProgressDragging,
        isFadingOut;
    Tween? tween;
    float visibleTime;

    public bool OnRequest { get; set; }

    /// <summary>It neither shows nor hides itself.</summary>
    public bool IsDisableAutoOut { get; set; }

    /// <summary>The part of the movie that the bar spans; 0 for its start and its end.</summary>
    public double StartTime { get; set; }
    public double EndTime { get; set; }

    public void SetPlayer(MediaPlayer? player) => mediaPlayer = player;

    public void SetSliderLoaded(float value)
    {
        if (sliderLoaded.Exists())
            sliderLoaded.Share = value;
    }

    public void SetSliderRegenerated(float value)
    {
        if (sliderRegenerated.Exists())
            sliderRegenerated.Share = value;
    }

    protected override void OnCreate()
    {
        eventTriggerSeek.onDown = e =>
        {
            sliderRegenerated.OnPointerDown(e);
            OnChangeProgress();
        };
        eventTriggerSeek.onDrag = e =>
        {
            sliderRegenerated.OnDrag(e);
            OnChangeProgress();
        };
        eventTriggerSeek.onUp = e =>
        {
            sliderRegenerated.OnPointerUp(e);
            OnFinishedProgress();
        };
        eventTriggerSeek.onEndDrag = _ => OnFinishedProgress();
        if (eventTriggerOn.Exists())
            eventTriggerOn.onDown = _ => OnRequest = true;
    }

    float Place => sliderRegenerated.Exists() ? sliderRegenerated.Share : 0;

    public void OnChangeProgress()
    {
        OnSeek?.Invoke(Place);
        bProgressDragging = true;
    }

    public void OnFinishedProgress()
    {
        bProgressDragging = false;
        if (!mediaPlayer.Exists() || !sliderRegenerated.Exists())
            return;
        var end = EndTime > 0 ? EndTime : mediaPlayer.Length;
        mediaPlayer.Seek(StartTime + (end - StartTime) * Place);
        OnSeek?.Invoke(Place);
    }

    protected override void OnFrame()
    {
        if (!mediaPlayer.Exists())
            return;
        var range = mediaPlayer.SeekableRange;
        var start = StartTime > 0 ? StartTime : range.Start;
        var length = (EndTime > 0 ? EndTime : range.Duration) - start;
        if (length > 0)
        {
            double loaded = 0;
            foreach (var part in mediaPlayer.BufferedRanges)
                loaded = Math.Max(loaded, part.End);
            SetSliderLoaded((float)((loaded - start) / length));
            if (!bProgressDragging)
                SetSliderRegenerated((float)((mediaPlayer.Position - start) / length));
        }
        UpdateVisible();
    }

    void UpdateVisible()
    {
        if (!canvasGroup.Exists() || IsDisableAutoOut || !mediaPlayer.Exists())
            return;
        var isCalm = !mediaPlayer.IsStalled && !bProgressDragging && !OnRequest;
        if (isCalm)
        {
            if (isFadingOut && canvasGroup.Alpha < 1)
                return;
            visibleTime += Clock.Delta;
            if (visibleTime > VisibleSeconds)
                Fade(0);
        }
        else if (tween == null || canvasGroup.Alpha < 1 || isFadingOut || OnRequest)
        {
            Fade(1);
            visibleTime = 0;
            OnRequest = false;
        }
    }

    void Fade(float alpha)
    {
        // Already fading there. Starting a new fade each frame would never finish.
        if (tween is { Enabled: true } && isFadingOut == (alpha == 0))
            return;
        isFadingOut = alpha == 0;
        tween = Tween.Fade(canvasGroup!.Node, alpha, FadeTime);
    }
}

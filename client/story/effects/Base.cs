namespace KITRA.Adv.Direction.Object;

/// <summary>A running screen effect.</summary>
public abstract class Base : UIBase
{
    /// <summary>The row's seconds, or the effect's own default.</summary>
    protected float time;
    protected Color directionColor;
    protected bool bBgOnly;
    protected float blurSize;
    protected CharaDisplayPos charaPos;
    protected Main main = null!;
    protected ScreenFilter? screenFilter;

    public DirectionId DirectionId { get; private set; }
    public Action<DirectionId>? OnFinished { get; set; }

    protected virtual float DefaultTime => 1;

    public void Init(DirectionId id, float time, Color color, bool bBgOnly, float blurSize, CharaDisplayPos pos, Main main)
    {
        DirectionId = id;
        this.time = time > 0 ? time : DefaultTime;
        directionColor = color;
        this.bBgOnly = bBgOnly;
        this.blurSize = blurSize;
        charaPos = pos;
        this.main = main;
        screenFilter = main.PlaySetting.screenFilter;
        Begin();
    }

    /// <summary>Sets the screen up, in the frame of the row.</summary>
    protected virtual void Begin() { }

    /// <summary>The course of an effect that ends by itself; null for one that lasts.</summary>
    protected virtual IEnumerator? Run() => null;

    /// <summary>Takes back what the effect did to the screen.</summary>
    protected virtual IEnumerator Undo()
    {
        yield break;
    }

    protected override IEnumerator? OnFirstFrame() => main != null && Run() is { } course ? RunToEnd(course) : null;

    IEnumerator RunToEnd(IEnumerator course)
    {
        yield return course;
        OnFinish();
    }

    public void OnFinish() => OnFinished?.Invoke(DirectionId);

    public IEnumerator Finish(Action callback)
    {
        yield return Undo();
        callback();
    }

    /// <summary>Behind a screen that has been covered, the message box closes and everybody leaves.</summary>
    protected IEnumerator ClearStage()
    {
        AdvCoroutineManager.StartCoroutineByInstance(main.Message.Out());
        if (main.PlaySetting.charaManager is { } stage)
            yield return stage.OffAll(true);
    }

    protected IEnumerator SwitchFilterOff()
    {
        SetEnable(screenFilter, false);
        yield break;
    }
}

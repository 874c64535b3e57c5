namespace KITRA.SceneJOBS.UI.Dir;

/// <summary>Plays the cat's appearances when a job begins and when its wages are collected; input is held meanwhile.</summary>
public sealed class DirManager : UIBase
{
    public required DirStart dirStart;
    public required DirFinish dirFinish;
    public required DirEventOccurrence dirEvent;

    Routine? dirStartProc,
        dirFinishProc;

    public static DirManager? Instance => JobsUI.Current?.dirManager;

    public void Initialize()
    {
        dirStart.Node.Active = false;
        dirFinish.Node.Active = false;
        dirEvent.Node.Active = false;
    }

    public void OpenDirStart(Action? end_action)
    {
        dirStartProc?.Stop();
        dirStartProc = StartRoutine(PlayDirStartProc(end_action));
    }

    /// <summary>The cat stays until the end action is over. Without <paramref name="is_blur_out"/> the blur stays for the dialog that it opens.</summary>
    public Routine OpenDirFinish(Func<IEnumerator>? end_action, bool is_blur_out, bool is_play_event_occurrence)
    {
        dirFinishProc?.Stop();
        return dirFinishProc = StartRoutine(PlayDirFinishProc(end_action, is_blur_out, is_play_event_occurrence));
    }

    IEnumerator PlayDirStartProc(Action? end_action)
    {
        using (new Hold(Off.Input | Off.Overlays))
        {
            dirStart.Node.Active = true;
            yield return dirStart.Play();
            dirStart.Node.Active = false;
            SceneJOBS.Instance?.IsStreetBlurred = false;
        }
        end_action?.Invoke();
    }

    IEnumerator PlayDirFinishProc(Func<IEnumerator>? end_action, bool is_blur_out, bool is_play_event_occurrence)
    {
        var scene = SceneJOBS.Instance!;
        scene.IsStreetBlurred = true;
        dirFinish.Node.Active = true;
        using (new Hold(Off.Input))
        {
            yield return dirFinish.Play();
            if (is_play_event_occurrence)
                yield return OpenDirEvent();
            yield return end_action?.Invoke();
        }
        if (is_blur_out)
            scene.IsStreetBlurred = false;
        dirFinish.Node.Active = false;
        dirEvent.Node.Active = false;
    }

    IEnumerator OpenDirEvent()
    {
        dirEvent.Node.Active = true;
        return dirEvent.Play();
    }
}

/// <summary>The cat marches past and rings the bell.</summary>
public sealed class DirStart : UIBase
{
    public required ClipPlayer animStart;

    public IEnumerator Play()
    {
        SePlayer.PlaySE(SeId.JobStart, false);
        return JobsInput.Play(animStart);
    }
}

/// <summary>The cat springs up out of the pay envelope.</summary>
public sealed class DirFinish : UIBase
{
    public required ClipPlayer animFinish;

    public IEnumerator Play()
    {
        SePlayer.PlaySE(SeId.JobDone, false);
        return JobsInput.Play(animFinish);
    }
}

/// <summary>The notice that a story follows.</summary>
public sealed class DirEventOccurrence : UIBase
{
    public required ClipPlayer animOccurrence;

    public IEnumerator Play() => JobsInput.Play(animOccurrence);
}

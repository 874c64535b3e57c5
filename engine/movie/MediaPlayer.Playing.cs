namespace Engine;

public sealed partial class MediaPlayer
{
    protected internal override void OnFrame()
    {
        if (phase == Phase.Opening && opening!.IsFinished)
            Opened();
        if (stream == null)
            return;
        if (stream.Failure is { } failure)
        {
            Fail(failure);
            return;
        }
        var current = stream;
        if (isSeeking || phase == Phase.Preparing)
            Arrive();
        else if (phase == Phase.Playing)
            GoOn();
        // A listener may have gone elsewhere meanwhile.
        if (stream == current)
            ShowSubtitle();
    }

    void Opened()
    {
        if ((ForcedError ?? opening!.Error?.Message) is { } failure)
        {
            Fail(failure);
            return;
        }
        head = opening!.Result;
        (Length, Width, Height) = head == null ? (LengthOfNothing, 1280, 720) : (head.Length, head.Width, head.Height);
        phase = Phase.Preparing;
        Begin(Math.Clamp(time, 0, Length));
        Events.Invoke(MovieEvent.MetaDataReady);
    }

    void Fail(string text)
    {
        phase = Phase.Closed;
        EndStream();
        Error = text;
        isSeeking = false;
        isStalled = false;
        Events.Invoke(MovieEvent.Error);
    }

    /// <summary>A new stream from this time on; the last picture stays until the new one is there.</summary>
    void Begin(double from)
    {
        stream?.Dispose();
        time = from;
        waited = 0;
        isLoopStream = loop && from == 0;
        if (head != null && CanDecode)
            stream = new DecodedMovie(relay?.Address ?? input, head, from, isLoopStream);
        else if (head != null && Decoder.IsInstalled)
            stream = new SteppedMovie(relay?.Address ?? input, head, from, isLoopStream);
        else
            stream = new StillMovie(head, isLoopStream ? double.PositiveInfinity : Length);
        SetGain();
    }

    /// <summary>Waits for the first picture of a stream.</summary>
    void Arrive()
    {
        if (!stream!.IsReady)
        {
            Wait();
            return;
        }
        Show();
        SetStalled(false);
        if (phase == Phase.Preparing)
        {
            phase = Phase.Ready;
            Events.Invoke(MovieEvent.ReadyToPlay);
            return;
        }
        isSeeking = false;
        stream.Paused = phase != Phase.Playing;
        Events.Invoke(MovieEvent.FinishedSeeking);
    }

    void GoOn()
    {
        if (!stream!.IsReady)
        {
            Wait();
            return;
        }
        if (isStalled)
            stream.Paused = false;
        SetStalled(false);
        time += Clock.UnscaledDelta;
        // The ear notices gaps, the eye does not: pictures follow the sound, gently unless it is far off.
        if (stream.SoundTime is { } heard)
            time += Math.Abs(heard - time) > .1 ? heard - time : (heard - time) * .05;
        Show();
        if (!isFirstShown)
        {
            isFirstShown = true;
            Events.Invoke(MovieEvent.FirstFrameReady);
        }
        else if (isLoopStream ? !loop && time >= Length : stream.HasEnded(time))
            Finish();
    }

    void Finish()
    {
        if (loop)
        {
            Begin(0);
            isSeeking = false;
            stream!.Paused = false;
            return;
        }
        time = Length;
        phase = Phase.Finished;
        stream!.Paused = true;
        Events.Invoke(MovieEvent.FinishedPlaying);
    }

    void Show()
    {
        if (stream!.Take(time) is not { } picture)
            return;
        Picture?.Dispose();
        Uploads.FreeUnused();
        Picture = picture;
        PictureNumber++;
    }

    void Wait()
    {
        waited += Clock.UnscaledDelta;
        if (waited < StallAfter || phase != Phase.Playing || isStalled)
            return;
        stream!.Paused = true;
        SetStalled(true);
    }

    void SetStalled(bool on)
    {
        waited = 0;
        if (isStalled == on)
            return;
        isStalled = on;
        Events.Invoke(on ? MovieEvent.Stalled : MovieEvent.Unstalled);
    }
}

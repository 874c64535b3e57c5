namespace Engine;

using System.Diagnostics;

/// <summary>One frame of the game, the same in the window and headless.</summary>
public static class FrameLoop
{
    public static bool IsPaused { get; private set; }

    /// <summary>Milliseconds that the last hosted frame took, without the wait for the next one.</summary>
    public static double WorkTime { get; private set; }

    /// <summary>Seconds without a frame that only a sleeping computer explains.</summary>
    const double ShortestSleep = 30;

    static long lastStamp;
    static DateTimeOffset lastTime;

    /// <summary>What a host runs for each frame: real time in a window, exactly 1/rate headless.</summary>
    public static void RunHosted()
    {
        var isFirst = lastStamp == 0;
        var now = Stopwatch.GetTimestamp();
        var seconds = Stopwatch.GetElapsedTime(lastStamp, now).TotalSeconds;
        lastStamp = now;
        if (isFirst || Host.Current is not { Headless: false })
            seconds = 1.0 / Host.FrameRate;
        else
            seconds += TimeAsleep(seconds);
        lastTime = TimeProvider.System.GetUtcNow();
        if (seconds > ShortestSleep && !IsPaused)
            Try(Host.Interrupt);
        Step(seconds);
        WorkTime = Stopwatch.GetElapsedTime(now).TotalMilliseconds;
    }

    /// <summary>On some systems the stopwatch stands still while the computer sleeps.</summary>
    static double TimeAsleep(double counted)
    {
        var missed = (TimeProvider.System.GetUtcNow() - lastTime).TotalSeconds - counted;
        return missed > ShortestSleep ? missed : 0;
    }

    /// <summary>Runs all steps of a frame that took so many seconds.</summary>
    public static void Step(double seconds)
    {
        Clock.Advance(seconds);
        Try(ReadDevices);
        Background.Publish(Host.Current is { Headless: false } ? 0 : seconds);
        Try(Canvas.Follow);
        Try(Hooks.RunFirst);
        Try(InputSystem.Update);
        Try(Hooks.RunFrame);
        Try(Routines.Update);
        Try(Animations.Update);
        Try(Hooks.RunFirst);
        Try(Hooks.RunLate);
        Try(Hooks.RunFirst);
        Try(Canvas.Follow);
        Try(Layout.SettleAll);
        Try(Renderer.Draw);
        Try(Routines.EndFrame);
        Try(AudioStream.KeepTime);
        Try(Scenes.RunDue);
    }

    static void ReadDevices()
    {
        Host.Current?.ReadDevices();
        Input.Read();
    }

    /// <summary>Code of the game is guarded where it is called, with its node's name; what slips through must not end the game either.</summary>
    static void Try(Action step)
    {
        try
        {
            step();
        }
        catch (Exception e)
        {
            Log.ErrorOnce($"frame step {step.Method.Name}", e);
        }
    }

    /// <summary>Runs n frames at the set rate: what tests do.</summary>
    public static void Run(int frames)
    {
        for (var i = 0; i < frames; i++)
            Step(1.0 / Host.FrameRate);
    }

    public static void Pause(bool on)
    {
        if (IsPaused == on)
            return;
        IsPaused = on;
        Hooks.Broadcast(on ? static c => c.OnPause() : static c => c.OnResume());
    }

    public static void LoseFocus() => Hooks.Broadcast(static c => c.OnFocusLost());

    public static void LowMemory() => Hooks.Broadcast(static c => c.OnLowMemory());

    /// <summary>Tells every component that the game ends; the host then exits.</summary>
    public static void Quit()
    {
        if (IsQuitting)
            return;
        IsQuitting = true;
        Hooks.Broadcast(static c => c.OnQuit());
    }

    public static bool IsQuitting { get; private set; }

    /// <summary>Empties all static state of the engine: before each test.</summary>
    public static void Reset()
    {
        Scenes.Reset();
        Singletons.Reset();
        Routines.Reset();
        Hooks.Reset();
        Layout.Reset();
        InputSystem.Reset();
        InFront.Reset();
        TextFocus.Reset();
        Animations.Reset();
        Renderer.Reset();
        Clock.Reset();
        Background.Reset();
        Platform.Reset();
        Log.Reset();
        IsPaused = false;
        IsQuitting = false;
    }
}

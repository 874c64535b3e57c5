namespace Engine;

using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

// Frame after frame until the player leaves, and fewer while nobody looks.
public sealed unsafe partial class WindowHost
{
    readonly FramePacer pacer = new(SDL_DelayPrecise);
    Notification? announced;
    int exitCode,
        pacedFor;
    bool quit,
        isClosing,
        minimised;

    public int Run(Action frame)
    {
        // .NET alone would end the game at once, without anything that is kept when it closes.
        using var sessionEnd = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Leave);
        using var closedTerminal = PosixSignalRegistration.Create(PosixSignal.SIGHUP, Leave);
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Leave);
        // Skia gives up drawing for good when the card's memory is full, and after some faults of drivers.
        while (!quit && !skia!.IsAbandoned)
        {
            if (minimised)
            {
                SleepUntilRestored();
                continue;
            }
            if (pacedFor != WantedRate)
                Pace();
            frame();
            if (IsCovered)
                RestWhileCovered();
            else
                pacer.Wait();
        }
        isClosing = true;
        NotePlace();
        // Saving and stopping may take a moment, which nobody should have to watch.
        SDL_HideWindow(window);
        Host.RaiseQuitting();
        if (!quit)
            throw new HostException(
                "The graphics driver has stopped, or its memory is full. Close other programs and start the game again; if that does not help, install a newer driver."
            );
        return exitCode;
    }

    /// <summary>Behind another window half the frames will do: few systems tell whether anything is still seen.</summary>
    static int WantedRate => DeviceState.Focused ? Host.FrameRate : Math.Min(Host.FrameRate, 30);

    void Pace()
    {
        pacedFor = WantedRate;
        var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window));
        var interval = pacer.Match(mode == null ? 0 : mode->refresh_rate, pacedFor);
        // Some drivers know only 0 and 1; the clock then keeps the rate.
        if (!SDL_GL_SetSwapInterval(interval))
            SDL_GL_SetSwapInterval(Math.Min(interval, 1));
    }

    /// <summary>Nothing of the window is seen, as other windows lie over it. Not every system tells.</summary>
    bool IsCovered => (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_OCCLUDED) != 0;

    /// <summary>The game goes on, but with as few frames as its clock allows, which counts a tenth of a second at most.</summary>
    void RestWhileCovered()
    {
        const int milliseconds = 80;
        var end = Environment.TickCount64 + milliseconds;
        while (IsCovered && !quit && end - Environment.TickCount64 is > 0 and var left)
        {
            SDL_Event e;
            if (SDL_WaitEventTimeout(&e, (int)left))
                Take(e);
        }
    }

    void SleepUntilRestored()
    {
        while (minimised && !quit)
        {
            SDL_Event e;
            if (SDL_WaitEventTimeout(&e, 1000))
                Take(e);
            else if (Platform.Notifications.TakeDue() is { } due)
                Announce(due);
        }
        if (announced is not { } seen)
            return;
        announced = null;
        SDL_SetWindowTitle(window, title);
        ShowIcon(icon);
        Background.Post(() => Platform.Notifications.Clicked.Invoke(seen.Id));
    }

    /// <summary>The task bar shows the notification and who sends it in place of the game's name and picture, and asks for attention.</summary>
    void Announce(Notification due)
    {
        announced = due;
        var look = Platform.LookOf(due.Profile);
        SDL_SetWindowTitle(window, $"{due.Title} | {due.Text}");
        ShowIcon(look.Picture?.Image ?? icon);
        SoundsWhileAway.Play(look.Sounds);
        SDL_FlashWindow(window, SDL_FlashOperation.SDL_FLASH_UNTIL_FOCUSED);
    }

    public void Quit(int exitCode = 0)
    {
        this.exitCode = exitCode;
        quit = true;
    }

    void Leave(PosixSignalContext signal)
    {
        Quit();
        // A game that hangs would hold up the logout, and Ctrl+C would not end it.
        signal.Cancel = SpinWait.SpinUntil(() => isClosing, TimeSpan.FromSeconds(5));
    }
}

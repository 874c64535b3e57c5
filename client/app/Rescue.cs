namespace KITRA.App;

using KITRA.Common.Loading;
using VemraUtil.Scene;

/// <summary>Tells the player that something broke down, and leads on: an error ends the passage that should have done so.</summary>
static class Rescue
{
    /// <summary>Longer than any motion that keeps taps off.</summary>
    const float Patience = 8;

    /// <summary>A lesson's message waits for a tap, wherever it falls.</summary>
    public static Func<bool> IsLessonOpen { private get; set; } = static () => false;

    static Routine? guard,
        farewell;

    /// <summary>
    /// After any error: as soon as the player can do nothing for a while although nothing loads, the game starts over at the
    /// title. That may be a screen later, which waits for what has failed.
    /// </summary>
    public static void Watch()
    {
        if (guard is not { IsRunning: true })
            guard = SceneManager.StartCoroutineByInstance(Guard());
    }

    /// <summary>Runs what a scene cannot do without: if anything in it breaks down, the game starts over at the title.</summary>
    public static IEnumerator Need(IEnumerator steps)
    {
        yield return steps;
        if (steps.Trouble() != null)
            StartOver();
    }

    public static IEnumerator TellOfClosing() => NetworkManager.OpenModal("BROKEN_TITLE", "BROKEN_APP", "BROKEN_APP_BACK");

    /// <summary>At the title, once the player has read why.</summary>
    public static void StartOver()
    {
        if (farewell is not { IsRunning: true })
            farewell = SceneManager.StartCoroutineByInstance(LeaveForTitle());
    }

    static IEnumerator Guard()
    {
        for (var shut = 0f; shut < Patience; )
        {
            yield return null;
            if (Background.Pending == 0)
                shut = IsShut ? shut + Clock.UnscaledDelta : 0;
        }
        StartOver();
    }

    static IEnumerator LeaveForTitle()
    {
        yield return NetworkManager.OpenModal("BROKEN_TITLE", "NETWORK_00006", "NETWORK_00007");
        SceneManager.Load(SceneId.SceneRoot, false, false);
    }

    /// <summary>No tap reaches anything.</summary>
    static bool IsShut =>
        !IsLessonOpen() && (!InputSystem.Enabled || LoadingManager.IsViewSimple && new Surface().Targets().Count == 0);
}

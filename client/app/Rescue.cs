namespace KITRA.App;

using global::Common.Modal;
using KITRA.Common.Loading;
using KITRA.Tutorial;
using VemraUtil.Scene;

/// <summary>Tells the player that something broke down, and leads on: an error ends the passage that should have done so.</summary>
static class Rescue
{
    /// <summary>Longer than any motion that keeps taps off.</summary>
    const float Patience = 8;

    static Routine? guard,
        farewell;

    static DeafDialog? suspect;

    /// <summary>
    /// After any error: as soon as the player can do nothing for a while although nothing loads, the game starts over at the
    /// title. That may be a screen later, which waits for what has failed.
    /// </summary>
    public static void Watch()
    {
        if (ModalBlur.Latest is { } dialog && suspect?.Dialog != dialog)
            suspect = new(dialog);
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

    /// <summary>The same for steps that go on when an inner one breaks down, as somebody else sees to that.</summary>
    public static IEnumerator NeedItself(IEnumerator steps)
    {
        yield return steps;
        if (steps.Failure() != null)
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
        for (var shut = 0f; shut < Patience && suspect?.IsDeaf() != true; )
        {
            yield return null;
            // A call that is about to be sent again is still waited for.
            if (Background.Pending == 0 && !NetworkManager.IsConnecting)
                shut = IsShut ? shut + Clock.UnscaledDelta : 0;
        }
        suspect = null;
        StartOver();
    }

    static IEnumerator LeaveForTitle()
    {
        yield return NetworkManager.OpenModal("BROKEN_TITLE", "NETWORK_00006", "NETWORK_00007");
        SceneManager.Load(SceneId.SceneRoot, false, false);
    }

    /// <summary>No tap reaches anything. A lesson's message takes one wherever it falls.</summary>
    static bool IsShut =>
        !TutorialManager.IsMessageOpen
        && (!InputSystem.Enabled || (LoadingManager.IsViewSimple || ModalBlur.IsAnyOpen) && new Surface().Targets().Count == 0);
}

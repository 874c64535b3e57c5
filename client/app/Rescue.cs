namespace KITRA.App;

using KITRA.Modal;
using KITRA.Tutorial;
using VemraUtil;
using VemraUtil.Scene;

/// <summary>Tells the player that something broke down, and leads on: an error ends the passage that should have done so.</summary>
static class Rescue
{
    /// <summary>Longer than any motion that keeps taps off.</summary>
    const float Patience = 8;

    /// <summary>So many times as long may files take; whatever fetches them gives up before.</summary>
    const float SlowLine = 10;

    /// <summary>A look at all that is shown costs too much for every frame.</summary>
    internal const int FramesBetweenLooks = 15;

    static Routine? guard,
        farewell;

    /// <summary>Starting over stops what runs on the scene loader.</summary>
    sealed class Watcher : BehaviourSingleton<Watcher>;

    /// <summary>
    /// After any error: as soon as the player can do nothing for a while although nothing loads, or tries in vain, the way to the
    /// title is offered. That may be many screens later, at the one that waits for what has failed.
    /// </summary>
    public static void Watch()
    {
        if (guard is not { IsRunning: true })
            guard = Watcher.StartCoroutineByInstance(Guard());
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
        while (true)
        {
            var presses = new VainPresses();
            for (var shut = 0f; shut < Patience && !presses.AreTooMany(); )
            {
                yield return null;
                if (IsConnecting || Clock.Frame % FramesBetweenLooks == 0 && !IsShut)
                    shut = 0;
                else
                    shut += Clock.UnscaledDelta / (AssetBundles.Manager.IsAwaited ? SlowLine : 1);
            }
            yield return OfferTitle();
        }
    }

    /// <summary>Only the player knows whether anything is wrong: "−" does nothing either where one is the least.</summary>
    static IEnumerator OfferTitle()
    {
        EventSystemInstance.EnabledForNetwork = true;
        var question = ModalManager.Ask(
            Size.M,
            LocalizeManager.Get("BROKEN_TITLE"),
            LocalizeManager.Get("BROKEN_STUCK"),
            LocalizeManager.Get("MODAL_QUIT_NO"),
            LocalizeManager.Get("NETWORK_00007"),
            mustBeMeant: true
        );
        using (new Hold(Off.Loading))
            yield return question;
        EventSystemInstance.EnabledForNetwork = false;
        if (question.Result<bool>())
            SceneManager.Load(SceneId.SceneRoot, false, false);
    }

    /// <summary>A call that is about to be sent again is still waited for.</summary>
    internal static bool IsConnecting => Background.Pending > 0 || NetworkManager.IsConnecting;

    static IEnumerator LeaveForTitle()
    {
        yield return NetworkManager.OpenModal("BROKEN_TITLE", "NETWORK_00006", "NETWORK_00007");
        SceneManager.Load(SceneId.SceneRoot, false, false);
    }

    /// <summary>No tap reaches anything. A lesson's message takes one wherever it falls.</summary>
    static bool IsShut => !TutorialManager.IsMessageOpen && (!InputSystem.Enabled || new Surface().Targets().Count == 0);
}

/*
 * Times the idle line and runs the gag that follows an app icon's removal. While idling, one
 * routine adds up the seconds and a second one plays a line when they reach the limit; both are
 * started and stopped together through StartLeavePlayReactionProc and StopLeavePlayReactionProc.
 * The gag stops idling, lets the character answer, then starts ReInstallAppProc, which returns the
 * icon and starts idling again.
 */
namespace KITRA.SceneHome;

using KITRA.SceneHome.Character;
using KITRA.SceneHome.UI;

// What the character does while the player stays: the idle line, and the answer to a thrown-out app.
public sealed partial class HomeSystem
{
    /// <summary>Seconds without a line after which the idle line comes.</summary>
    const float isleavePlayTime = 20;

    /// <summary>Seconds between the uninstall line and the icon's return.</summary>
    const float waitTimeAppInstall = 1.5f;

    float leavePlayTimeCount;
    Routine? timerCountProc,
        leavePlayReactionProc,
        appUnInstallActionProc,
        appReInstallActionProc;

    public static void StartLeavePlayReactionProc()
    {
        // A field that is not null means idling is on, so repeated calls add no second routine.
        // Stopping must therefore set it to null, or idling could not start again.
        if (Live is not { } system || IsPlayPhoneNow || system.leavePlayReactionProc != null)
            return;
        system.leavePlayReactionProc = system.StartRoutine(system.LeavePlayCharacterReactionProc());
        system.StartLeaveTimeCount();
    }

    public static void StopLeavePlayReactionProc()
    {
        if (Live is not { } system)
            return;
        system.leavePlayReactionProc?.Stop();
        system.leavePlayReactionProc = null;
        system.StopLeaveTimeCount(true);
    }

    public static void ResetLeavePlayTime() => Live?.leavePlayTimeCount = 0;

    /// <summary>
    /// Two counters would add each frame's time twice and bring the line after 10 seconds instead
    /// of 20.
    /// </summary>
    void StartLeaveTimeCount() => timerCountProc ??= StartRoutine(LeaveTimeCountProc());

    void StopLeaveTimeCount(bool isReset)
    {
        timerCountProc?.Stop();
        timerCountProc = null;
        if (isReset)
            leavePlayTimeCount = 0;
    }

    IEnumerator LeaveTimeCountProc()
    {
        while (true)
        {
            yield return null;
            leavePlayTimeCount += Clock.Delta;
        }
    }

    IEnumerator LeavePlayCharacterReactionProc()
    {
        while (true)
        {
            yield return null;
            if (leavePlayTimeCount < isleavePlayTime)
                continue;
            // Set to zero before the line plays, so the next 20 seconds run from the start of this
            // line, not from its end.
            leavePlayTimeCount = 0;
            if (CharacterManager.IsStill || CharacterManager.IsMovieStill)
                HomeUI.CloseMessages();
            CharacterManager.PlayLeaveOperateAnimation(false);
        }
    }

    /// <summary>An icon was dropped on the uninstall zone: the character answers, and it comes back.</summary>
    public static void UnInstallAppProc()
    {
        var system = Instance;
        // Forgets an earlier icon return without stopping it; LeaveSceneHome waits only for the
        // one held here.
        system.appReInstallActionProc = null;
        system.appUnInstallActionProc?.Stop();
        system.appUnInstallActionProc = system.StartRoutine(system.UninstallGag());
    }

    IEnumerator UninstallGag()
    {
        // Long press stays off until ReInstallAppProc has put the icon back.
        AppMenuManager.IsEnableLongPressIcon = false;
        StopLeavePlayReactionProc();
        CharacterManager.EnableButton = false;
        CharacterManager.PlayUninstallAppAnimation(false);
        if (CharacterManager.IsPlayUninstallAppAnimation())
            yield return Wait.While(CharacterManager.IsPlayingReaction);
        yield return Wait.Seconds(waitTimeAppInstall);
        // Runs as its own routine, so the icon returns while the character speaks, and
        // LeaveSceneHome can wait for it separately.
        appReInstallActionProc = StartRoutine(ReInstallAppProc(false));
        CharacterManager.PlayReinstallAppAnimation(false);
    }

    /// <summary>Cuts a running gag short; its icon is back at once.</summary>
    void StopUnInstallAppProc()
    {
        if (appUnInstallActionProc is not { IsRunning: true })
            return;
        appUnInstallActionProc.Stop();
        StartRoutine(ReInstallAppProc(true));
    }

    static IEnumerator ReInstallAppProc(bool isSkipAnim)
    {
        yield return AppMenuManager.ReinstallApp(isSkipAnim);
        AppMenuManager.IsEnableLongPressIcon = true;
        // The skipping path serves leaving home, where idling must not start again. The start
        // reactions turn the button and idling on when they next play.
        if (isSkipAnim)
            yield break;
        StartLeavePlayReactionProc();
        CharacterManager.EnableButton = true;
    }
}

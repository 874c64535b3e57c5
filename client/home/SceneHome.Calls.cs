namespace KITRA.SceneHome;

using KITRA.SceneHome.App;

// Phone calls that come while the player idles at home.
public sealed partial class SceneHome
{
    Routine? coCallPhoneLoop;

    public void StartCallPhoneLoop()
    {
        if (this.Exists() && coCallPhoneLoop == null)
            coCallPhoneLoop = StartRoutine(CallPhoneLoop());
    }

    public void StopCallPhoneLoop()
    {
        coCallPhoneLoop?.Stop();
        coCallPhoneLoop = null;
        HomeSystem.IsPlayPhoneLoopNow = false;
    }

    static IEnumerator CallPhoneLoop()
    {
        HomeSystem.IsPlayPhoneLoopNow = false;
        while (true)
        {
            // Whoever reads or buys something is not called away from it.
            if (
                !HomeSystem.IsStartReactionProcExecute
                && !AppSceneManager.IsBusy
                && HomeSystem.GetDueCalls() is { } calls
                && !IsCovered
                && !HomeSystem.IsCallerSpeaking(calls)
            )
            {
                HomeSystem.IsPlayPhoneLoopNow = true;
                yield return HomeSystem.GoOutToCall(calls);
                foreach (var call in calls)
                    yield return Ring(call, calls);
                HomeSystem.IsPlayPhoneLoopNow = false;
                HomeSystem.ComeBackFromCall();
            }
            yield return null;
        }
    }

    static IEnumerator Ring(CallCollectionManager.CallCollectionData call, List<CallCollectionManager.CallCollectionData> all)
    {
        yield return HomeSystem.SelectCall(call, all);
        using (new Hold(Off.Notices))
            yield return HomeSystem.ExecuteHomeStartEvent(call);
    }
}

namespace KITRA.SceneZuderIrir;

public sealed partial class ZuderIrirPlayerUI
{
    /// <summary>Tells single taps from double taps; a single tap is reported once it is too late for a second one.</summary>
    static class DoubleTap
    {
        const float DoubleTapThreashold = .3f;

        public static void Listen(UIEventTrigger? area, Action onDoubleTap, Action onTap)
        {
            var firstTap = double.NegativeInfinity;
            Routine? coTap = null;
            SetEventTriggerOnClick(area, () =>
            {
                coTap?.Stop();
                if (Clock.RealTime - firstTap < DoubleTapThreashold)
                {
                    onDoubleTap();
                    return;
                }
                firstTap = Clock.RealTime;
                coTap = area!.StartRoutine(Tap(onTap));
            });
        }

        static IEnumerator Tap(Action onTap)
        {
            yield return Wait.UnscaledSeconds(DoubleTapThreashold);
            onTap();
        }
    }
}

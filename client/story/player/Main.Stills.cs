/*
 * Fades stills in and out and ends their lip movement. ViewStillOn works on moveStill only, while
 * ViewStillOff takes moveStill if it is active and imageStill otherwise. The lip check runs in a
 * coroutine of its own, held in coMovieStillLip, and waits for SetStillTextFinish.
 */
namespace KITRA.Adv;

using KITRA.Util.Still;
using Sounds = Sound.Manager;

public sealed partial class Main
{
    const float StillFadeTime = .375f;

    Routine? coMovieStillLip;
    bool bStillTextFinish;

    public IEnumerator ViewStillOn()
    {
        if (PlaySetting.moveStill is not { } still)
            yield break;
        still.Node.Active = true;
        // Here the still gets full alpha at once and the filter fades away instead: at share .25
        // its alpha is .75. The mark is then cleared, so the next still fades in by itself.
        if (PlaySetting.screenFilter is { HidesNextStill: true } flash)
        {
            Tween.Fade(still.Node, 1, 0);
            yield return Tween.Run(still.Node, share => flash.Alpha = 1 - share, StillFadeTime);
            flash.HidesNextStill = false;
            flash.Enabled = false;
            yield break;
        }
        Tween.Fade(still.Node, 0, 0);
        yield return Tween.Fade(still.Node, 1, StillFadeTime);
    }

    public IEnumerator ViewStillOff()
    {
        coMovieStillLip?.Stop();
        var view = PlaySetting.moveStill is { Node.Active: true } moving ? moving.Node : PlaySetting.imageStill?.Node;
        if (view is not { Active: true })
            yield break;
        yield return Tween.Fade(view, 0, StillFadeTime);
        view.Active = false;
    }

    /// <summary>Closes the still's lips once voice and text have both ended.</summary>
    public void StartStillLipCheck(AnimatedStill skeleton, string voiceId)
    {
        // Two checks would share bStillTextFinish and the lip track, so the old one ends first.
        coMovieStillLip?.Stop();
        coMovieStillLip = AdvCoroutineManager.StartCoroutineByInstance(StillLipCheck(skeleton, voiceId));
    }

    public void SetStillTextFinish() => bStillTextFinish = true;

    IEnumerator StillLipCheck(AnimatedStill skeleton, string voiceId)
    {
        // A call of SetStillTextFinish before this point is lost, so it has to follow
        // StartStillLipCheck.
        bStillTextFinish = false;
        if (PlaySetting.moveStill is not { Node.Active: true })
            yield break;
        while (!bStillTextFinish || (voiceId != "" && Sounds.IsPlayVoice(voiceId)))
            yield return null;
        var track = StillUtil.GetTrack(StillUtil.AnimationKind.Lip);
        // A lip animation may run to its end before the track is emptied; the wait also stops when
        // another animation takes the track.
        if (skeleton.Current(track) is { } lips && lips.Name.StartsWith("lip", StringComparison.OrdinalIgnoreCase))
            while (!lips.IsComplete && skeleton.Current(track) == lips)
                yield return null;
        StillUtil.SetEmptyAnimation(skeleton, track, 0);
    }
}

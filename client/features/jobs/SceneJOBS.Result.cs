namespace KITRA.SceneJOBS;

using KITRA.SceneHome.UI;
using KITRA.SceneJOBS.UI.Modal.Result;

// Shows collected wages, then the shops that they have opened; and blurs the street behind dialogs.
public sealed partial class SceneJOBS
{
    const float UnlockScrollSeconds = .7f;
    const string BlurIn = "Camera_Blur2_In",
        BlurOut = "Camera_Blur2_Out";

    public required BlurEffect blurCamera3D;
    public required ClipPlayer animBlur3D;

    public void PlayResult() => StartRoutine(PlayResultProc());

    IEnumerator PlayResultProc()
    {
        if (JobDataManager.CurrentResult?.Data is not { } result || JobResultModal.Instance is not { } dialog)
            yield break;
        using var overlays = new Hold(Off.Overlays);
        var isClosed = false;
        header.IsEnableTapBlocker = true;
        dialog.Open(this, result);
        dialog.widClosedAction = () => isClosed = true;
        yield return Wait.Until(() => isClosed);
        JobDataManager.ResetCurrentResult();
        header.IsEnableTapBlocker = false;
        yield return ShowOpenedShops();
    }

    /// <summary>Visits each shop that has opened since the street was seen last.</summary>
    IEnumerator ShowOpenedShops()
    {
        using (new Hold(Off.Input))
            foreach (var id in JobDataManager.NewOpenJobs.ToArray())
                if (mapViewManager.GetShopByJobID(id) is { } shop)
                    yield return mapViewManager.UnlockShopProc(shop, UnlockScrollSeconds);
        JobDataManager.ReleaseNewOpenJobs();
    }

    /// <summary>Leaves a blur that is on as it is; one that is fading out comes back.</summary>
    public void PlayFadeInBlurCamera3D()
    {
        if (!blurCamera3D.Enabled || animBlur3D.IsPlayingClip(BlurOut))
            StartRoutine(FadeBlur(BlurIn));
    }

    /// <summary>Cuts a running fade short.</summary>
    public Routine PlayFadeOutBlurCamera3D() => StartRoutine(FadeBlur(BlurOut));

    IEnumerator FadeBlur(string clip)
    {
        // The street's camera does not draw it, so it would stay sharp beside the dialog.
        PhoneUIManager.Instance?.IsActiveUI = clip == BlurOut;
        blurCamera3D.Enabled = true;
        animBlur3D.Stop();
        animBlur3D.Play(clip);
        yield return Wait.While(() => animBlur3D.IsPlayingClip(clip));
        if (clip == BlurOut && !animBlur3D.IsPlaying)
            blurCamera3D.Enabled = false;
    }
}

namespace KITRA.SceneJOBS;

using System.Collections;
using Engine;
using KITRA.Data;
using KITRA.SceneHome.UI.NoticeWid;
using KITRA.SceneJOBS.UI;
using KITRA.SceneJOBS.UI.Modal.Result;
using Launcher = KITRA.Launcher.Launcher;

// Shows collected wages, then the shops that they have opened; and blurs the street behind dialogs.
public sealed partial class SceneJOBS
{
    const float UnlockScrollSeconds = .7f;
    const string BlurIn = "Camera_Blur2_In",
        BlurOut = "Camera_Blur2_Out";

    public BlurEffect? blurCamera3D;
    public ClipPlayer? animBlur3D;

    /// <summary>Hides notice toasts and the launcher's button; the returned action brings them back.</summary>
    public static Action HideOverlays()
    {
        var hadLauncher = Launcher.Enable;
        NoticeWidManager.SetEnableNoticeToastImmediate(false, false);
        Launcher.Enable = false;
        return () =>
        {
            NoticeWidManager.SetEnableNoticeToastImmediate(true, false);
            Launcher.Enable = hadLauncher;
        };
    }

    public void PlayResult(Action? end_action) => StartRoutine(PlayResultProc(end_action));

    IEnumerator PlayResultProc(Action? end_action)
    {
        if (JobDataManager.CurrentResult?.Data is not { } result || JobResultModal.Instance is not { } dialog)
            yield break;
        var isClosed = false;
        header!.IsEnableTapBlocker = true;
        dialog.Open(this, result);
        dialog.widClosedAction = () => isClosed = true;
        yield return Wait.Until(() => isClosed);
        JobDataManager.ResetCurrentResult();
        header.IsEnableTapBlocker = false;
        yield return UnLockJobs([.. JobDataManager.NewOpenJobs], () =>
        {
            JobDataManager.ReleaseNewOpenJobs();
            end_action?.Invoke();
        });
    }

    IEnumerator UnLockJobs(List<int> unlock_jobs, Action end_action)
    {
        JobsInput.IsHeld = true;
        foreach (var id in unlock_jobs)
            if (mapViewManager!.GetShopByJobID(id) is { } shop)
                yield return mapViewManager.UnlockShopProc(shop, UnlockScrollSeconds);
        end_action();
        JobsInput.IsHeld = false;
    }

    /// <summary>Leaves a blur that is on as it is; one that is fading out comes back.</summary>
    public void PlayFadeInBlurCamera3D(Action? end_action = null)
    {
        if (!blurCamera3D!.Enabled || animBlur3D!.IsPlayingClip(BlurOut))
            StartRoutine(FadeBlur(BlurIn, end_action));
    }

    /// <summary>Cuts a running fade short. The end action always runs: callers give the input back in it.</summary>
    public void PlayFadeOutBlurCamera3D(Action? end_action = null) => StartRoutine(FadeBlur(BlurOut, end_action));

    IEnumerator FadeBlur(string clip, Action? end_action)
    {
        blurCamera3D!.Enabled = true;
        animBlur3D!.Stop();
        animBlur3D.Play(clip);
        yield return Wait.While(() => animBlur3D.IsPlayingClip(clip));
        if (clip == BlurOut && !animBlur3D.IsPlaying)
            blurCamera3D.Enabled = false;
        end_action?.Invoke();
    }
}

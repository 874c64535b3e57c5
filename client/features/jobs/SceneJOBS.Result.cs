namespace KITRA.SceneJOBS;

using global::Common.Modal;
using KITRA.SceneJOBS.UI.Modal.Result;

// Shows collected wages, then the shops that they have opened; and blurs the street behind dialogs.
public sealed partial class SceneJOBS
{
    const float UnlockScrollSeconds = .7f;

    public required BlurBelow streetBlur;

    /// <summary>Behind the app's dialogs, and behind the cat between them.</summary>
    public bool IsStreetBlurred
    {
        set => streetBlur.Enabled = value;
    }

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
}

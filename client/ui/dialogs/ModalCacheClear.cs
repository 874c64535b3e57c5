namespace KITRA.Modal;

using KITRA.App;
using VemraUtil;
using VemraUtil.Movie;
using VemraUtil.Scene;

/// <summary>Asks whether to delete what was downloaded, does it, and starts the game anew.</summary>
public static class ModalCacheClear
{
    /// <summary>Something still writes to the caches, so clearing has to wait.</summary>
    public static bool IsClearCacheWait { get; set; }

    public static void Open(
        string title,
        string sentence,
        string negativeButtonText,
        string positiveButtonText,
        string runningUIPrefab,
        bool bEnableBgButton
    )
    {
        IsClearCacheWait = false;
        var dialog = ModalManager.Open2ButtonM(
            title,
            sentence,
            negativeButtonText,
            null,
            positiveButtonText,
            ClearCache(runningUIPrefab)
        );
        if (bEnableBgButton)
            dialog?.SetBgButtonListener(null);
    }

    /// <summary>It outlives the screen that asked for it.</summary>
    public static Action ClearCache(string runningUIPrefab) =>
        () => SceneManager.StartCoroutineByInstance(Clear(runningUIPrefab));

    static IEnumerator Clear(string runningUIPrefab)
    {
        using (new Hold(Off.Input))
        {
            var running = runningUIPrefab == "" ? null : Templates.Make(runningUIPrefab);
            yield return Wait.While(() => IsClearCacheWait);
            // The texts stay: the next dialog needs them.
            yield return AssetBundles.Manager.DeleteCache(["localize/*"]);
            yield return GeneralImageManager.DeleteCache();
            MetaDataManager.DeleteCache();
            yield return LocalConfig.DeleteCache();
            running?.Destroy();
        }
        var dialog = ModalManager.Open1ButtonM(
            LocalizeManager.Get("MODAL_CACHECLEARCOMP_TITLE"),
            LocalizeManager.Get("MODAL_CACHECLEARCOMP_TEXT"),
            LocalizeManager.Get("MODAL_CACHECLEARCOMP_OK"),
            null
        );
        yield return Wait.While(() => dialog.Exists());
        TitleReturn.Begin();
    }
}

namespace KITRA.SceneTitle;

using System.Collections;
using Engine;
using GameServer;
using KITRA.App;
using KITRA.Common;
using KITRA.Data;
using KITRA.Localize;
using KITRA.Modal;
using KITRA.Network;
using VemraUtil.Pf;
using Hub = KITRA.Util.Ad.Event.Manager;

// Faults of the device itself, such as damaged files or a full disk. Each dialog offers a way to go on.
public sealed partial class SceneTitle
{
    static IEnumerator WaitForServer()
    {
        yield return LocalServer.Started;
        while (LocalServer.Error is { } error)
        {
            Hub.CrashlyticsLogException(error);
            Action? repair = null;
            var trouble = (error as StorageException)?.Trouble;
            if (trouble == StorageTrouble.Damaged)
                yield return OfferRepair(chosen => repair = chosen);
            else if (trouble != null)
                yield return TellOfFolder(trouble.Value);
            else
                yield return NetworkManager.OpenModal("NETWORK_00017", "NETWORK_00018", "NETWORK_00019");
            LocalServer.Start(repair);
            yield return LocalServer.Started;
        }
    }

    /// <summary>The loading overlay is up meanwhile; the back key must reach the dialog all the same.</summary>
    static IEnumerator WaitFor(ModalCommon? dialog)
    {
        BackButtonManager.LoadIgnore = true;
        yield return Wait.While(() => dialog.Exists());
    }

    /// <summary>Offers the last good copy, or without one another try, beside a new game. The back key never chooses the new game.</summary>
    static IEnumerator OfferRepair(Action<Action> choose)
    {
        var backups = LocalServer.Backups;
        var search = Background.Run(backups.FindLatest);
        yield return Wait.Until(() => search.IsFinished);
        var copy = search.Error == null ? search.Result : null;
        var text =
            copy == null
                ? LocalizeManager.Get("TITLE_BROKEN_PROGRESS")
                : LocalizeManager.Format("TITLE_BROKEN_PROGRESS_COPY", TimeText.DayAndTime(copy.Time.UtcDateTime));
        yield return WaitFor(
            ModalManager.Open2Button(
                Size.M,
                "",
                text,
                LocalizeManager.Get("TITLE_BROKEN_NEW"),
                () => choose(backups.BeginAnew),
                LocalizeManager.Get(copy == null ? "TITLE_BROKEN_RETRY" : "TITLE_BROKEN_RESTORE"),
                copy == null ? null : () => choose(() => backups.Restore(copy)),
                isBackButtonPositive: true
            )
        );
    }

    static IEnumerator TellOfFolder(StorageTrouble trouble)
    {
        var key = trouble switch
        {
            StorageTrouble.InUse => "TITLE_FOLDER_IN_USE",
            StorageTrouble.DiskFull => "TITLE_FOLDER_FULL",
            StorageTrouble.FromNewerGame => "TITLE_FOLDER_NEWER",
            _ => "TITLE_FOLDER_READ_ONLY",
        };
        var text = LocalizeManager.Format(key, Files.Persistent);
        return WaitFor(ModalManager.Open1ButtonM("", text, LocalizeManager.Get("TITLE_BROKEN_RETRY"), null));
    }

    static IEnumerator TellOfBrokenFiles()
    {
        // Asking for it reads the file.
        _ = ZorPlugin.AuthCode;
        var isAccount = Files.Broken.Any(path => Path.GetFileName(path).StartsWith("installation.", StringComparison.Ordinal));
        if (!isAccount && !Files.Broken.Contains(SaveData.Instance.SavePath))
            yield break;
        yield return WaitFor(
            ModalManager.Open1ButtonM(
                "",
                LocalizeManager.Get(isAccount ? "TITLE_BROKEN_ACCOUNT" : "TITLE_BROKEN_SETTINGS"),
                LocalizeManager.Get("TITLE_BROKEN_CONTINUE"),
                null
            )
        );
        Files.ForgetBroken();
        SaveData.Instance.Save();
    }
}

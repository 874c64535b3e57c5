namespace KITRA.SceneTitle;

using GameServer;
using KITRA.App;
using KITRA.Common;
using KITRA.Modal;
using VemraUtil;
using VemraUtil.Pf;
using VemraUtil.Scene;
using Hub = KITRA.Util.Ad.Event.Manager;

// Faults of the device itself, such as damaged files or a full disk. Each dialog offers a way to go on.
public sealed partial class SceneTitle
{
    static IEnumerator WaitForServer()
    {
        yield return LocalServer.Started;
        var wasInUse = false;
        while (LocalServer.Error is { } error)
        {
            Hub.CrashlyticsLogException(error);
            Action? repair = null;
            var trouble = (error as StorageException)?.Trouble;
            wasInUse |= trouble == StorageTrouble.InUse;
            if (trouble == StorageTrouble.Damaged)
                yield return OfferRepair(chosen => repair = chosen);
            else if (trouble != null)
                yield return TellOfFolder(trouble.Value);
            else
                yield return NetworkManager.OpenModal("NETWORK_00017", "NETWORK_00018", "NETWORK_00019");
            LocalServer.Start(repair);
            yield return LocalServer.Started;
        }
        if (wasInUse)
            yield return TakeNewSettings();
        yield return AskWhetherDateIsRight();
    }

    /// <summary>After a long absence. A wrong date would cost presents and money that no correction brings back.</summary>
    static IEnumerator AskWhetherDateIsRight()
    {
        while (LocalServer.Running is { DateInDoubt: { } date } server)
        {
            // Whoever starts the game by Enter would confirm a date unread.
            var answer = ModalManager.Ask(
                Size.M,
                "",
                LocalizeManager.Format("TITLE_DATE", TimeText.LongDay(date.UtcDateTime)),
                LocalizeManager.Get("TITLE_DATE_WRONG"),
                LocalizeManager.Get("TITLE_DATE_RIGHT"),
                mustBeMeant: true
            );
            yield return answer;
            if (answer.Result<bool>())
                server.ConfirmDate();
            else
                yield return WaitFor(
                    ModalManager.Open1ButtonM(
                        "",
                        LocalizeManager.Get("TITLE_DATE_CORRECT"),
                        LocalizeManager.Get("TITLE_BROKEN_RETRY"),
                        null
                    )
                );
        }
    }

    static IEnumerator WaitFor(ModalCommon? dialog)
    {
        yield return Wait.While(() => dialog.Exists());
    }

    /// <summary>
    /// Offers the last good copy, or without one another try, beside a new game. The back key never chooses the new game, and
    /// beside a copy it takes two taps.
    /// </summary>
    static IEnumerator OfferRepair(Action<Action> choose)
    {
        var backups = LocalServer.Backups;
        var search = Background.Run(backups.FindLatest);
        yield return Wait.Until(() => search.IsFinished);
        var copy = search.Error == null ? search.Result : null;
        var date = copy == null ? "" : TimeText.DayAndTime(copy.Time.UtcDateTime);
        var answer = AskForNewGame(
            copy != null ? LocalizeManager.Format("TITLE_BROKEN_PROGRESS_COPY", date)
                : backups.HasAccounts ? LocalizeManager.Get("TITLE_BROKEN_PROGRESS")
                : LocalizeManager.Format("TITLE_MISSING_PROGRESS", LocalServer.Folder),
            copy == null ? "TITLE_BROKEN_RETRY" : "TITLE_BROKEN_RESTORE"
        );
        yield return answer;
        if (copy != null && answer.Result<bool>())
        {
            answer = AskForNewGame(LocalizeManager.Format("TITLE_BROKEN_SURE", date), "TITLE_BROKEN_RESTORE");
            yield return answer;
        }
        if (answer.Result<bool>())
        {
            ZorPlugin.Delete();
            choose(backups.BeginAnew);
        }
        else if (copy != null)
            choose(() => backups.Restore(copy));
    }

    /// <summary>Its outcome is true if the player chooses the new game and not the other way on.</summary>
    static IEnumerator AskForNewGame(string question, string otherWay) =>
        ModalManager.Ask(
            Size.M,
            "",
            question,
            LocalizeManager.Get("TITLE_BROKEN_NEW"),
            LocalizeManager.Get(otherWay),
            isBackButtonPositive: true
        );

    /// <summary>Why the data folder cannot be used, which the player can mend.</summary>
    internal static IEnumerator TellOfFolder(StorageTrouble trouble)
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
        while (!CanReadAccount())
            yield return TellOfFolder(StorageTrouble.InUse);
        yield return AskForHeldSettings();
        var settings = SaveData.Instance.SavePath;
        if (!Files.Broken.Contains(settings))
            yield break;
        yield return Tell("TITLE_BROKEN_SETTINGS");
        Files.ForgetBroken(settings);
        SaveData.Instance.Save();
    }

    /// <summary>Another game has changed them since this one read them. The title begins anew with them.</summary>
    static IEnumerator TakeNewSettings()
    {
        SaveData.Forget();
        SceneManager.Load(SceneId.SceneRoot, false, false);
        yield return Wait.Until(static () => false);
    }

    /// <summary>They are read as soon as the player says that they can be.</summary>
    static IEnumerator AskForHeldSettings()
    {
        while (SaveData.Instance.IsHeld)
        {
            var givingUp = ModalManager.Ask(
                Size.M,
                "",
                LocalizeManager.Get("TITLE_HELD_SETTINGS"),
                LocalizeManager.Get("TITLE_BROKEN_CONTINUE"),
                LocalizeManager.Get("TITLE_BROKEN_RETRY"),
                isBackButtonPositive: true
            );
            yield return givingUp;
            if (givingUp.Result<bool>())
                yield break;
            if (SaveData.Instance.Load() == (int)LocalSaveData.Status.Success)
                yield return TakeNewSettings();
        }
    }

    /// <summary>Another program, such as a backup, may hold its files for a moment.</summary>
    static bool CanReadAccount()
    {
        try
        {
            _ = ZorPlugin.AuthCode;
            return true;
        }
        catch (Exception held) when (held is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>The server knows none of this device's codes. Who expected it to decides whether to begin anew.</summary>
    static IEnumerator TellOfNewAccount(bool isExpected)
    {
        if (Files.Broken.FirstOrDefault(IsAccountFile) != null)
        {
            yield return Tell("TITLE_BROKEN_ACCOUNT");
            foreach (var file in Files.Broken.Where(IsAccountFile))
                Files.ForgetBroken(file);
        }
        if (!isExpected)
            yield break;
        var answer = AskForNewGame(LocalizeManager.Get("TITLE_UNKNOWN_HERE"), "TITLE_BROKEN_RETRY");
        yield return answer;
        if (answer.Result<bool>())
            yield break;
        SceneManager.Load(SceneId.SceneRoot, false, false);
        yield return Wait.Until(static () => false);
    }

    static bool IsAccountFile(string path) => Path.GetFileName(path).StartsWith("installation.", StringComparison.Ordinal);

    static IEnumerator Tell(string text) =>
        WaitFor(ModalManager.Open1ButtonM("", LocalizeManager.Get(text), LocalizeManager.Get("TITLE_BROKEN_CONTINUE"), null));
}

namespace KITRA.SceneTitle;

using GameServer;
using KITRA.App;
using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.Network.Api;
using VemraUtil.Scene;
using Hub = KITRA.Util.Ad.Event.Manager;
using Logins = KITRA.Network.Response.TakeoverStatus;

// Bringing an account over by a file, where each game has a server of its own.
public sealed partial class TitleViewController
{
    IEnumerator TakeOverByFile(string code, string password)
    {
        code = code.Trim().ToUpperInvariant();
        LoadingManager.SetSimpleLoading(true);
        var search = TransferFiles.Find(code);
        yield return search;
        LoadingManager.SetSimpleLoading(false);
        var path = search.Result;
        if (path == null)
        {
            var choice = ChooseFile();
            yield return choice;
            path = choice.Result<string>();
            if (string.IsNullOrEmpty(path))
                yield break;
        }
        LoadingManager.SetSimpleLoading(true);
        var opening = Background.Run(() => TransferFile.Open(path, code, password, LocalServer.Folder));
        yield return opening;
        var own = new UserGetTakeoverCodeOther
        {
            post_data =
            {
                takeover_code = ResponseCache.UserLogin?.takeover.GetCodeByType(TakeoverType.TakeoverCode) ?? "",
                takeover_type = (int)TakeoverType.TakeoverCode,
            },
        };
        if (opening.Error == null)
            yield return own.Send(false);
        LoadingManager.SetSimpleLoading(false);
        if (opening.Error is StorageException storage)
            yield return SceneTitle.TellOfFolder(storage.Trouble);
        else if (opening.Result is not { } account)
            Refuse(TextOf(opening.Error));
        // Nothing is lost where the terms were never agreed to.
        else if (scene.IsTermsOpen)
            yield return Replace(account);
        else if (own.Status == Status.Success && Make<ModalTakeover>(modalTakeoverPrefab) is { } choice)
        {
            var both = new Logins { my_login = own.response_data.takeover_status.my_login };
            both.other_login.First = account.FirstLogin.UtcDateTime;
            both.other_login.Last = account.LastLogin.UtcDateTime;
            choice.Init(both, () => Replace(account));
            yield return choice.Open();
        }
    }

    /// <summary>Explains what is missing, then lets the player look for it. The outcome is the path, or nothing.</summary>
    static IEnumerator ChooseFile()
    {
        var answer = ModalManager.Ask(
            Size.M,
            "",
            LocalizeManager.Get("TITLE_TRANSFER_MISSING"),
            LocalizeManager.Get("TITLE_INHERIT_INHERITFAILED_CLOSE"),
            LocalizeManager.Get("TITLE_TRANSFER_CHOOSE")
        );
        yield return answer;
        if (!answer.Result<bool>() || Engine.Host.Current is not { } host)
            yield break;
        string? path = null;
        host.ChooseFile(UserFolders.Documents, chosen => path = chosen);
        yield return Wait.Until(() => path != null);
        yield return new Outcome(path);
    }

    static string TextOf(Exception? failure) =>
        (failure as TransferException)?.Trouble switch
        {
            TransferTrouble.Foreign => "TITLE_TRANSFER_FOREIGN",
            TransferTrouble.Locked => "TITLE_TRANSFER_LOCKED",
            TransferTrouble.FromNewerGame => "TITLE_TRANSFER_NEWER",
            _ => "TITLE_TRANSFER_DAMAGED",
        };

    static IEnumerator Replace(ArrivedAccount account)
    {
        // Before the account: if the game ended in between, what was paid for would stay behind.
        var areGoodsKept = TransferFiles.TakePurchases(account);
        return Replace(
            backups =>
                areGoodsKept ? backups.Replace(account) : throw new IOException("the store did not keep the open purchases"),
            "TITLE_TRANSFER_DONE"
        );
    }

    /// <summary>Back to what was given up on this computer; the present progress can be returned to in the same way.</summary>
    static IEnumerator ReturnTo(Backup givenUp)
    {
        var answer = ModalManager.Ask(
            Size.M,
            "",
            LocalizeManager.Format("TITLE_INHERIT_EARLIER_TEXT", TimeText.DayAndTime(givenUp.Time.UtcDateTime)),
            LocalizeManager.Get("TITLE_INHERIT_INHERITFAILED_CLOSE"),
            LocalizeManager.Get("TITLE_INHERIT_EARLIER_OK")
        );
        yield return answer;
        if (answer.Result<bool>())
            yield return Replace(backups => backups.Return(givenUp), "TITLE_INHERIT_EARLIER_DONE");
    }

    /// <summary>The server starts anew with the account that has come; should that fail, the old one comes back.</summary>
    static IEnumerator Replace(Func<Backups, Backup> replace, string doneText)
    {
        LoadingManager.SetSimpleLoading(true);
        var backups = LocalServer.Backups;
        Backup? old = null;
        LocalServer.Start(() => old = replace(backups));
        yield return LocalServer.Started;
        var failure = LocalServer.Error;
        if (failure != null)
        {
            Hub.CrashlyticsLogException(failure);
            LocalServer.Start(old == null ? null : () => backups.Restore(old));
            yield return LocalServer.Started;
        }
        LoadingManager.SetSimpleLoading(false);
        var dialog = ModalManager.Open1ButtonM(
            "",
            LocalizeManager.Get(failure == null ? doneText : "TITLE_TRANSFER_FAILED"),
            LocalizeManager.Get("TITLE_BROKEN_CONTINUE"),
            null
        );
        yield return Wait.While(() => dialog.Exists());
        if (failure == null)
            ModalTakeover.StartOver();
        else
            TitleReturn.Begin();
    }

    static void Refuse(string text) =>
        ModalManager.Open1Button(
            Size.S,
            "",
            LocalizeManager.Get(text),
            LocalizeManager.Get("TITLE_INHERIT_INHERITFAILED_CLOSE"),
            null
        );
}

namespace KITRA.SceneTitle;

using System.Collections;
using Engine;
using KITRA.App;
using KITRA.Data;
using KITRA.Localize;
using KITRA.Modal;
using KITRA.Network;
using VemraUtil.Pf;
using Hub = KITRA.Util.Ad.Event.Manager;

// What can be wrong on the device itself: the player is told, and there is always a way on.
public sealed partial class SceneTitle
{
    static IEnumerator WaitForServer()
    {
        yield return LocalServer.Started;
        while (LocalServer.Error is { } error)
        {
            Hub.CrashlyticsLogException(error);
            if (LocalServer.IsDamaged)
                yield return AskForNewGame();
            else
                yield return NetworkManager.OpenModal("NETWORK_00017", "NETWORK_00018", "NETWORK_00019");
            LocalServer.Start();
            yield return LocalServer.Started;
        }
    }

    /// <summary>The loading overlay is up meanwhile; the back key must reach the dialog all the same.</summary>
    static IEnumerator WaitFor(ModalCommon? dialog)
    {
        BackButtonManager.LoadIgnore = true;
        yield return Wait.While(() => dialog.Exists());
    }

    static IEnumerator AskForNewGame() =>
        WaitFor(
            ModalManager.Open2Button(
                Size.M,
                "",
                LocalizeManager.Get("TITLE_BROKEN_PROGRESS"),
                LocalizeManager.Get("TITLE_BROKEN_NEW"),
                LocalServer.SetAside,
                LocalizeManager.Get("TITLE_BROKEN_RETRY"),
                null,
                isBackButtonPositive: true
            )
        );

    static IEnumerator TellOfBrokenFiles()
    {
        // Asking for it reads the file.
        _ = ZorPlugin.AuthCode;
        var isAccount = Files.Broken.Any(path => path.EndsWith("installation.json", StringComparison.Ordinal));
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

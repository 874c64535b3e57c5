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
            if (LocalServer.IsDamaged) yield return AskForNewGame();
            else yield return NetworkManager.OpenModal("NETWORK_00017", "NETWORK_00018", "NETWORK_00019");
            LocalServer.Start();
            yield return LocalServer.Started;
        }
    }

    static IEnumerator AskForNewGame()
    {
        var dialog = ModalManager.Open2Button(Size.M, "", LocalizeManager.Get("TITLE_BROKEN_PROGRESS"),
            LocalizeManager.Get("TITLE_BROKEN_NEW"), LocalServer.SetAside, LocalizeManager.Get("TITLE_BROKEN_RETRY"), null, isBackButtonPositive: true);
        yield return Wait.While(() => dialog.Exists());
    }

    static IEnumerator TellOfBrokenFiles()
    {
        // Asking for it reads the file.
        _ = ZorPlugin.AuthCode;
        var isAccount = Files.Broken.Any(path => path.EndsWith("installation.json", StringComparison.Ordinal));
        if (!isAccount && !Files.Broken.Contains(SaveData.Instance.SavePath)) yield break;
        var dialog = ModalManager.Open1ButtonM("", LocalizeManager.Get(isAccount ? "TITLE_BROKEN_ACCOUNT" : "TITLE_BROKEN_SETTINGS"),
            LocalizeManager.Get("TITLE_BROKEN_CONTINUE"), null);
        yield return Wait.While(() => dialog.Exists());
        Files.ForgetBroken();
        SaveData.Instance.Save();
    }
}

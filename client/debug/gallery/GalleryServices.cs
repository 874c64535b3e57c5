namespace KITRA.Debug;

using KITRA.Modal;
using KITRA.Util.Ad.Placement;
using KITRA.Util.SNS;
using VemraUtil.Share;
using Hub = KITRA.Util.Ad.Event.Manager;

/// <summary>Calls what a phone's services would do.</summary>
public sealed class GalleryServices : UIBase
{
    public required Engine.Button advertisement,
        shareScreen,
        shareSheet,
        signIn,
        post,
        readPage;
    public required Node sheet;
    public required Camera sheetCamera;
    public required Text outcome;

    protected override void OnCreate()
    {
        StartRoutine(Hub.Init());
        SetButtonListener(advertisement, () => StartRoutine(Watch()));
        SetButtonListener(shareScreen, () => StartRoutine(Share.ShareScreenShot("An evening at the harbour theatre")));
        SetButtonListener(shareSheet, () => StartRoutine(Share.ShareTexture(sheet, sheetCamera, "A card", "card.png", 0, 0, 0)));
        SetButtonListener(readPage, () => StartRoutine(Read()));
        SetButtonListener(signIn, () => FacebookManager.Login(id => Tell(id == "" ? "nobody signed in" : $"signed in as {id}")));
        SetButtonListener(post, () =>
            TwitterManager.PostMessage("The lamps are lit.", isPosted => Tell(isPosted ? "posted" : "not posted"))
        );
    }

    /// <summary>From this page links lead to the others.</summary>
    static System.Collections.IEnumerator Read()
    {
        yield return GalleryDownloads.Connect();
        ModalManager.OpenWebView($"{ServerConfig.AssetUrl}page/others.html");
    }

    System.Collections.IEnumerator Watch()
    {
        yield return Manager.Show(Kind.ApRecovery);
        Tell(Manager.IsLastContentSucceed ? "rewarded" : "no reward");
    }

    void Tell(string text) => outcome.Value = text;
}

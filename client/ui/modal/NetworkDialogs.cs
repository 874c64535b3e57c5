namespace KITRA.Modal;

using VemraUtil;
using VemraUtil.Scene;

/// <summary>Shows the troubles of the server calls over everything else.</summary>
sealed class NetworkDialogs : INetworkDialogs
{
    ModalCommon? open;

    public IOperation Open(string title, string text, string buttonText, string address)
    {
        // A screen may have switched input off.
        EventSystemInstance.EnabledForNetwork = true;
        SePlayer.PlaySE(SeId.Alert, false);
        open = ModalManager.Open1Button(
            Size.M,
            LocalizeManager.Get(title),
            LocalizeManager.Format(text, address),
            LocalizeManager.Get(buttonText),
            () => EventSystemInstance.EnabledForNetwork = false
        );
        return new Answer(this, open);
    }

    public void Close()
    {
        if (open.Exists())
            open.Node.Destroy();
        EventSystemInstance.EnabledForNetwork = false;
    }

    public void OpenUrl(Uri page) => Browser.Open(page.AbsoluteUri);

    public void ReturnToRoot() => SceneManager.Load(SceneId.SceneRoot, false, false);

    /// <summary>Finished when the dialog was tapped, or has gone some other way.</summary>
    sealed class Answer(NetworkDialogs owner, ModalCommon? dialog) : IOperation
    {
        public bool IsFinished
        {
            get
            {
                if (dialog.Exists())
                    return false;
                // The next dialog may be open already, and needs its input.
                if (owner.open == dialog)
                    EventSystemInstance.EnabledForNetwork = false;
                return true;
            }
        }
    }
}

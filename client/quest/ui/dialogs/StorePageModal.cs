namespace KITRA.SceneQuest.UI;

using KITRA.Modal;

/// <summary>Base of the two dialogs that can lead to a store's page.</summary>
public abstract class StorePageModal : ModalBase
{
    public required Text textSentence;

    /// <summary>The address comes from the server: only a web page may be opened.</summary>
    protected static bool IsStorePage(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var page) && page.Scheme is "http" or "https";

    protected static void OpenStorePage(string address)
    {
        if (IsStorePage(address))
            Browser.Open(address);
    }

    protected abstract void OnBackButton();

    public override IEnumerator Open()
    {
        yield return base.Open();
        BackButtonManager.SetBackAction(OnBackButton);
    }

    public override IEnumerator Close()
    {
        BackButtonManager.DelItemBackAction(OnBackButton);
        yield return base.Close();
        Node.Destroy();
    }
}

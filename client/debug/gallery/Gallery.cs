namespace KITRA.Debug;

using VemraUtil.Scene;

/// <summary>Shows all that the engine draws, a page a tab.</summary>
public sealed class Gallery : UIBase
{
    public List<Toggle?> tabs = [];
    public List<Node?> pages = [];
    public required Engine.Button openDialog;
    public required Node dialog;

    const string LastPage = "GalleryPage";
    int version;

    protected override void OnCreate()
    {
        var last = Preferences.GetInt(LastPage);
        for (var i = 0; i < tabs.Count; i++)
        {
            var number = i;
            var page = pages[i];
            tabs[i]?.SetSilently(i == last);
            SetActive(page, i == last);
            SetToggleListener(tabs[i], on =>
            {
                SetActive(page, on);
                if (on)
                    Preferences.SetInt(LastPage, number);
            });
        }
        SceneManager.SetCamera();
        SceneManager.SetCanvasCamera(Node, true);
        SetButtonListener(openDialog, () => dialog.Active = true);
        dialog.GetBelow<Modal.Button>()?.SetButtonListener(() => dialog.Active = false, false);
        version = Templates.VersionOf(Node.Scene!);
    }

    /// <summary>Whoever saves a template sees it at once.</summary>
    protected override void OnFrame()
    {
        if (Clock.Frame % 30 == 0 && Templates.VersionOf(Node.Scene!) != version)
            Scenes.Load(Node.Scene!.Id);
    }
}

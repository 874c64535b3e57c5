namespace KITRA.Debug;

using Engine;
using VemraUtil.Scene;

/// <summary>Shows all that the engine draws, a page a tab.</summary>
public sealed class Gallery : UIBase
{
    public List<Toggle?> tabs = [];
    public List<Node?> pages = [];
    public Engine.Button? openDialog;
    public Node? dialog;

    protected override void OnCreate()
    {
        for (var i = 0; i < tabs.Count; i++)
        {
            var page = pages[i];
            SetActive(page, tabs[i] is { Value: true });
            SetToggleListener(tabs[i], on => SetActive(page, on));
        }
        SceneManager.SetCamera();
        SceneManager.SetCanvasCamera(Node, true);
        SetButtonListener(openDialog, () => SetActive(dialog, true));
        dialog?.GetBelow<Modal.Button>()?.SetButtonListener(() => SetActive(dialog, false), false);
    }
}

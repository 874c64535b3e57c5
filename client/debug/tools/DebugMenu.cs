/*
 * Waits for the download connection, then builds a list of buttons and puts the tool that was
 * picked on one shared stage. A name in the list serves as label, tag and last part of the
 * template path, so a new tool needs a template under Debug/ with exactly that name. The App row
 * instead calls a method that loads another scene.
 */
namespace KITRA.Debug;

using KITRA.Tutorial;
using VemraUtil.Scene;

/// <summary>The list of debug tools, each of which tries one facility alone: ./play --scene Test_AdvDebug.</summary>
public sealed class DebugMenu : UIBase
{
    static readonly string[] Tools =
    [
        "Rows",
        "Dialogs",
        "Tutorial",
        "Download",
        "Audio",
        "Save",
        "UI",
        "Text",
        "Touch",
        "Chance",
    ];

    public required DebugButton rowTemplate;
    public required Node stage;

    Node? shown;

    protected override void OnCreate()
    {
        SceneManager.SetCamera();
        SceneManager.SetCanvasCamera(Node, true);
        StartRoutine(Fill());
    }

    IEnumerator Fill()
    {
        yield return GalleryDownloads.Connect();
        foreach (var tool in Tools)
            AddRow(tool, () => Show(tool));
        AddRow("App", Test_SceneHomeApp.OpenOverHome);
    }

    void AddRow(string name, Action action)
    {
        var row = Instantiate(rowTemplate, rowTemplate.Node.Parent)!;
        row.Node.Name = $"Tool{name}";
        row.Set(name, action, name);
        SetActive(row, true);
    }

    void Show(string tool)
    {
        shown?.Destroy();
        // A tutorial trial left halfway has not reached its own RemoveAll, so its overlays are
        // cleared here.
        TutorialManager.RemoveAll();
        shown = Templates.Make($"Debug/{tool}", stage);
    }
}

namespace KITRA.Option.User;

using DialogButton = KITRA.Modal.Button;

/// <summary>The player's few words about themselves, with the button that edits them.</summary>
public sealed class UserIntroduction : UIBase
{
    public required Text textIntroduction,
        textEmpty;
    public required DialogButton buttonIntroductionEdit;

    public Action? OnEdit { get; set; }

    protected override void OnCreate() => buttonIntroductionEdit.SetButtonListener(() => OnEdit?.Invoke(), false);

    public void UpdateText(string text)
    {
        textIntroduction.Value = text;
        textEmpty.Node.Active = text == "";
    }
}

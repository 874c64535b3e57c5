namespace KITRA.SceneQuest.UI.TeamEdit;

/// <summary>Asks for a team's new name; an empty one cannot be accepted.</summary>
public sealed class NameEditModalUI : QuestDialog
{
    public required TextInput inputField;
    public required Button cancelButton,
        okButton;

    public void Initialize(string nowTeamName, Action okEvent)
    {
        inputField.Value = nowTeamName;
        inputField.Accepts = static letter => !char.IsSurrogate(letter);
        inputField.Changed.Add(name => SetButtonInteractable(okButton, name.Trim() != ""));
        SetButtonInteractable(okButton, GetEditedName() != "");
        // Enter saves a name; without one the typing goes on.
        inputField.Submitted.Add(_ =>
        {
            if (GetEditedName() == "")
                inputField.Select();
        });
        CloseBy(cancelButton);
        SetButtonListener(okButton, okEvent);
        StartRoutine(In());
    }

    public string GetEditedName() => inputField.Value.Trim();
}

/*
 * Opens the rename dialog and keeps it in a field, so that the caller's okButtonEvent can still
 * read the typed name through GetEditedName. OK starts FinishNameEditModal, which blocks taps,
 * waits for that routine to end and then closes the dialog, whether or not the name was accepted.
 */
namespace KITRA.SceneQuest.UI.TeamEdit;

// The dialog that renames a team.
public sealed partial class TeamEditControlUI
{
    NameEditModalUI? nameEditModalUI;

    /// <summary>OK runs okButtonEvent, and closes the dialog when that has ended.</summary>
    public void CreateNameEditModal(string nowTeamName, Func<IEnumerator> okButtonEvent)
    {
        nameEditModalUI = Templates.Load<NameEditModalUI>("Quest/TeamNameEdit", Node);
        nameEditModalUI?.Initialize(nowTeamName, () => StartRoutine(FinishNameEditModal(okButtonEvent)));
    }

    public string GetEditedName() => nameEditModalUI.Exists() ? nameEditModalUI.GetEditedName() : "";

    IEnumerator FinishNameEditModal(Func<IEnumerator> okButtonEvent)
    {
        QuestSoundSystem.PlaySE(SeId.DecideSmall);
        nameEditModalUI!.SetActiveBlockTap(true);
        yield return okButtonEvent();
        CloseNameEditModal();
    }

    void CloseNameEditModal()
    {
        if (nameEditModalUI.Exists())
            nameEditModalUI.Close();
    }
}

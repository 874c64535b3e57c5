/*
 * Runs the rename from button to label. The control's dialog calls ChangeTeamName on OK and stays
 * open until it ends. NGWordCheck hands its verdict back as the routine's result. An accepted name
 * is written to the local team alone and reaches the server with the next save, since a changed
 * name makes the team count as edited.
 */
namespace KITRA.SceneQuest.UI.TeamEdit;

using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Network.Api;
using ModalManager = KITRA.Modal.ModalManager;

// Renaming the team. A name that fails its check leaves the old one.
public sealed partial class TeamUI
{
    void OnNameEditButton()
    {
        QuestSoundSystem.PlaySE(SeId.Select);
        dialog.Control.CreateNameEditModal(NowEditTeam.team.name, ChangeTeamName);
    }

    IEnumerator ChangeTeamName()
    {
        // Read once before the wait, so the name that was checked is the name that is stored.
        var name = dialog.Control.GetEditedName();
        var check = NGWordCheck(name);
        yield return check;
        if (!check.Result<bool>())
            yield break;
        NowEditTeam.team.name = name;
        ShowTeam();
    }

    /// <summary>True if the name may be used.</summary>
    static IEnumerator NGWordCheck(string name)
    {
        // A name that is already refused locally skips the request and goes straight to the
        // message.
        if (!SettingValue.IsNgWord(name))
        {
            var call = new SystemNgWordCheck();
            call.post_data.word = name;
            yield return call.SendCovered();
            // A call that failed has shown its own message.
            if (call.Status != Status.Success || call.response_data.ng_check.is_ok != 0)
            {
                // Reached in two cases: a failed call gives False without a second message, and a
                // successful one with is_ok other than 0 gives True. Success with is_ok 0 falls
                // through to the refusal.
                yield return call.Status == Status.Success ? Outcome.True : Outcome.False;
                yield break;
            }
        }
        var refusal = ModalManager.Open1Button(
            KITRA.Modal.Size.S,
            "",
            LocalizeManager.Get("MODAL_NGWORD_TEXT"),
            LocalizeManager.Get("MODAL_NGWORD_BUTTON"),
            null
        );
        refusal?.SetBgButtonListener(null);
        yield return Wait.While(() => refusal.Exists());
        yield return Outcome.False;
    }
}

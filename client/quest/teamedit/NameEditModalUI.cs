namespace KITRA.SceneQuest.UI.TeamEdit;

using System.Collections;
using Engine;
using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Localize;
using KITRA.Network;
using KITRA.Network.Api;
using KITRA.Util.Sound;
using ModalManager = KITRA.Modal.ModalManager;

/// <summary>Asks for a team's new name and has it checked. A name that fails leaves the old one.</summary>
public sealed class NameEditModalUI : QuestDialog
{
    public TextInput? inputField;
    public Button? cancelButton,
        okButton;

    public void Initialize(string nowTeamName, Action<string> onAccepted)
    {
        inputField!.Value = nowTeamName;
        inputField.Accepts = static letter => !char.IsSurrogate(letter);
        inputField.Changed.Add(_ => SetButtonInteractable(okButton, GetEditedName() != ""));
        CloseBy(cancelButton);
        SetButtonListener(okButton, () => StartRoutine(Accept(onAccepted)));
        StartRoutine(Open());
    }

    string GetEditedName() => inputField!.Value.Trim();

    IEnumerator Open()
    {
        yield return In();
        inputField!.Select();
    }

    IEnumerator Accept(Action<string> onAccepted)
    {
        var name = GetEditedName();
        if (name == "")
            yield break;
        QuestSoundSystem.PlaySE(SeId.DecideSmall);
        SetActiveBlockTap(true);
        var check = NGWordCheck(name);
        yield return check;
        if (check.Result<bool>())
            onAccepted(name);
        Close();
    }

    /// <summary>True if the name may be used.</summary>
    static IEnumerator NGWordCheck(string name)
    {
        if (!SettingValue.IsNgWord(name))
        {
            var call = new SystemNgWordCheck();
            call.post_data.word = name;
            LoadingManager.SetSimpleLoading(true);
            yield return call.Send(false);
            LoadingManager.SetSimpleLoading(false);
            // A call that failed has shown its own message.
            if (call.Status != Status.Success || call.response_data.ng_check.is_ok != 0)
            {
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

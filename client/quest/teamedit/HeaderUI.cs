/*
 * Binds the title bar's two exits and sends both through Leave, which runs the exit at once or
 * passes it to the dialog's Confirm. Back ends in closeEvent, while home ends in the control's
 * LeaveForHome, which saves before toHomeEvent runs. Initialize must come first, as it stores the
 * dialog that both exits read.
 */
namespace KITRA.SceneQuest.UI.TeamEdit;

using KITRA.Common.Header;

/// <summary>The top of team editing, with its two ways out. Both ask first if the team that is shown has no dancer.</summary>
public sealed class HeaderUI : UIBase
{
    public required HeaderCommon headerCommon;
    public required TitleBase titleBase;
    TeamEditModalUI dialog = null!;
    Action? closeEvent,
        toHomeEvent;

    public void Initialize(TeamEditModalUI dialog, Action closeEvent, Action? toHomeEvent)
    {
        this.dialog = dialog;
        this.closeEvent = closeEvent;
        this.toHomeEvent = toHomeEvent;
        titleBase.SetTitle(LocalizeManager.Get("TEAM_EDIT_TEAM_TITLE"));
        SetButtonListener(titleBase.ButtonBackApp, OnCloseButton);
        headerCommon.SetCurrencyVisible(CurrencyType.Billing, true);
        headerCommon.SetCurrencyVisible(CurrencyType.Virtual, true);
        headerCommon.SetHomeButton(OnHomeButtonMethod, bOneShot: false, isAdd: false);
    }

    public void OnCloseButton()
    {
        QuestSoundSystem.PlaySE(SeId.Cancel);
        Leave(closeEvent);
    }

    void OnHomeButtonMethod() => Leave(() => dialog.Control.LeaveForHome(toHomeEvent));

    void Leave(Action? leave)
    {
        // A null chara array compares as false and so asks too. Memories do not count: three of
        // them without a dancer still raise the question.
        if (dialog.GetNowTeamData().chara?.Any(card => card != null) == true)
            leave?.Invoke();
        else
            dialog.Confirm(LocalizeManager.Get("ATTENTION_CHARACARD_SHORTAGE_CONFIRM_TEXT"), leave);
    }
}

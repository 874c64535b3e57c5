namespace KITRA.SceneZevevida.UI;

using KITRA.Common.Loading;

/// <summary>The button that invites the shown character to the home screen.</summary>
public sealed class SetUpSettingsUI : UIBase
{
    public required Button button;

    /// <summary>The caption, and what the button does or says now.</summary>
    public required Text buttonText1,
        buttonText2;
    public Color invitingInk,
        restingInk;

    public bool ButtonInteractable
    {
        set
        {
            SetButtonInteractable(button, value);
            buttonText2.Value = LocalizeManager.Get(
                value ? "ZEVEVIDA_BUTTON_HOME_SETTING_EXECUTE_SET" : "ZEVEVIDA_BUTTON_HOME_SETTING_IN_SETTING"
            );
            buttonText1.Color = value ? invitingInk : restingInk;
            buttonText2.Color = value ? invitingInk : restingInk;
        }
    }

    protected override void OnCreate()
    {
        ButtonInteractable = false;
        SetButtonListener(button, () =>
        {
            SePlayer.PlaySE(SeId.DecideSmall, false);
            ZevevidaSystem.StartCoroutineByInstance(PlayButtonProc());
        });
    }

    IEnumerator PlayButtonProc()
    {
        LoadingManager.SetSimpleLoading(true);
        using var notices = new Hold(Off.Notices);
        SetButtonInteractable(button, false);
        try
        {
            var invitation = ZevevidaSystem.SetHomeCharacterInfo();
            yield return invitation;
            ButtonInteractable = !invitation.HasResult();
            ZevevidaUI.ActiveEffectSetHomeChara = invitation.HasResult();
        }
        finally
        {
            if (LoadingManager.IsExistInstance)
                LoadingManager.SetSimpleLoading(false);
        }
    }
}

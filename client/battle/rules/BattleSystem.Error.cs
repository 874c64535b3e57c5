namespace KITRA.SceneBattle;

using KITRA.Modal;

// A battle whose start the server refused. The request runs while the scene loads, so the answer can come at any moment.
public sealed partial class BattleSystem
{
    static ModalCommon? errorDialog;
    static bool isErrorUnread;

    /// <summary>The server refused to start this battle. The next start request clears it.</summary>
    public static bool isErrorEnd { get; set; }

    /// <summary>The player is still reading that the battle could not start.</summary>
    public static bool IsShowingError => isErrorUnread && errorDialog.Exists();

    /// <summary>Halts the battle because its start request failed, and tells the player.</summary>
    public static void ErrorStop()
    {
        isErrorEnd = true;
        isErrorUnread = true;
        if (IsExistInstance)
            Instance.battleTimer?.StopTimer();
        ShowUnreadError();
    }

    /// <summary>Also called at set-up, because a dialog that opened before the scene was loaded went with the old scene.</summary>
    static void ShowUnreadError()
    {
        if (!isErrorEnd || !isErrorUnread || errorDialog.Exists())
            return;
        errorDialog = ModalManager.Open1ButtonM(
            LocalizeManager.Get("BATTLE_ERROR_TITLE"),
            LocalizeManager.Get("BATTLE_ERROR_INFO"),
            LocalizeManager.Get("BATTLE_ERROR_BTN"),
            () =>
            {
                isErrorUnread = false;
                IsBattleFinish = true;
            }
        );
    }
}

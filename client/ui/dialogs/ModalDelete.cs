namespace KITRA.Modal;

using KITRA.App;
using KITRA.Common;

/// <summary>Asks whether to delete the account; the delete button works only once the box is ticked.</summary>
public sealed class ModalDelete : ClosableModal
{
    public required Button buttonDelete;
    public required Toggle checkMark;
    public required Text sentenceText1,
        sentenceText2;

    Action? onNegative;

    /// <summary>So long the server still keeps an account that is to be deleted.</summary>
    public static int DaysLeft => ServerSettingManager.Get(ServerSettingType.PlayerDeleteDayCount)?.value ?? 0;

    /// <summary>The caller sends the request, and closes the dialog with <see cref="SetClose"/>.</summary>
    public void Init(Action? actionNegative, Action? actionPositive, bool bOneShotNegative = true, bool bOneShotPositive = true)
    {
        onNegative = actionNegative;
        var deletion = GameTimer.Now.AddDays(DaysLeft);
        sentenceText1.Value = TimeText.Fill(
            DaysLeft > 0 ? "OPTION_USERDELETE_MODAL_TEXT1" : "OPTION_USERDELETE_MODAL_AT_ONCE",
            deletion
        );
        sentenceText2.Value = TimeText.Fill("OPTION_USERDELETE_MODAL_TEXT2", deletion);
        buttonDelete.SetButtonListener(
            () =>
            {
                if (IsDeletePossible() && !IsFinished)
                    actionPositive?.Invoke();
            },
            false
        );
        buttonDelete.ButtonInteractable = false;
        SetToggleListener(checkMark, isTicked =>
        {
            SePlayer.PlaySE(SeId.Select, false);
            buttonDelete.ButtonInteractable = isTicked;
        });
    }

    public bool IsDeletePossible() => checkMark.Exists() && checkMark.Value;

    public void SetClose() => Finish();

    protected override void OnCloseRequested() => onNegative?.Invoke();
}

public sealed partial class ModalManager
{
    public static ModalDelete? OpenUserDeleteModal() => Open<ModalDelete>("Modal/Modal_Delete");
}

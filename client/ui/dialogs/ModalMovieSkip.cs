namespace KITRA.Modal;

/// <summary>Asks whether to skip the rest of a movie, and says how long that is.</summary>
public sealed class ModalMovieSkip : ModalCommon
{
    public required Text textTime;

    public void Open(int remainingTimeSec, Action? onCancel, Action? onSkip)
    {
        Init2Button(
            "",
            LocalizeManager.Get("MODAL_MOVIESKIP_TEXT"),
            LocalizeManager.Get("MODAL_MOVIESKIP_CANCEL"),
            onCancel,
            LocalizeManager.Get("MODAL_MOVIESKIP_SKIP"),
            onSkip
        );
        textTime.Value = LocalizeManager.Format(
            "MODAL_MOVIESKIP_REMAININGTIME",
            $"{remainingTimeSec / 60:D2}:{remainingTimeSec % 60:D2}"
        );
    }
}

public sealed partial class ModalManager
{
    public static ModalCommon? OpenMovieSkipModal(int timeSec, Action? actionNegative, Action? actionPositive) =>
        Open<ModalMovieSkip>("Modal/Modal_MovieSkip", prepare: dialog => dialog.Open(timeSec, actionNegative, actionPositive));
}

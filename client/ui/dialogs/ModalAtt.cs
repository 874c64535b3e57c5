namespace KITRA.Modal;

/// <summary>Explains the device's question about tracking before it comes. Here no device asks, so nobody opens it.</summary>
public sealed class ModalAtt : ModalBase
{
    public enum ATTStatus
    {
        None = -1,
        ATTrackingManagerAuthorizationStatusNotDetermined,
        ATTrackingManagerAuthorizationStatusRestricted,
        ATTrackingManagerAuthorizationStatusDenied,
        ATTrackingManagerAuthorizationStatusAuthorized,
    }

    public Text? textTitle,
        textSentence;
    public Button? buttonClose;

    public static IEnumerator RequestTrackingAuthorization(Node? template)
    {
        yield break;
    }

    public static ATTStatus GetATTStatus() => ATTStatus.ATTrackingManagerAuthorizationStatusNotDetermined;

    public override IEnumerator Open()
    {
        SetText(textTitle, LocalizeManager.Get("MODAL_IDFA_TITLE"));
        SetText(textSentence, LocalizeManager.Get("MODAL_IDFA_TEXT"));
        var isClosed = !buttonClose.Exists();
        yield return base.Open();
        buttonClose?.Init(LocalizeManager.Get("MODAL_IDFA_BUTTON"), () => isClosed = true);
        yield return Wait.Until(() => isClosed);
        yield return Close();
    }
}

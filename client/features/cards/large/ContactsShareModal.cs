namespace KITRA.SceneContacts;

/// <summary>Asks whether to share the picture or the film. It destroys itself.</summary>
public sealed class ContactsShareModal : ContactsDialog
{
    public enum Choice
    {
        Nothing,
        Picture,
        Movie,
    }

    public const string Template = "Contacts/Share";

    public required Text textSentence;
    public required Modal.Button select1,
        select2,
        CancelBtn;
    Action? onCancel;

    /// <summary>Asks with the usual texts. The outcome is a <see cref="Choice"/>, once the dialog has gone.</summary>
    public static IEnumerator Ask()
    {
        var choice = Choice.Nothing;
        var dialog = Templates.Load<ContactsShareModal>(Template);
        dialog?.Init(
            LocalizeManager.Get("MOVIE_STILL_SHARE_SELECT_TEXT"),
            LocalizeManager.Get("MOVIE_STILL_SHARE_SELECT_IMAGE"),
            () => choice = Choice.Picture,
            LocalizeManager.Get("MOVIE_STILL_SHARE_SELECT_MOVIE"),
            () => choice = Choice.Movie,
            LocalizeManager.Get("CONTACTS_CANCEL"),
            null,
            null
        );
        yield return Wait.While(() => dialog.Exists());
        yield return new Outcome(choice);
    }

    public void Init(
        string sentence,
        string select1Text,
        Action? actionSelect1,
        string select2Text,
        Action? actionSelect2,
        string CancelText,
        Action? actionCancel,
        Action? actionClose
    )
    {
        onCancel = actionCancel;
        closeAction = actionClose + Node.Destroy;
        textSentence.Value = sentence;
        select1.Init(select1Text, () => Finish(actionSelect1));
        select2.Init(select2Text, () => Finish(actionSelect2));
        CancelBtn.Init(CancelText, () => Finish(actionCancel));
    }

    protected override void OutsideModalClick() => Finish(onCancel);

    void Finish(Action? chosen)
    {
        if (IsBusy)
            return;
        chosen?.Invoke();
        Run(CloseProc());
    }
}

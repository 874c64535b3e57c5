namespace KITRA.Common.Header;

/// <summary>Title of a screen, and the way back: to the app below or one step within the screen.</summary>
public sealed class TitleBase : UIBase
{
    /// <summary>The title's height below the app's name, and without one, level with the round buttons.</summary>
    const float YBelowName = -48,
        YAlone = -34;

    public Node? goBackAppRoot,
        goBackScreenRoot,
        goNozokiMark;
    public required Button buttonBackApp;
    public Button? buttonBackScreen;
    public required Text textBackApp;
    public Text? textAppName,
        textTitle;

    public Text? TextTitle => textTitle;
    public Button? ButtonBackApp => buttonBackApp;
    public Button? ButtonBackScreen => buttonBackScreen;

    public void SetTitle(string title) => SetText(textTitle, title);

    /// <summary>Back to another app, whose name stands over the title.</summary>
    public void SetBackAppMode(string appName, Action? action, bool bOneShot)
    {
        SetActive(goBackScreenRoot, false);
        SetActive(goBackAppRoot, true);
        textBackApp.Value = appName;
        PlaceTitle(appName != "");
        SetButtonListener(buttonBackApp, WithSound(action), bOneShot);
    }

    /// <summary>The app below was closed: the way back leads to another one now.</summary>
    public void RenameBackApp(string from, string to)
    {
        if (textBackApp.Exists() && textBackApp.Value == from)
            textBackApp.Value = to;
    }

    /// <summary>One step back within the screen. The screen pushes the same action for the back key.</summary>
    /// <param name="appName">Stands over the title of an inner screen.</param>
    public void SetScreenBackMode(Action action, bool bOneShot, string appName = "")
    {
        SetActive(goBackScreenRoot, true);
        SetActive(goBackAppRoot, false);
        SetText(textAppName, appName);
        PlaceTitle(appName != "");
        SetScreenBackAction(
            () =>
            {
                action();
                BackButtonManager.DelBackAction(action);
            },
            bOneShot
        );
    }

    public void SetScreenBackAction(Action? action, bool bOneShot) =>
        SetButtonListener(buttonBackScreen, WithSound(action), bOneShot);

    public void SetBackAppVisible(bool flag)
    {
        SetActive(goBackAppRoot, flag);
        PlaceTitle(flag && textBackApp.Value != "");
    }

    void PlaceTitle(bool isBelowName)
    {
        if (textTitle.Exists())
            textTitle.Node.AnchoredPosition = textTitle.Node.AnchoredPosition with { Y = isBelowName ? YBelowName : YAlone };
    }

    /// <summary>The small mark beside the title.</summary>
    public void SetNozoki(bool flag) => SetActive(goNozokiMark, flag);

    static Action WithSound(Action? action) =>
        () =>
        {
            if (action == null)
                return;
            SePlayer.PlaySE(SeId.Cancel, false);
            action();
        };
}

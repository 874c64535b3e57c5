namespace KITRA.Modal;

using VemraUtil;

/// <summary>Sizes of the message dialog.</summary>
public enum Size
{
    S,
    M,
    L,
}

/// <summary>Opens every dialog, and knows all it has opened.</summary>
public sealed partial class ModalManager : BehaviourSingleton<ModalManager>
{
    static readonly string[] commonPaths = ["Modal/Modal_Common_S", "Modal/Modal_Common_M", "Modal/Modal_Common_L"];

    readonly List<Node> objectList = [];

    /// <summary>In opening order. Closed dialogs stay as entries that no longer exist.</summary>
    public static List<Node> ObjectList => Instance.objectList;

    protected override void OnCreate() => Node.SetLayer(Layer.Modal);

    public static ModalCommon? OpenNoButton(Size size, string title, string sentence)
    {
        var dialog = OpenCommon(size);
        dialog?.InitNoButton(title, sentence);
        return dialog;
    }

    public static ModalCommon? OpenNoButtonM(string title, string sentence) => OpenNoButton(Size.M, title, sentence);

    public static ModalCommon? Open1Button(
        Size size,
        string title,
        string sentence,
        string buttonText,
        Action? action,
        bool bOneShot = true,
        Texture? texture = null
    )
    {
        var dialog = OpenCommon(size);
        if (dialog is ModalCommonImage withPicture && texture != null)
            withPicture.InitImage1Button(title, sentence, texture, buttonText, action, bOneShot);
        else
            dialog?.Init1Button(title, sentence, buttonText, action, bOneShot);
        return dialog;
    }

    public static ModalCommon? Open1ButtonM(
        string title,
        string sentence,
        string buttonText,
        Action? action,
        bool bOneShot = true
    ) => Open1Button(Size.M, title, sentence, buttonText, action, bOneShot);

    public static ModalCommon? Open2Button(
        Size size,
        string title,
        string sentence,
        string buttonTextNegative,
        Action? actionNegative,
        string buttonTextPositive,
        Action? actionPositive,
        bool bOneShotNegative = true,
        bool bOneShotPositive = true,
        Texture? texture = null,
        bool isBackButtonPositive = false
    )
    {
        var dialog = OpenCommon(size);
        if (dialog is ModalCommonImage withPicture && texture != null)
            withPicture.InitImage2Button(
                title,
                sentence,
                texture,
                buttonTextNegative,
                actionNegative,
                buttonTextPositive,
                actionPositive,
                bOneShotNegative,
                bOneShotPositive
            );
        else
            dialog?.Init2Button(
                title,
                sentence,
                buttonTextNegative,
                actionNegative,
                buttonTextPositive,
                actionPositive,
                bOneShotNegative,
                bOneShotPositive,
                isBackButtonPositive
            );
        return dialog;
    }

    /// <summary>
    /// Asks, and waits until the question has gone. The outcome is true for the answer that Esc does not give: the golden one,
    /// or with <paramref name="isBackButtonPositive"/> the plain one.
    /// </summary>
    /// <param name="mustBeMeant">See <see cref="Control.MustBeMeant"/>; it is said of the golden button.</param>
    public static IEnumerator Ask(
        Size size,
        string title,
        string question,
        string buttonTextNegative,
        string buttonTextPositive,
        bool isBackButtonPositive = false,
        bool mustBeMeant = false
    )
    {
        var isChosen = false;
        Action choose = () => isChosen = true;
        var dialog = Open2Button(
            size,
            title,
            question,
            buttonTextNegative,
            isBackButtonPositive ? choose : null,
            buttonTextPositive,
            isBackButtonPositive ? null : choose,
            isBackButtonPositive: isBackButtonPositive
        );
        dialog?.buttonPositive.button?.MustBeMeant = mustBeMeant;
        yield return Wait.While(() => dialog.Exists());
        yield return new Outcome(isChosen);
    }

    /// <summary>Its first button goes on playing and is the golden one; the second gives up.</summary>
    public static ModalCommon? OpenPause(string sentence, string resumeText, Action resume, string giveUpText, Action giveUp)
    {
        var dialog = Open<ModalCommon>("Modal/Modal_Pause");
        dialog?.Init2Button("", sentence, resumeText, resume, giveUpText, giveUp);
        return dialog;
    }

    public static ModalCommon? Open2ButtonM(
        string title,
        string sentence,
        string buttonTextNegative,
        Action? actionNegative,
        string buttonTextPositive,
        Action? actionPositive,
        bool bOneShotNegative = true,
        bool bOneShotPositive = true
    ) =>
        Open2Button(
            Size.M,
            title,
            sentence,
            buttonTextNegative,
            actionNegative,
            buttonTextPositive,
            actionPositive,
            bOneShotNegative,
            bOneShotPositive
        );

    public static bool IsOpen<T>()
        where T : Component => ObjectList.Exists(dialog => dialog.Exists() && dialog.Get<T>() != null);

    public static void RemoveAllModalObjects()
    {
        if (Singletons.Find<ModalManager>() is not { } manager)
            return;
        foreach (var dialog in manager.objectList.ToArray())
            dialog.Destroy();
        manager.objectList.Clear();
    }

    static ModalCommon? OpenCommon(Size size) => Open<ModalCommon>(commonPaths[(int)size]);

    /// <summary>A copy of a dialog's template, under the manager unless a parent is given; null where there is none.</summary>
    internal static T? Open<T>(string path, Node? parent = null, Action<T>? prepare = null)
        where T : Component
    {
        if (!Templates.Has(path) || Templates.Make(path, parent ?? Instance.Node) is not { } node)
            return null;
        var dialog = node.Get<T>();
        if (dialog == null)
            return null;
        prepare?.Invoke(dialog);
        ObjectList.Add(node);
        return dialog;
    }
}

namespace KITRA.Shop.Modal;

using VemraUtil;

/// <summary>Makes the shop's dialogs, hidden until their Init. It loads them by path, so it works in every scene.</summary>
public sealed class Manager : BehaviourSingleton<Manager>
{
    public static ModalGetSet? GetModalGetSet(Node? parent = null) => Load<ModalGetSet>("Modal/Modal_Shop_GetSet", parent);

    public static ModalBuy? GetModalBuy(Node? parent = null) => Load<ModalBuy>("Modal/Modal_Shop_Buy", parent);

    public static ModalBuySet? GetModalBuySet(Node? parent = null) => Load<ModalBuySet>("Modal/Modal_Shop_BuySet", parent);

    public static ModalImportantSubjects? GetModalImportantSubjects(Node? parent = null) =>
        Load<ModalImportantSubjects>("Modal/Modal_Shop_Important", parent);

    public static ModalAgeConfirmation? GetModalAgeConfirmation(Node? parent = null) =>
        Load<ModalAgeConfirmation>("Modal/Modal_Shop_AgeConfirmation", parent);

    public static ModalAgeError? GetModalAgeError(Node? parent = null) =>
        Load<ModalAgeError>("Modal/Modal_Shop_AgeError", parent);

    public static T? Load<T>(string path, Node? parent = null)
        where T : ModalBase => Take<T>(Templates.Make(path, parent ?? Instance.Node));

    /// <summary>A dialog from a caller's own template; null without one.</summary>
    public static T? Create<T>(Node? template, Node? parent = null)
        where T : ModalBase => template.Exists() ? Take<T>(Instantiate(template, parent ?? Instance.Node)) : null;

    static T? Take<T>(Node? copy)
        where T : ModalBase
    {
        var dialog = copy?.Get<T>();
        if (dialog == null)
            copy?.Destroy();
        return dialog;
    }

    protected override void OnCreate() => Node.SetLayer(Layer.Modal);
}

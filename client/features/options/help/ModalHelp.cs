namespace KITRA.Option.Modal;

using global::System.Collections;
using KITRA.Modal;

/// <summary>The list of help topics.</summary>
public sealed class ModalHelp : MenuModal
{
    public enum ButtonKind
    {
        Question,
        HowToPlay,
        AboutApp,
        Others,
        Events,
        CheckItem,
        ActOnSettlement,
        SpecifiedCommercialTransactions,
    }

    static readonly Dictionary<ButtonKind, ServerSettingType> Pages = new()
    {
        [ButtonKind.Question] = ServerSettingType.Question,
        [ButtonKind.HowToPlay] = ServerSettingType.HowToPlay,
        [ButtonKind.AboutApp] = ServerSettingType.AboutApp,
        [ButtonKind.Others] = ServerSettingType.Others,
        [ButtonKind.Events] = ServerSettingType.Events,
        [ButtonKind.ActOnSettlement] = ServerSettingType.PaymentLaw,
        [ButtonKind.SpecifiedCommercialTransactions] = ServerSettingType.TransactionLaw,
    };

    public bool IsAutoDelete { get; set; }
    public Action? CloseModalAction { get; set; }

    public static bool IsDisplay(ButtonKind kind) =>
        kind < ButtonKind.CheckItem || ResponseCache.UserLogin?.user_config?.Get(ConfigTypeId.JpyModeSwitch) != 0;

    public override IEnumerator Open()
    {
        foreach (var (kind, page) in Pages)
            SetButtonAction((int)kind, () => OpenPage(page));
        SetButtonAction((int)ButtonKind.CheckItem, () => ModalManager.OpenViewVizidAraras());
        foreach (var kind in Enum.GetValues<ButtonKind>())
            SetActive(buttons[(int)kind], IsDisplay(kind));
        yield return Run();
        CloseModalAction?.Invoke();
        if (IsAutoDelete)
            Node.Destroy();
    }
}

using System.Collections;
using Engine;
using KITRA.Data;
using KITRA.Modal;
using KITRA.Network;
using DialogButton = KITRA.Modal.Button;

namespace KITRA.Option.Modal;

/// <summary>A dialog whose buttons lead to pages of information.</summary>
public abstract class MenuModal : ReusableModal
{
    public DialogButton?[] buttons = [];

    public override IEnumerator Open() => Run();

    protected void SetButtonAction(int index, Action action) =>
        buttons[index]
            ?.SetButtonListener(
                () =>
                {
                    if (!IsFinished)
                        action();
                },
                false
            );

    protected static void OpenPage(ServerSettingType page)
    {
        if (ServerSettingManager.GetUrl(page) is { Length: > 0 } url)
            ModalManager.OpenWebView(url);
    }
}

/// <summary>Frequent questions and the way to support.</summary>
public sealed class ModalContact : MenuModal
{
    public enum ButtonKind
    {
        FAQ,
        Support,
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        SetButtonAction((int)ButtonKind.FAQ, () => OpenPage(ServerSettingType.FaqURL));
        SetButtonAction((int)ButtonKind.Support, OpenSupport);
    }

    static void OpenSupport()
    {
        if (ServerSettingManager.GetUrl(ServerSettingType.ContactUsURL) is { Length: > 0 } url)
            ModalManager.OpenBrowser(url);
    }
}

/// <summary>Privacy policy, terms of use and credits.</summary>
public sealed class ModalOther : MenuModal
{
    public enum ButtonKind
    {
        PrivacyPolicy,
        TermOfUse,
        Credit,
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        SetButtonAction((int)ButtonKind.PrivacyPolicy, () => OpenPage(ServerSettingType.PrivacyPolicyURL));
        SetButtonAction((int)ButtonKind.TermOfUse, () => OpenPage(ServerSettingType.TermsOfServiceURL));
        SetButtonAction((int)ButtonKind.Credit, () => Templates.Load<ModalCredit>(ModalCredit.Template));
    }
}

namespace KITRA.Option.Modal;

using global::System.Collections;
using global::System.Net.Mail;
using global::System.Runtime.InteropServices;
using KITRA.App;
using KITRA.Common;
using KITRA.Modal;
using DialogButton = KITRA.Modal.Button;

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
        SetButtonAction((int)ButtonKind.Support, () => OpenSupport(ServerSettingManager.GetUrl(ServerSettingType.ContactUsURL)));
    }

    /// <summary>Opens the page of the support or, if the server names a mail address instead, a letter to it.</summary>
    public static void OpenSupport(string contact)
    {
        if (MailAddress.TryCreate(contact, out var mail))
            OpenMailer(
                mail.Address,
                LocalizeManager.Get("OPTION_CONTACTS_MAIL_SUBJECT"),
                LocalizeManager.Format(
                    "OPTION_CONTACTS_MAIL_BODY",
                    $"{Settings.BundleVersion}, {RuntimeInformation.OSDescription}"
                )
            );
        else
            ModalManager.OpenBrowser(contact);
    }

    /// <summary>Begins a letter in the system's mail program; where there is none, the player at least reads the address.</summary>
    static void OpenMailer(string address, string subject, string body)
    {
        var to = Uri.EscapeDataString(address).Replace("%40", "@");
        if (!Browser.Open($"mailto:{to}?subject={Uri.EscapeDataString(subject)}&body={Uri.EscapeDataString(body)}"))
            ToastCommonManager.SetToastCommon(address);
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

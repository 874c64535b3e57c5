namespace KITRA.Util.SNS;

using KITRA.Common.Loading;
using KITRA.Modal;

/// <summary>Signs in with the account of the player's device, on a web page.</summary>
public sealed class SignInWithAppleManager : BehaviourSingleton<SignInWithAppleManager>
{
    const string Answer = "//siwa/?";

    /// <summary>Gives user id and authorisation code once; both are empty when the player did not sign in.</summary>
    public static void Login(Action<string, string> onResult)
    {
        LoadingManager.SetTouchBlock(false);
        var page = ServerSettingManager.GetUrl(ServerSettingType.SignInWithAppleV2);
        if (page == "" || ModalManager.OpenWebView(page) is not { WebView: { } view } dialog)
        {
            onResult("", "");
            return;
        }
        var isAnswered = false;
        view.Received.Add(message =>
        {
            // Any page that the player comes to could send this.
            if (!message.StartsWith(Answer, StringComparison.Ordinal) || !IsSameSite(view.Address, page))
                return;
            Tell(ValueOf(message, "user_id="), ValueOf(message, "code="));
            dialog.SetClose();
        });
        dialog.OnClose = () => Tell("", "");

        void Tell(string userId, string code)
        {
            if (isAnswered)
                return;
            isAnswered = true;
            onResult(userId, code);
        }
    }

    static string ValueOf(string message, string name) =>
        message[Answer.Length..].Split('&').LastOrDefault(x => x.StartsWith(name, StringComparison.Ordinal))?[name.Length..]
        ?? "";

    static bool IsSameSite(string address, string page) =>
        Uri.TryCreate(address, UriKind.Absolute, out var here)
        && Uri.TryCreate(page, UriKind.Absolute, out var home)
        && here.Authority == home.Authority
        && here.Scheme == home.Scheme;
}

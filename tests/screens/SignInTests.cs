namespace Tests.Screens;

using Engine;
using KITRA.Data;
using KITRA.Modal;
using KITRA.Network;
using KITRA.Util.SNS;
using Shouldly;
using Xunit;

public sealed class SignInTests
{
    const string Page = "http://127.0.0.1:1/sign-in",
        Elsewhere = "http://127.0.0.2:1/";

    [Theory]
    [InlineData(Page, "//siwa/?code=abc&user_id=42", "42 abc")]
    [InlineData(Page, "//siwa/?user_id=42", "42 ")]
    [InlineData(Page, "//other/?user_id=42", " ")]
    [InlineData(Elsewhere, "//siwa/?code=abc&user_id=42", " ")] // a page that the player was led to
    public void Only_the_sign_in_page_signs_in_and_only_once(string address, string message, string answer)
    {
        using var stage = new Stage();
        ServerSettingManager.Set(new() { list = [new() { id = (int)ServerSettingType.SignInWithAppleV2, text_value = Page }] });
        var answers = new List<string>();
        SignInWithAppleManager.Login((id, code) => answers.Add($"{id} {code}"));
        var dialog = ModalManager.ObjectList.Single().Get<ModalWebView>()!;
        Stage.Run(() => dialog.WebView is { IsVisible: true });
        FrameLoop.Run(30);
        if (address != Page)
            dialog.WebView!.Load(address);
        dialog.WebView!.Received.Invoke(message);
        FrameLoop.Run(2);
        Stage.Press(Key.Escape);
        Stage.Run(() => !dialog.Exists());
        answers.ShouldBe([answer]);
    }
}

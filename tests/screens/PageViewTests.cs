namespace Tests.Screens;

using Engine;
using KITRA.Modal;
using Shouldly;
using Tests.EngineTests;
using Xunit;

public sealed class PageViewTests
{
    [Fact]
    public void A_page_scrolls_leads_on_comes_back_speaks_to_the_game_and_closes()
    {
        var languages = new List<string>();
        using var server = new LineServer(
            async (request, stream) =>
            {
                languages.Add(request.Split("Accept-Language: ")[1].Split('\r')[0]);
                var page = request.StartsWith("GET /second")
                    ? "<h1>Second</h1><p><a href='app:hello'>Say hello</a> to whoever has read so far"
                    : "<h1>First</h1><p><a href='second.html'>Onwards</a>"
                        + string.Concat(Enumerable.Repeat("<p>and on", 40))
                        + "<p>The end";
                await LineServer.Send(stream, $"HTTP/1.1 200 OK\r\nContent-Length: {page.Length}\r\n\r\n{page}");
            }
        );
        using var stage = new Stage(KITRA.Network.LanguageId.Korean);
        var dialog = ModalManager.OpenWebView(server.Url + "first.html", false)!;
        var heard = new List<string>();
        dialog.WebView!.Received.Add(heard.Add);
        Until("First");

        var scroll = Stage.Find("WebView/Page").Get<ScrollView>()!;
        var centre = scroll.Node.ToScreen(scroll.Node.Rect.Centre);
        DeviceState.Wheel(centre.X, centre.Y, -3);
        FrameLoop.Run(60);
        scroll.VerticalPosition.ShouldBeInRange(.01f, .99f);
        scroll.VerticalPosition = 1;
        FrameLoop.Run(1);

        Tap("Onwards");
        Until("Second");
        FrameLoop.Run(20);
        while (FocusRing.Current != Line("Say hello")!.Node)
            Stage.Press(Key.Tab);
        Stage.Press(Key.Enter);
        heard.ShouldBe(["hello"]);
        Tap("\u2039");
        Until("First");
        languages.ShouldAllBe(language => language == "ko");

        Stage.Press(Key.Escape);
        Stage.Run(() => !dialog.Exists());
        Scenes.Find("WebView", hidden: true).ShouldBeNull();
    }

    static Text? Line(string text) =>
        Scenes.Find("WebView", hidden: false)?.GetAll<Text>().FirstOrDefault(line => line.Value.Contains(text));

    static void Until(string text) => Stage.Run(() => Line(text) != null);

    static void Tap(string text)
    {
        FrameLoop.Run(20);
        Stage.Tap(Line(text)!.Node);
    }
}

namespace Tests.Client.Story;

using System.Net.Http.Json;
using Engine;
using KITRA.Adv;
using KITRA.Common.Loading;
using KITRA.Network;
using KITRA.SceneAdv;
using KITRA.SceneTitle;
using Tests.Screens;
using VemraUtil.Scene;
using Xunit;

/// <summary>The game with its real content and server, logged in, at thirty frames a second.</summary>
public abstract class StoryStage : IAsyncLifetime
{
    readonly Stage stage = new();
    readonly string folder = Directory.CreateTempSubdirectory("story").FullName;
    readonly int frameRate = Host.FrameRate;
    GameServer.Host server = null!;

    protected List<string> Faults => stage.Faults;

    public async ValueTask InitializeAsync() =>
        server = await GameServer.Host.StartAsync(
            new()
            {
                DataFolder = folder,
                Profile = "veteran",
                Seed = 1,
                FirstDate = Stage.QuietFriday,
                TakesFaultOrders = true,
            }
        );

    public async ValueTask DisposeAsync()
    {
        Internet.Forced = null;
        Host.FrameRate = frameRate;
        stage.Dispose();
        await server.DisposeAsync();
        Directory.Delete(folder, recursive: true);
        GC.SuppressFinalize(this);
    }

    protected void LogIn()
    {
        static TitleViewController? Title() =>
            Scenes.Active.Roots.Select(root => root.GetBelow<SceneTitle>()).FirstOrDefault(scene => scene != null)?.titleVC;
        ServerConfig.UseServer(server.BaseUrl);
        SceneManager.Load(SceneId.SceneRoot, false, false);
        Stage.Run(() => Title() is { IsEnableButtons: true, canvasGroup.Alpha: 1 }, 3000);
        Stage.Tap(Title()!.buttonGameStart!.Node);
        Stage.Run(
            () => Scenes.Active.Id == (int)SceneId.SceneHome && !LoadingManager.IsViewSimple && !NetworkManager.IsConnecting,
            9000
        );
        Host.FrameRate = 30;
    }

    /// <summary>Makes the server refuse the next call of a path.</summary>
    protected async Task Refuse(string path)
    {
        using var http = new HttpClient();
        (await http.PostAsJsonAsync(server.BaseUrl + "debug/next", new { path, status = -9 })).EnsureSuccessStatusCode();
    }

    /// <summary>Starts a story on fast auto-play; no scene follows it.</summary>
    protected static PlaySetting Start(string code, Action<ScriptData>? change = null)
    {
        Manager.PlayWithScene(code, SceneId.Invalid, bParameter: true);
        var play = SceneAdv.CurrentSetting!;
        play.WillFirstCommand = () =>
        {
            change?.Invoke(play.Player!.script!);
            play.menuManager!.OnAuto();
            play.menuManager.OnAuto();
        };
        return play;
    }

    protected static Node? Shown(string name) => Scenes.Find(name, hidden: false);

    /// <summary>Waits until an answer can be tapped; false if the story ends first.</summary>
    protected static bool ReadToChoice(PlaySetting play)
    {
        Stage.Run(() => play.IsFinished || (InputSystem.Enabled && !LoadingManager.IsViewSimple && IsAsking()), 20_000);
        return !play.IsFinished;
    }

    /// <summary>Whether answers are on offer; on the way it takes calls and leaves chats that have ended.</summary>
    static bool IsAsking()
    {
        foreach (var name in (string[])["buttonAnswer", "buttonBack"])
            Shown(name)?.Get<Button>()?.Clicked.Invoke();
        return Shown("Answer1") != null
            || Shown("Reply1")?.GetAbove<KITRA.Chat.Room.InputForm>() is { IsIn: true, anmInOut.IsPlaying: false };
    }

    protected static void Answer(int number)
    {
        var reply = Shown($"Reply{number}");
        var button = reply ?? Stage.Find($"Answer{number}");
        // A chat's reply is picked by one tap and sent by another.
        if (reply != null)
            Stage.Tap(reply);
        Stage.Tap(button);
        Stage.Run(() => !button.Exists());
    }

    protected static void Confirm()
    {
        Stage.Run(() => Shown("Modal_Common") != null && !SceneManager.IsLoading);
        var dialog = Stage.Find("Modal_Common");
        FrameLoop.Run(30);
        Stage.Tap(dialog.Find("buttonPositive")!);
        Stage.Run(() => !dialog.Exists());
    }
}

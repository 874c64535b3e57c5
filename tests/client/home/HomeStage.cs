namespace Tests.Client;

using Engine;
using KITRA.Modal;
using KITRA.Network;
using KITRA.SceneTitle;
using Shouldly;
using Tests.Screens;
using Xunit;
using Home = KITRA.SceneHome.SceneHome;

/// <summary>The whole game on its own server, with a player who has been through the title.</summary>
public abstract class HomeStage(string profile) : IAsyncLifetime
{
    readonly Stage stage = new();
    readonly string folder = Directory.CreateTempSubdirectory("home").FullName;

    protected GameServer.Host Server { get; private set; } = null!;

    /// <summary>What was logged so far; a test takes out what it has provoked.</summary>
    protected List<string> Faults => stage.Faults;

    protected static ModalCommon? Dialog =>
        ModalManager.ObjectList.Where(node => node.Exists()).Select(node => node.Get<ModalCommon>()).LastOrDefault();

    public async ValueTask InitializeAsync() =>
        Server = await GameServer.Host.StartAsync(
            new()
            {
                DataFolder = folder,
                Profile = profile,
                Seed = 1,
                FirstDate = new(2027, 1, 13, 12, 0, 0, TimeSpan.Zero),
            }
        );

    public async ValueTask DisposeAsync()
    {
        stage.Dispose();
        await Server.DisposeAsync();
        Directory.Delete(folder, recursive: true);
        stage.Faults.ShouldBeEmpty();
        GC.SuppressFinalize(this);
    }

    protected void TapTitle()
    {
        static TitleViewController? View() =>
            Scenes.Active.Roots.Select(root => root.GetBelow<SceneTitle>()).FirstOrDefault(scene => scene != null)?.titleVC;

        ServerConfig.UseServer(Server.BaseUrl);
        VemraUtil.Scene.SceneManager.Load(SceneId.SceneRoot, false, false);
        Stage.Run(() => View() is { IsEnableButtons: true, canvasGroup.Alpha: 1 }, 3000);
        Stage.Tap(View()!.buttonGameStart!.Node);
        Stage.Run(() => Scenes.Active.Id == (int)SceneId.SceneHome, 6000);
    }

    /// <summary>Closes whatever opens on arrival, until home has taken taps for a while.</summary>
    protected static void Settle()
    {
        for (int calm = 0, tries = 0; calm < 3; tries++)
        {
            tries.ShouldBeLessThan(200, "home does not come to rest");
            FrameLoop.Run(40);
            calm = Home.TakesTaps ? calm + 1 : 0;
            if (
                ModalManager.ObjectList.Exists(node => node.Exists())
                || KITRA.SceneHome.App.AppSceneManager.NumExecuteAppScenes(false) > 0
            )
                Stage.Press(Key.Escape);
            // An event's opening scene.
            if (KITRA.SceneAdv.SceneAdv.CurrentSetting != null)
                Return();
        }
    }

    protected void ComeHome()
    {
        TapTitle();
        Settle();
    }

    /// <summary>Loads home anew, as after a story.</summary>
    protected static void Return()
    {
        Home.PlayHomeScene(false, false, true, 0);
        Stage.Run(() => !VemraUtil.Scene.SceneManager.IsLoading);
    }

    protected static void Send(KITRA.Network.Api.Base api)
    {
        api.Send(false);
        FrameLoop.Run(1);
        Stage.Run(() => !NetworkManager.IsConnecting, 6000);
        api.Status.ShouldBe(Status.Success);
    }
}

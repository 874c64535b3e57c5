namespace Tests.Client;

using System.Net.Http.Json;
using Engine;
using KITRA.App;
using KITRA.Common.Loading;
using KITRA.Data;
using KITRA.Modal;
using KITRA.Network;
using KITRA.Network.Api;
using KITRA.Option.Modal;
using KITRA.ScenePost.UI;
using KITRA.SceneTitle;
using Shouldly;
using Sound;
using Tests.Screens;
using Tests.Server;
using VemraUtil.Pf;
using Xunit;
using Title = KITRA.SceneTitle.SceneTitle;

/// <summary>The title beside the real server, tapped as a player would.</summary>
public sealed class TitleTests : IAsyncLifetime
{
    readonly Stage stage = new();
    readonly string folder = Directory.CreateTempSubdirectory("title").FullName;
    GameServer.Host server = null!;

    /// <summary>What the server gives out; null for all that was packed.</summary>
    string? content;

    public ValueTask InitializeAsync() => ValueTask.CompletedTask;

    public async ValueTask DisposeAsync()
    {
        stage.Dispose();
        if (server != null)
            await server.DisposeAsync();
        Directory.Delete(folder, recursive: true);
    }

    async Task StartServer(string profile, int port = 0) =>
        server = await GameServer.Host.StartAsync(
            new()
            {
                DataFolder = folder,
                Profile = profile,
                Seed = 1,
                FirstDate = Stage.QuietFriday,
                TakesFaultOrders = true,
                ContentFolder = content,
                Port = port,
            }
        );

    async Task Open(string profile, params object[] faults)
    {
        await StartServer(profile);
        ServerConfig.UseServer(server.BaseUrl);
        using var http = new HttpClient();
        foreach (var fault in faults)
            (await http.PostAsJsonAsync(server.BaseUrl + "debug/next", fault)).EnsureSuccessStatusCode();
        Stage.Load(SceneId.SceneTitle);
        Stage.Run(() => View.IsEnableButtons && View.canvasGroup!.Alpha == 1, 3000);
    }

    static Title Scene => Scenes.Active.Roots.Select(root => root.GetBelow<Title>()).First(scene => scene != null)!;
    static TitleViewController View => Scene.titleVC!;
    static bool IsHome => Scenes.Active.Id == (int)SceneId.SceneHome;

    static ModalCommon Dialog()
    {
        Stage.Run(() => ModalManager.ObjectList.Exists(dialog => dialog.Exists()), 3000);
        FrameLoop.Run(40);
        return ModalManager.ObjectList.Last(dialog => dialog.Exists()).Get<ModalCommon>()!;
    }

    static void Start() => Stage.Tap(View.buttonGameStart!.Node);

    /// <summary>The very first frames fetch the person who calls; a touch then must not be lost.</summary>
    [Fact]
    public async Task A_touch_at_the_first_sight_of_the_title_skips_the_entrance()
    {
        await StartServer("played");
        ServerConfig.UseServer(server.BaseUrl);
        Stage.Load(SceneId.SceneTitle);
        DeviceState.PointerDown(600, 300);
        FrameLoop.Run(1);
        DeviceState.PointerUp(600, 300);
        Stage.Run(() => View.transPrefabIn!.GetBelow<TitleCall>() != null, 10);
        var entrance = View.transPrefabIn!.GetBelow<TitleCall>()!.Node.Need<ClipPlayer>();
        Stage.Run(() => entrance.IsPlaying, 600);
        FrameLoop.Run(3);
        entrance.IsPlaying.ShouldBeFalse();
    }

    [Fact]
    public async Task While_the_server_is_closed_nothing_is_loaded_and_the_tap_logs_in_again()
    {
        await Open("played", new { status = -4, path = "user/connectPf" });
        (Scene.IsLastMaintance, Title.coProcessForGameStart, UserManager.GetCurrentUser()).ShouldBe((true, null, null));
        Start();
        Stage.Run(() => IsHome, 6000);
        Title.processForGameStartProgressCount.ShouldBe(8);
    }

    [Theory]
    [InlineData(-4, "Maintenance")]
    [InlineData(-5, "New version available")]
    [InlineData(-3, "Connection failed")]
    public async Task What_keeps_the_player_out_is_said_and_leads_back_to_the_title(int status, string title)
    {
        await Open(
            "played",
            new
            {
                status,
                path = "user/login",
                count = 2,
            }
        );
        Start();
        var dialog = Dialog();
        dialog.textTitle!.Value.ShouldBe(title);
        Stage.Tap(dialog.buttonPositive!.Node);
        Stage.Run(() => Scenes.Active.Id == (int)SceneId.SceneRoot, 3000);
    }

    [Fact]
    public async Task Missing_content_is_asked_for_until_it_comes_also_behind_the_start_of_the_game()
    {
        const string manifest = "Android/Android_manifest";
        content = Directory.CreateDirectory(Path.Combine(folder, "content")).FullName;
        Directory.CreateDirectory(Path.Combine(content, "Android"));
        foreach (
            var path in new[] { Places.Content, Path.Combine(Places.Content, "Android") }.SelectMany(Directory.GetDirectories)
        )
            if (Path.GetRelativePath(Places.Content, path) is var name && name != "Android")
                Directory.CreateSymbolicLink(Path.Combine(content, name), path);
        File.Copy(Path.Combine(Places.Content, "assetlist.dat"), Path.Combine(content, "assetlist.dat"));

        await Open("new");
        Start();
        Tap(Shown<ModalTermsOfService>().buttonOk!);
        Tap(Shown<ModalLanguage>().view!.toggleEn!);
        for (var i = 0; i < 2; i++)
        {
            var dialog = Dialog();
            dialog.textTitle!.Value.ShouldBe("Download stopped");
            if (i == 1)
                File.Copy(Path.Combine(Places.Content, manifest), Path.Combine(content, manifest));
            Stage.Tap(dialog.buttonPositive!.Node);
            Stage.Run(() => !dialog.Exists());
        }
        Stage.Run(() => IsHome, 6000);
        Title.processForGameStartProgressCount.ShouldBe(8);
        SaveData.Language.ShouldBe(LanguageId.English, "one without a button in LanguageView.cs answers to the English one");
    }

    [Fact]
    public async Task A_refused_login_is_tried_again_by_the_tap()
    {
        await Open("played", new { status = -3, path = "user/login" });
        (Scene.IsLoginFailed, Scene.IsLastMaintance).ShouldBe((true, false));
        Start();
        Stage.Run(() => IsHome, 6000);
    }

    [Fact]
    public async Task Terms_left_without_an_answer_leave_the_title_as_it_was()
    {
        await Open("new");
        Title.coProcessForGameStart.ShouldBeNull();
        Start();
        Stage.Run(() => Find<ModalTermsOfService>() != null);
        FrameLoop.Run(40);
        // Beside the dialog.
        DeviceState.PointerDown(20, 20);
        FrameLoop.Run(1);
        DeviceState.PointerUp(20, 20);
        Stage.Run(() => Find<ModalTermsOfService>() == null);
        UserManager.IsNeedTermView().ShouldBeTrue();
        FrameLoop.Run(1);
        InputSystem.HitTest(View.buttonGameStart!.Node.ToScreen(default))!.Node.ShouldBe(View.buttonGameStart.Node);
    }

    [Fact]
    public async Task An_answer_without_account_keeps_the_one_that_is_there()
    {
        await Open("played");
        var code = ZorPlugin.AuthCode;
        code.ShouldNotBeEmpty();
        using var http = new HttpClient();
        (
            await http.PostAsJsonAsync(server.BaseUrl + "debug/next", new { status = 1, path = "user/connectPf" })
        ).EnsureSuccessStatusCode();
        Stage.Load(SceneId.SceneTitle);
        Stage.Run(() => View.IsEnableButtons, 3000);
        ZorPlugin.AuthCode.ShouldBe(code);
        Stage.Run(() => Manager.CurrentBgmId == "bgm001");
        LoadingManager.IsViewSimple.ShouldBeFalse();
    }

    [Fact]
    public async Task A_link_of_the_noticeboard_leads_out_of_the_game()
    {
        await Open("played");
        var seen = "";
        Browser.Instead = address => seen = address;
        Tap(View.buttonNews!);
        Tap(Shown<ModalNotificationList>().toggleSite!);
        Tap(Shown<BannerBar>());
        Browser.Instead = null;
        seen.ShouldContain("/page/");
    }

    [Fact]
    public async Task A_session_that_ends_on_the_way_home_costs_only_another_tap()
    {
        await Open("played", new { status = -11, path = "info/getHomeData" });
        Start();
        var dialog = Dialog();
        dialog.textTitle!.Value.ShouldBe("Session ended");
        Stage.Tap(dialog.buttonPositive!.Node);
        Stage.Run(
            () => Scenes.Active.Id == (int)SceneId.SceneTitle && View.IsEnableButtons && View.canvasGroup!.Alpha == 1,
            6000
        );
        Start();
        Stage.Run(() => IsHome, 6000);
    }

    [Fact]
    public async Task The_title_waits_for_a_server_that_is_away()
    {
        await StartServer("played");
        var address = new Uri(server.BaseUrl);
        ServerConfig.UseServer(server.BaseUrl);
        await server.StopAsync();
        Stage.Load(SceneId.SceneTitle);
        var dialog = Dialog();
        dialog.textTitle!.Value.ShouldBe("Connection failed");
        await StartServer("played", address.Port);
        Stage.Tap(dialog.buttonPositive!.Node);
        Stage.Run(() => View.IsEnableButtons && View.canvasGroup!.Alpha == 1, 3000);
        Start();
        Stage.Run(() => IsHome, 6000);
    }

    [Fact]
    public async Task Settings_that_another_program_holds_come_back_once_it_lets_go()
    {
        await StartServer("played");
        ServerConfig.UseServer(server.BaseUrl);
        SaveData.Instance.userData.VolumeSE = .25f;
        SaveData.Instance.Save();
        var path = SaveData.Instance.SavePath;
        SaveData.Forget();
        ModalCommon dialog;
        using (new FileStream(path, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            SaveData.Instance.userData.LanguageId = LanguageId.English;
            Stage.Load(SceneId.SceneTitle);
            dialog = Dialog();
        }
        Stage.Tap(dialog.buttonPositive.Node);
        Stage.Run(() => Scenes.Active.Id == (int)SceneId.SceneRoot, 3000);
        SaveData.Instance.userData.VolumeSE.ShouldBe(.25f);
    }

    /// <summary>As after a click too many. On a shared server each would begin an account, and the folder keeps the codes of one.</summary>
    [Fact]
    public async Task A_second_game_waits_for_the_first_and_goes_on_with_its_account_and_settings()
    {
        await StartServer("played");
        LocalServer.Options = new() { Server = new(server.BaseUrl) };
        ModalCommon dialog;
        using var first = new PlainClient(server.BaseUrl);
        using (GameServer.FolderClaim.Take(LocalServer.Folder))
        {
            LocalServer.Start();
            Stage.Load(SceneId.SceneTitle);
            dialog = Dialog();
            await first.Login();
            var account = new InstallationAccount { Server = Platform.Account.Server };
            account.SetAuthCode(first.AuthCode);
            account.SetTermId(first.TermId);
            new SaveData { userData = { VolumeSE = .25f } }.Save();
        }
        Tap(dialog.buttonPositive);
        Stage.Run(() => Scenes.Active.Id == (int)SceneId.SceneRoot, 3000);
        Stage.Load(SceneId.SceneTitle);
        Stage.Run(() => View.IsEnableButtons, 3000);
        (NetworkManager.PlayerId, SaveData.Instance.userData.VolumeSE).ShouldBe((first.PlayerId, .25f));
    }

    [Fact]
    public async Task An_account_moves_to_a_device_that_has_one_already()
    {
        await Open("played");
        var old = NetworkManager.PlayerId;
        var code = ResponseCache.UserLogin!.takeover.GetCodeByType(TakeoverType.TakeoverCode);
        var password = new UserUpdateTakeoverPassword { post_data = { password = "open sesame" } };
        var set = password.Send(false);
        Stage.Run(() => set.IsFinished);

        ZorPlugin.Delete();
        Stage.Load(SceneId.SceneTitle);
        Stage.Run(() => View.IsEnableButtons && View.canvasGroup!.Alpha == 1, 3000);
        NetworkManager.PlayerId.ShouldNotBe(old);
        Tap(View.buttonInherit!);
        Tap(Shown<SupportButton>());
        var entry = Shown<ModalCode>();
        entry.inputId!.inputField!.Value = code.ToLowerInvariant();
        entry.inputPass!.inputField!.Value = "open sesame";
        Tap(entry.buttonOk!);
        var choice = Shown<ModalTakeover>();
        var other = choice.Node.GetAll<TakeoverItem>(hidden: false).Last();
        SaveData.Instance.userData.LanguageId = LanguageId.Korean;
        Tap(other.buttonSelect!);
        Tap(Dialog().buttonPositive);
        var wayBack = Shown<ModalInheriting>();
        var (left, leftPassword) = (wayBack.inheritCode.textId.Value, wayBack.textPassword.Value);
        Tap(wayBack.buttonClose);
        Stage.Run(() => Scenes.Active.Id == (int)SceneId.SceneRoot, 3000);
        Stage.Load(SceneId.SceneTitle);
        Stage.Run(() => View.IsEnableButtons, 3000);
        (NetworkManager.PlayerId, SaveData.Language).ShouldBe((old, LanguageId.Korean));

        var search = new UserGetTakeoverCodeOther
        {
            post_data =
            {
                takeover_code = left,
                takeover_type = (int)TakeoverType.TakeoverCode,
                password = leftPassword,
            },
        };
        var sent = search.Send(false);
        Stage.Run(() => sent.IsFinished);
        search.response_data.takeover_status.status.ShouldBe((int)TakeoverStatus.OtherCode);
    }

    [Fact]
    public void The_logo_hangs_above_the_stage_while_the_caller_is_still_being_fetched()
    {
        var entrance = Templates.Make("Title/Title_01_Anim", Node.Create("Canvas").Add<Canvas>().Node)!;
        FrameLoop.Run(1);
        entrance.GetBelow<ClipPlayer>()!.IsPlaying.ShouldBeFalse();
        entrance.Find("Logo/K")!.Shift.Y.ShouldBe(320);
    }

    static void Tap(Component control)
    {
        FrameLoop.Run(40);
        Stage.Tap(control.Node);
    }

    static T Shown<T>()
        where T : Component
    {
        Stage.Run(() => Find<T>() is { IsActive: true }, 3000);
        return Find<T>()!;
    }

    static T? Find<T>()
        where T : Component =>
        Scenes.Active.Roots.Select(root => root.GetBelow<T>(hidden: false)).FirstOrDefault(found => found != null);
}

namespace Tests.Client;

using System.Collections;
using System.Reflection;
using Engine;
using KITRA.Network;
using KITRA.SceneTitle;
using Shouldly;
using Tests.Screens;
using Xunit;
using Title = KITRA.SceneTitle.SceneTitle;

/// <summary>From the title into the room and back, over and over: nothing may pile up.</summary>
public sealed class EveningTests : IAsyncLifetime
{
    /// <summary>Filled with each template and asset that is seen for the first time: the title shows another guest each evening.</summary>
    static readonly string[] content = ["found", "plans"];

    readonly Stage stage = new();
    readonly string folder = Directory.CreateTempSubdirectory("evening").FullName;
    GameServer.Host server = null!;

    public async ValueTask InitializeAsync() =>
        server = await GameServer.Host.StartAsync(
            new()
            {
                DataFolder = folder,
                Profile = "played",
                Seed = 1,
                FirstDate = Stage.QuietFriday,
            }
        );

    public async ValueTask DisposeAsync()
    {
        stage.Dispose();
        await server.DisposeAsync();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Coming_home_again_and_again_leaves_nothing_behind()
    {
        ServerConfig.UseServer(server.BaseUrl);
        for (var i = 0; i < 3; i++)
            ComeHome();
        var before = Count();
        for (var i = 0; i < 5; i++)
            ComeHome();
        var after = Count();
        after
            .Where(count => count.Value > before.GetValueOrDefault(count.Key))
            .Select(count => $"{count.Key}: {before.GetValueOrDefault(count.Key)}, then {count.Value}")
            .ShouldBeEmpty();
    }

    static void ComeHome()
    {
        VemraUtil.Scene.SceneManager.Load(SceneId.SceneRoot, false, false);
        Stage.Run(() => View is { IsEnableButtons: true, canvasGroup.Alpha: 1 }, 3000);
        Stage.Tap(View!.buttonGameStart!.Node);
        Stage.Run(() => Scenes.Active.Id == (int)SceneId.SceneHome && !KITRA.Common.Loading.LoadingManager.IsViewSimple, 6000);
        FrameLoop.Run(35);
    }

    static TitleViewController? View =>
        Scenes.Active.Roots.Select(root => root.GetBelow<Title>()).FirstOrDefault(scene => scene != null)?.titleVC;

    /// <summary>What the scenes hold, and how much is in every static list and event of the game and its engine.</summary>
    static Dictionary<string, int> Count()
    {
        // Those who wait for a change of the window are asked whether they still exist.
        foreach (var width in new[] { 1500, 1334 })
        {
            Screen.Resize(width, 750);
            FrameLoop.Run(1);
        }
        var counts = new Dictionary<string, int>
        {
            ["nodes"] = Scenes.All.SelectMany(scene => scene.Roots).Sum(Nodes),
            ["routines"] = Routines.Count,
        };
        var fields =
            from assembly in new[] { typeof(Node).Assembly, typeof(Title).Assembly }
            from type in assembly.GetTypes()
            where !type.ContainsGenericParameters
            from field in type.GetFields(
                BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly
            )
            where !field.IsLiteral && !field.Name.Contains("<>") && !content.Contains(field.Name)
            select field;
        foreach (var field in fields)
            if (Size(field.GetValue(null)) is { } size)
                counts[$"{field.DeclaringType}.{field.Name}"] = size;
        return counts;
    }

    static int? Size(object? value) =>
        value switch
        {
            Array => null,
            ICollection list => list.Count,
            MulticastDelegate calls => calls.GetInvocationList().Length,
            _ => null,
        };

    /// <summary>Without the notices: how many are listed depends on when the server's data arrives.</summary>
    static int Nodes(Node node) => node.Name == "NoticeBar" ? 0 : 1 + node.Children.Sum(Nodes);
}

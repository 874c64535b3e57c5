namespace Tests.Client.Assets;

using Engine;
using KITRA.Common;
using KITRA.Network;
using KITRA.Network.Api;
using Shouldly;
using SkiaSharp;
using Tests.EngineTests;
using VemraUtil;
using Xunit;
using LoadType = VemraUtil.GeneralImageManager.LoadType;

public sealed class PictureTests : ContentStage
{
    readonly List<string> answers = [],
        begun = [];

    protected override void FillContent()
    {
        foreach (var name in new[] { "Icon/a", "Icon/b", "Icon/c", "Icon/d e" })
            AddFile($"General_img/{name}.png", Png());
        AddFile("General_img/Icon/broken.png", Png()[..200]);
    }

    static byte[] Png()
    {
        using var picture = new SKBitmap(40, 30);
        for (var i = 0; i < 1200; i++)
            picture.SetPixel(i % 40, i / 40, new((uint)i * 2654435761));
        return picture.Encode(SKEncodedImageFormat.Png, 100).ToArray();
    }

    void Load(string path, LoadType type = LoadType.LoadOrDownload, string tag = "", bool high = false) =>
        GeneralImageManager.Load(
            path,
            x => answers.Add($"{path[Math.Min(5, path.Length)..]} {x?.Width ?? 0}"),
            type,
            tag,
            high,
            x => answers.Add($"{path[Math.Min(5, path.Length)..]} {x}")
        );

    /// <summary>In the order in which they come. Pictures are fetched side by side, so that this says nothing of whose turn it was.</summary>
    string[] Answers(int count)
    {
        for (var i = 0; i < 500 && answers.Count < count; i++)
        {
            begun.AddRange(GeneralImageManager.Begun.Except(begun));
            FrameLoop.Run(1);
        }
        FrameLoop.Run(3);
        var all = answers.ToArray();
        answers.Clear();
        return all;
    }

    [Fact]
    public void A_picture_is_fetched_once_for_all_and_kept()
    {
        LoadLists();
        Load("Icon/a", LoadType.LoadOnly);
        Answers(1).ShouldBe(["a 0"]);
        Load("Icon/a");
        Load("Icon/a", LoadType.DownloadOnly);
        Load("Icon/d e");
        Answers(3).ShouldBe(["a 40", "a 40", "d e 40"], ignoreOrder: true);
        Load("Icon/a");
        answers.ShouldBe(["a 40"], "what is in memory takes no frame, or views would blink");
        answers.Clear();
        GeneralImageManager.IsNeedDownload("Icon/a").ShouldBeFalse();
        File.ReadAllBytes(GeneralImageManager.SavePath + "Icon/a").AsSpan().IndexOf("PNG"u8).ShouldBe(-1);
        Crypt
            .TripleDES.Decrypt(GeneralImageManager.TDESKEY, File.ReadAllBytes(GeneralImageManager.SavePath + "Icon/a"))
            .ShouldBe(Png());

        // Off the server, out of memory: the disk still has it.
        File.Delete(Path.Combine(Content, "General_img/Icon/a.png"));
        Run(GeneralImageManager.ClearCacheAll());
        Load("Icon/a");
        Answers(1).ShouldBe(["a 40"]);

        // A picture that is not what the list says is fetched again.
        AddFile("General_img/Icon/b.png", [.. Png(), 0]);
        Load("Icon/b");
        Answers(1).ShouldBe(["b 40"]);
        GeneralImageManager.IsNeedDownload("Icon/b").ShouldBeTrue();

        // The server has another one now.
        AddFile("General_img/Icon/a.png", [.. Png(), 0]);
        Publish();
        Run(AssetList.Load());
        GeneralImageManager.IsNeedDownload("Icon/a").ShouldBeTrue();
    }

    [Fact]
    public void What_cannot_be_had_is_told_once_and_leaves_nothing()
    {
        LoadLists();
        Load("Icon/missing");
        Load("Icon/../../../outside");
        Load("Icon/broken");
        Load("");
        Answers(5).ShouldBe([" 0", "../../../outside 0", "missing DownloadFailed", "missing 0", "broken 0"], ignoreOrder: true);
        GeneralImageManager.IsExistFile("Icon/missing").ShouldBeFalse();
        GeneralImageManager.IsNeedDownload("Icon/broken").ShouldBeTrue();

        var view = Node.Create("View").Add<RawPicture>();
        GeneralImageManager.Load("Icon/missing", view, LoadType.LoadOrDownload, "", false);
        Load("Icon/b");
        Answers(1);
        view.Texture.ShouldBe(Sprite.Missing.Texture);

        File.WriteAllText(GeneralImageManager.SavePath + "Icon/b", "damaged!");
        Run(GeneralImageManager.ClearCacheAll());
        Load("Icon/b");
        Answers(1).ShouldBe(["b 0"]);
        Load("Icon/b");
        Answers(1).ShouldBe(["b 40"]);
    }

    [Fact]
    public void A_view_gets_its_picture_once_the_server_is_back()
    {
        LoadLists();
        var file = Path.Combine(Content, "General_img/Icon/a.png");
        File.Move(file, file + ".away");
        var view = Node.Create("View").Add<RawPicture>();
        PictureRequest.Load("Icon/a", view, onEnded: () => answers.Add("ended"));
        Answers(1).ShouldBe(["ended"]);
        view.Texture.ShouldBeNull();
        File.Move(file + ".away", file);
        for (var i = 0; i < 500 && view.Texture == null; i++)
            FrameLoop.Run(1);
        view.Texture!.Width.ShouldBe(40);
    }

    /// <summary>Only six files are fetched at a time, and one that stands still would keep its place for ever.</summary>
    [Fact]
    public void Pictures_come_again_after_the_server_has_been_silent()
    {
        LoadLists();
        var patience = NetworkManager.TimeoutSecFirst;
        using (var silent = new LineServer(async (_, _) => await Task.Delay(Timeout.Infinite)))
            try
            {
                NetworkManager.TimeoutSecFirst = .05f;
                ServerConfig.SetAssetUrl(silent.Url);
                ServerConfig.SetApiAssetUrl(silent.Url);
                for (var i = 0; i < 6; i++)
                    Load($"Icon/{i}");
                Answers(12).ShouldContain("5 DownloadFailed");
            }
            finally
            {
                NetworkManager.TimeoutSecFirst = patience;
            }
        Send(new SystemGetUrl());
        Load("Icon/a");
        Answers(1).ShouldBe(["a 40"]);
    }

    [Fact]
    public void Urgent_pictures_overtake_and_dropped_ones_are_not_fetched()
    {
        LoadLists();
        foreach (var name in "abc")
            Load("Icon/" + name, tag: name == 'c' ? "left" : "");
        Load("Icon/d e", high: true);
        GeneralImageManager.ClearQueueWithTag("left");
        Answers(3).ShouldBe(["a 40", "d e 40", "b 40"], ignoreOrder: true);
        begun.ShouldBe(["Icon/a", "Icon/d e", "Icon/b"]);

        // Clearing waits for what runs, not for all that was asked for.
        Load("Icon/missing");
        FrameLoop.Run(1);
        Load("Icon/c");
        Run(GeneralImageManager.DeleteCache());
        Answers(2).ShouldBe(["missing DownloadFailed", "missing 0"]);
        GeneralImageManager.IsExistFile("Icon/c").ShouldBeFalse();
        GeneralImageManager.IsExistFile("Icon/a").ShouldBeFalse();
    }

    [Fact]
    public void Pictures_that_the_player_misses_come_before_those_out_of_sight()
    {
        LoadLists();
        var below = Node.Create("Below");
        below.LocalPosition = new(0, -900, 0);
        var hidden = Node.Create("Hidden");
        var tab = Node.Create("Tab", hidden);
        hidden.Active = false;
        Load("Icon/d e"); // starts at once
        foreach (var (name, place) in new[] { ("a", below), ("b", tab), ("c", Node.Create("Seen")) })
            GeneralImageManager.Load("Icon/" + name, _ => answers.Add(name), LoadType.LoadOrDownload, "", false, null, place);
        hidden.Active = true; // the player has changed the tab
        Answers(4).ShouldBe(["d e 40", "b", "c", "a"], ignoreOrder: true);
        begun.ShouldBe(["Icon/d e", "Icon/b", "Icon/c", "Icon/a"]);
    }

    [Fact]
    public void A_kept_picture_is_there_in_the_second_frame()
    {
        LoadLists();
        Load("Icon/a");
        Answers(1);
        Run(GeneralImageManager.ClearCacheAll());
        Load("Icon/a");
        FrameLoop.Run(1);
        FrameLoop.Run(1);
        answers.ShouldBe(["a 40"]);
    }
}

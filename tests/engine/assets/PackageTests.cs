namespace Tests;

using Engine;
using Shouldly;
using SkiaSharp;
using Xunit;

public sealed class PackageTests : IDisposable
{
    readonly string path = Path.Combine(Path.GetTempPath(), $"package-{Guid.NewGuid():N}.pack");

    public PackageTests()
    {
        using var picture = new SKBitmap(new SKImageInfo(8, 4, SKColorType.Bgra8888, SKAlphaType.Premul));
        picture.Erase(SKColors.Teal);
        var writer = new PackageWriter();
        writer.Add("words/a", "héllo");
        writer.Add("words/a", AssetKind.Sound, [1, 2, 3]);
        writer.AddTexture("page", 8, 4, PackageWriter.Pack(picture));
        writer.AddSprite("icons/dot", "page", new(2, 0, 6, 4), new(2, 2), new(-1, -1, 1, 1), default);
        writer.Save(path);
    }

    public void Dispose()
    {
        Assets.Reset();
        File.Delete(path);
    }

    [Fact]
    public void Gives_each_asset_by_name_and_kind()
    {
        using var package = Package.Open(path);
        package.Load("words/a", AssetKind.Text).ShouldBe("héllo");
        package.Load("words/a", AssetKind.Sound).ShouldBe(new byte[] { 1, 2, 3 });
        package.Load("Words/a", AssetKind.Text).ShouldBeNull();
        var dot = package.Load("icons/dot", AssetKind.Sprite).ShouldBeOfType<Sprite>();
        (dot.Size, dot.Box, dot.Resolution).ShouldBe((new SKSize(2, 2), new SKRect(-1, -1, 1, 1), 2f));
        dot.Texture.Image.PeekPixels().GetPixelColor(3, 3).ShouldBe(SKColors.Teal);
    }

    [Fact]
    public void A_file_cut_at_any_byte_is_refused()
    {
        var whole = File.ReadAllBytes(path);
        for (var length = 0; length < whole.Length; length += 7)
        {
            File.WriteAllBytes(path, whole[..length]);
            Should.Throw<InvalidDataException>(() => Package.Open(path).Dispose(), $"{length} bytes");
        }
    }

    [Fact]
    public void Assets_answer_to_other_paths_and_pictures_serve_as_textures()
    {
        var other = path + ".2";
        var writer = new PackageWriter();
        writer.Add("aliases", "Old/Name\ticons/dot\n");
        writer.Save(other);
        Assets.Mount(Package.Open(path));
        Assets.Mount(Package.Open(other));
        Assets.Sprite("Old/Name").ShouldBeSameAs(Assets.Sprite("icons/dot"));
        Assets.Texture("Old/Name")!.Image.Width.ShouldBe(4);
        File.Delete(other);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Unloading_keeps_or_destroys_what_was_taken(bool destroy)
    {
        var package = Package.Open(path);
        var texture = (Texture)package.Load("page", AssetKind.Texture)!;
        package.Unload(destroy);
        texture.IsLoaded.ShouldBeFalse();
        texture.Image.Width.ShouldBe(destroy ? Sprite.Missing.Texture.Width : 8);
        package.Load("words/a", AssetKind.Text).ShouldBeNull();
    }

    [Fact]
    public void Unused_textures_are_given_back_and_return_when_drawn()
    {
        Assets.Mount(Package.Open(path));
        var texture = Assets.Sprite("icons/dot")!.Texture;
        _ = texture.Image;
        Assets.ReleaseUnused();
        texture.IsLoaded.ShouldBeTrue();
        Assets.ReleaseUnused();
        texture.IsLoaded.ShouldBeFalse();
        texture.Image.Width.ShouldBe(8);
    }

    [Fact]
    public void A_picture_on_the_screen_stays_even_while_it_is_not_drawn_anew()
    {
        using var stage = new EngineTests.Stage();
        Assets.Mount(Package.Open(path));
        var node = Node.Create("Back", stage.AddCanvas(stage.AddCamera()).Node);
        node.Size = new(1400, 800);
        node.Add<Picture>().Sprite = Assets.Sprite("icons/dot");
        for (var i = 0; i < 3; i++)
        {
            for (var k = 0; k < 30; k++)
                stage.Draw();
            Assets.ReleaseUnused();
        }
        Assets.Sprite("icons/dot")!.Texture.IsLoaded.ShouldBeTrue();
    }

    [Fact]
    public void Looking_up_again_makes_no_garbage_and_reports_a_missing_one_once()
    {
        var lines = new List<string>();
        var sink = Log.Sink;
        var path = $"icons/none-{Guid.NewGuid():N}";
        Log.Sink = (_, text) => lines.Add(text);
        try
        {
            Assets.Mount(Package.Open(this.path));
            long start = 0;
            for (var i = 0; i < 200; i++)
            {
                if (i == 100)
                    start = GC.GetAllocatedBytesForCurrentThread();
                Assets.Sprite("icons/dot").ShouldNotBeNull();
                if (Assets.Sprite(path) != null)
                    throw new InvalidOperationException();
            }
            (GC.GetAllocatedBytesForCurrentThread() - start).ShouldBeLessThan(100);
            lines.ShouldHaveSingleItem().ShouldContain(path);
        }
        finally
        {
            Log.Sink = sink;
        }
    }
}

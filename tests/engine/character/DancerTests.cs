namespace Tests.EngineTests;

using System.Text;
using Engine;
using Shouldly;
using SkiaSharp;
using Xunit;

public sealed class DancerTests : IDisposable
{
    // Three poses on one place: upright, with bent knees, and with both knees to one side.
    const string Figure = """
        {"joints":{"hips":[null,450,650],"body":["hips",0,-20],"neck":["body",0,0],"head":["body",0,-270],
          "thigh_l":["hips",-30,0],"shin_l":["thigh_l",0,230],"foot_l":["shin_l",0,210],
          "thigh_r":["hips",30,0],"shin_r":["thigh_r",0,230],"foot_r":["shin_r",0,210]},
         "pieces":[{"joint":"head","feature":null,"shown":null,"place":[-50,-200,50,0],"source":[0,0,4,4]}],
         "poses":{"wait":{"thigh_l":{"r":10},"shin_l":{"r":-20},"foot_l":{"r":10},"thigh_r":{"r":-10},"shin_r":{"r":20},"foot_r":{"r":-10}},
                  "low":{"hips":{"y":60},"thigh_l":{"r":35},"shin_l":{"r":-60},"foot_l":{"r":25},"thigh_r":{"r":-35},"shin_r":{"r":60},"foot_r":{"r":-25}},
                  "aside":{"hips":{"y":60},"thigh_l":{"r":35},"shin_l":{"r":-60},"thigh_r":{"r":35},"shin_r":{"r":-60}}}}
        """;

    readonly string path = Path.Combine(Path.GetTempPath(), $"dancer-{Guid.NewGuid():N}.pack");
    readonly Package package;
    readonly Dancer dancer;

    public DancerTests()
    {
        using var picture = new SKBitmap(new SKImageInfo(4, 4, SKColorType.Bgra8888, SKAlphaType.Premul));
        var writer = new PackageWriter();
        writer.Add("bo", AssetKind.Skeleton, Encoding.UTF8.GetBytes(Figure));
        writer.AddTexture("bo/0", 4, 4, PackageWriter.Pack(picture));
        writer.Save(path);
        package = Package.Open(path);
        dancer = new(DancerModel.Load("bo", package)!);
    }

    public void Dispose()
    {
        package.Dispose();
        File.Delete(path);
    }

    [Fact]
    public void Feet_stand_still_while_the_body_bounces()
    {
        dancer.Groove = 1;
        var foot = dancer.Joint("foot_l");
        float least = float.MaxValue,
            most = float.MinValue;
        for (var i = 0; i < 120; i++)
        {
            dancer.Advance(1 / 60f);
            (dancer.Joint("foot_l") - foot).Length().ShouldBeLessThan(3, $"frame {i}");
            var hips = dancer.Joint("hips").Y;
            least = Math.Min(least, hips);
            most = Math.Max(most, hips);
        }
        (most - least).ShouldBeGreaterThan(8);
    }

    [Fact]
    public void Reaches_the_pose_in_the_time_given_without_a_jump()
    {
        dancer.Groove = 0;
        dancer.Go("low", .5f);
        for (var i = 0; i < 30; i++)
        {
            var head = dancer.Joint("head");
            dancer.Advance(1 / 60f);
            (dancer.Joint("head") - head).Length().ShouldBeLessThan(14, $"frame {i}");
        }
        dancer.Advance(1 / 60f);
        dancer.IsMoving.ShouldBeFalse();
        dancer.Joint("hips").Y.ShouldBe(710, 3);
    }

    [Fact]
    public void Knees_swing_to_the_other_side_without_a_jump()
    {
        dancer.Go("aside", .01f);
        dancer.Advance(.1f);
        dancer.Go("aside", .4f, mirrored: true);
        for (var i = 0; i < 24; i++)
        {
            var knee = dancer.Joint("shin_l");
            dancer.Advance(1 / 60f);
            (dancer.Joint("shin_l") - knee).Length().ShouldBeLessThan(40, $"frame {i}");
        }
    }
}

namespace Tests.EngineTests;

using Engine;
using Shouldly;
using SkiaSharp;
using Xunit;

public sealed class CharacterTests : IDisposable
{
    const string Motions = """
        <motions>
          <main name="calm" eyes="open"/>
          <main name="merry" eyes="happy" tilt="0 0, .4 5"/>
          <difference name="nod" nod="0 0, .3 1, .6 0"/>
          <difference name="wave" hand="right" armr="0 0, .3 8, .6 0"/>
          <difference name="sway" loop="true" sway="0 0, 1 8, 2 0"/>
          <arms default="arms" switch="{0}to{1}"><pattern name="A"/><pattern name="B" arml="6"/><pattern name="C" armr="6"/></arms>
        </motions>
        """;

    readonly string path = Path.Combine(Path.GetTempPath(), $"people-{Guid.NewGuid():N}.pack");
    readonly Package package;

    public CharacterTests()
    {
        FrameLoop.Reset();
        var writer = new PackageWriter();
        AddPerson(writer, "ann", Motions);
        writer.Save(path);
        package = Package.Open(path);
    }

    /// <summary>A person of a few white rectangles.</summary>
    internal static void AddPerson(PackageWriter writer, string name, string motions)
    {
        using var picture = new SKBitmap(new SKImageInfo(64, 64, SKColorType.Bgra8888, SKAlphaType.Premul));
        picture.Erase(SKColors.White);
        PuppetPart Part(string part, float x, float y, float w, float h) =>
            new(part, SKRect.Create(x, y, w, h), new(0, 0, 64, 64), new(2, 2, [true, true, true, true]));
        var arm = new PuppetArm(new(300, 500), new(250, 700), new(250, 850), false);
        var model = new PuppetModel(
            new(900, 1200),
            new(450, 370),
            arm,
            arm with
            {
                Shoulder = new(600, 500),
                Elbow = new(650, 700),
                Wrist = new(650, 850),
            },
            [
                Part("body", 300, 450, 300, 750),
                Part("arm_l", 220, 480, 80, 400),
                Part("head", 350, 100, 200, 260),
                Part("eyes_open", 380, 200, 140, 40),
                Part("eyes_happy", 380, 200, 140, 40),
            ]
        );
        writer.Add(name, AssetKind.Character, model.Write());
        writer.AddTexture(name + "/0", 64, 64, PackageWriter.Pack(picture));
        writer.Add(name + "/motions", motions);
    }

    public void Dispose()
    {
        package.Dispose();
        File.Delete(path);
    }

    LayeredCharacter Ann()
    {
        var ann = new Node("Ann").Add<LayeredCharacter>();
        Scenes.Active.Add(ann.Node);
        ann.Load(CharacterData.Load("ann", package)).ShouldBeTrue();
        return ann;
    }

    [Fact]
    public void Offers_its_labels_and_all_ways_between_arm_patterns()
    {
        var data = CharacterData.Load("ann", package)!;
        data.MainLabels.ShouldBe(["calm", "merry", "arms", "AtoB", "AtoC", "BtoA", "BtoC", "CtoA", "CtoB"], ignoreOrder: true);
        data.DifferenceLabels.ShouldBe(["nod", "sway", "wave"], ignoreOrder: true);
        CharacterData.Load("nobody", package).ShouldBeNull();
    }

    [Fact]
    public void Slots_play_labels_end_with_an_empty_one_and_ignore_others()
    {
        var ann = Ann();
        ann.SetMain(1, "merry");
        ann.SetDifference(2, "nod");
        FrameLoop.Run(30);
        (ann.IsPlaying(true, 1), ann.IsPlaying(false, 2)).ShouldBe((false, true));
        FrameLoop.Run(10);
        ann.IsPlaying(false, 2).ShouldBeFalse();

        ann.SetMain(1, "unknown");
        ann.SetMain(1, "nod");
        ann.SetMain(4, "calm");
        (ann.GetMain(1), ann.GetDifference(2), ann.GetMain(4), ann.GetDifference(7)).ShouldBe(("merry", "nod", "", ""));
        ann.SetMain(1, "");
        ann.GetMain(1).ShouldBe("");
    }

    [Fact]
    public void A_label_set_anew_takes_over_without_a_jump()
    {
        var data = CharacterData.Load("ann", package)!;
        var ann = new Puppet(data.Mesh, data.Motions, 1);
        using var before = Shot(ann);
        for (var i = 0; i < 90; i++)
        {
            if (i == 20)
                ann.Play(0, "merry");
            if (i == 30)
                ann.Play(0, "calm");
            if (i == 33)
                ann.Play(4, "nod");
            var last = ann.Corner(5);
            ann.Advance(1 / 60f);
            Shot(ann).Dispose();
            SKPoint.Distance(last, ann.Corner(5)).ShouldBeLessThan(4, $"frame {i}");
        }
    }

    [Fact]
    public void A_gesture_is_made_with_the_free_hand()
    {
        // Of the two, only the left arm is drawn; its net stands behind that of the body.
        var data = CharacterData.Load("ann", package)!;
        SKPoint Hand(PuppetModel model)
        {
            var person = new Puppet(new PuppetMesh(model, data.Mesh.Texture), data.Motions, 1);
            for (var i = 0; i < 18; i++)
            {
                if (i == 0)
                    person.Play(4, "wave");
                person.Advance(1 / 60f);
            }
            Shot(person).Dispose();
            return person.Corner(data.Mesh.Parts[1].EndVertex - 1);
        }
        var still = data.Mesh.Model with { Left = data.Mesh.Model.Left with { Pinned = true } };
        SKPoint.Distance(Hand(data.Mesh.Model), Hand(still)).ShouldBeLessThan(12);
        var free = data.Mesh.Model with { Right = data.Mesh.Model.Right with { Pinned = true } };
        SKPoint.Distance(Hand(data.Mesh.Model), Hand(free)).ShouldBeGreaterThan(20);
    }

    [Fact]
    public void Lips_follow_a_voice_and_rest_without_one()
    {
        var ann = Ann();
        var lips = ann.Node.Add<LipSync>();
        var voice = new Voice { IsPlaying = true, Loudness = .15f };
        lips.Target = voice;
        FrameLoop.Run(20);
        ann.Voice.ShouldBeGreaterThan(.6f);
        voice.IsPlaying = false;
        FrameLoop.Run(20);
        ann.Voice.ShouldBeLessThan(.01f);
        lips.Automatic = true;
        float most = 0;
        for (var i = 0; i < 60; i++)
        {
            FrameLoop.Run(1);
            most = Math.Max(most, ann.Voice);
        }
        most.ShouldBeGreaterThan(.4f);
    }

    [Fact]
    public void A_living_person_makes_hardly_any_garbage()
    {
        var ann = Ann();
        ann.SetDifference(1, "sway");
        using var surface = SKSurface.Create(new SKImageInfo(90, 120));
        var canvas = surface.Canvas;
        var puppet = new Puppet(ann.Data!.Mesh, ann.Data.Motions, 1);
        long start = 0;
        for (var i = 0; i < 400; i++)
        {
            if (i == 200)
                start = GC.GetAllocatedBytesForCurrentThread();
            puppet.Advance(1 / 60f);
            puppet.Draw(canvas, Color.White);
        }
        ((GC.GetAllocatedBytesForCurrentThread() - start) / 200).ShouldBeLessThan(400);
    }

    static SKImage Shot(Puppet puppet)
    {
        using var surface = SKSurface.Create(new SKImageInfo(90, 120));
        surface.Canvas.Scale(.1f);
        puppet.Draw(surface.Canvas, Color.White);
        return surface.Snapshot();
    }

    sealed class Voice : IVoice
    {
        public bool IsPlaying { get; set; }
        public float Loudness { get; set; }
    }
}

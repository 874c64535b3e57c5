namespace Tests.EngineTests;

using Engine;
using Shouldly;
using SkiaSharp;
using Xunit;

/// <summary>A person whose left arm hangs in red, is raised in green and lies on the chest in blue.</summary>
public sealed class ArmTests
{
    const string Motions = """
        <motions>
          <difference name="wave" hand="left" left="open" forel="0 0, .3 17, .5 -6, 1 0"/>
          <arms default="arms" switch="{0}to{1}"><pattern name="A"/><pattern name="B" left="open"/><pattern name="D" left="closed" right="closed"/></arms>
        </motions>
        """;
    const int ArmSlot = 2,
        GestureSlot = 4;

    static readonly PuppetArm hanging = new(new(300, 500), new(285, 680), new(290, 850), false),
        raised = new(new(300, 500), new(240, 665), new(120, 560), false),
        onChest = new(new(300, 500), new(230, 660), new(380, 610), true);
    static readonly SKColor[] colours = [SKColors.Red, SKColors.Lime, SKColors.Blue];

    static PuppetMesh Person(params PuppetArm[] drawings) => Person("", drawings);

    static PuppetMesh Person(string piece, PuppetArm[] drawings)
    {
        var picture = new SKBitmap(new SKImageInfo(colours.Length * 20, 20, SKColorType.Bgra8888, SKAlphaType.Premul));
        for (var i = 0; i < colours.Length; i++)
            picture.Erase(colours[i], SKRectI.Create(i * 20, 0, 20, 20));
        string[] names = ["arm_l", "arm_l_open", "arm_l_closed"];
        var parts = drawings.Select(
            (arm, i) =>
            {
                // Cells that a thin sleeve fills.
                var place = SKRect.Create(60, 440, 400, 460);
                var filled =
                    from y in Enumerable.Range(0, 23)
                    from x in Enumerable.Range(0, 20)
                    let p = new SKPoint(place.Left + x * 20 + 10, place.Top + y * 20 + 10)
                    select PuppetArms.Distance(p, arm.Shoulder, arm.Elbow) < 25
                        || PuppetArms.Distance(p, arm.Elbow, arm.Wrist) < 25;
                return new PuppetPart(names[i] + piece, place, SKRectI.Create(i * 20 + 5, 5, 10, 10), new(20, 23, [.. filled]));
            }
        );
        PuppetArm right = new(new(600, 500), new(615, 680), new(610, 850), Pinned: true);
        var model = new PuppetModel(new(900, 1200), new(450, 370), hanging, right, [.. parts])
        {
            Arms = names.Zip(drawings).ToDictionary(p => p.First, p => p.Second),
        };
        return new(model, new Texture("arms", SKImage.FromBitmap(picture)));
    }

    static Puppet Puppet(PuppetMesh mesh) => new(mesh, PuppetMotion.Parse(Motions, "arms"), 1);

    static SKBitmap Draw(Puppet person)
    {
        var picture = new SKBitmap(90, 120);
        using var canvas = new SKCanvas(picture);
        canvas.Scale(.1f);
        person.Draw(canvas, Color.White);
        return picture;
    }

    /// <summary>Which drawing of the arm is seen, and where it has the hand.</summary>
    static (int Drawing, SKPoint Hand) Look(Puppet person, PuppetMesh mesh)
    {
        using var picture = Draw(person);
        var seen = colours.Index().Single(colour => picture.Pixels.Contains(colour.Item)).Index;
        var part = mesh.Parts[seen];
        var wrist = mesh.Model.ArmOf(mesh.Model.Parts[seen]).Wrist;
        return (
            seen,
            person.Corner(
                Enumerable
                    .Range(part.FirstVertex, part.EndVertex - part.FirstVertex)
                    .MinBy(i => SKPoint.Distance(mesh.Rest[i], wrist))
            )
        );
    }

    [Theory]
    [InlineData("0 AtoB, 40 BtoD, 80 DtoA", 0)]
    [InlineData("0 AtoB, 6 BtoD", 2)]
    [InlineData("0 AtoD, 12 DtoA, 15 AtoB", 1)]
    public void An_arm_swings_from_drawing_to_drawing_without_a_jump(string switches, int last)
    {
        var mesh = Person(hanging, raised, onChest);
        var person = Puppet(mesh);
        person.Advance(1 / 60f);
        var (_, hand) = Look(person, mesh);
        for (var frame = 0; frame < 130; frame++)
        {
            if (switches.Split(", ").FirstOrDefault(step => step.StartsWith($"{frame} ")) is { } due)
                person.Play(ArmSlot, due.Split(' ')[1]);
            person.Advance(1 / 60f);
            var (drawing, place) = Look(person, mesh);
            SKPoint.Distance(hand, place).ShouldBeLessThan(60, $"frame {frame}, drawing {drawing}");
            hand = place;
        }
        Look(person, mesh).Drawing.ShouldBe(last);
        SKPoint.Distance(hand, new[] { hanging, raised, onChest }[last].Wrist).ShouldBeLessThan(40);
    }

    [Fact]
    public void A_hand_passes_before_its_upper_arm_even_if_it_is_drawn_behind()
    {
        PuppetArm across = new(new(240, 450), new(240, 660), new(380, 610), false);
        var sleeves = Person("+Sleeve1", [across, across with { Wrist = new(100, 610) }]);
        var parts = sleeves.Model.Parts.SelectMany(sleeve =>
        {
            var arm = sleeves.Model.ArmOf(sleeve);
            var palm = arm.Wrist + new SKPoint((arm.Wrist.X - arm.Elbow.X) * .3f, (arm.Wrist.Y - arm.Elbow.Y) * .3f);
            var place = SKRect.Create(palm.X - 20, palm.Y - 20, 40, 40);
            var blue = SKRectI.Create(45, 5, 10, 10);
            var hand = new PuppetPart(sleeve.Name.Replace("Sleeve1", "Hand0"), place, blue, new(1, 1, [true]));
            return new[] { hand, sleeve };
        });
        var person = Puppet(new(sleeves.Model with { Parts = [.. parts] }, sleeves.Texture));
        person.Advance(1 / 60f);
        person.Play(ArmSlot, "AtoB");
        for (var frame = 0; frame < 40; frame++)
        {
            person.Advance(1 / 60f);
            using var picture = Draw(person);
            picture.Pixels.Count(pixel => pixel == SKColors.Blue).ShouldBeGreaterThan(6, $"frame {frame}");
        }
    }

    [Fact]
    public void A_thing_in_the_hand_never_turns_abruptly()
    {
        PuppetArm[] drawings = [hanging with { Tilt = 0 }, raised with { Tilt = 30 }];
        var mesh = Person("+Hand0", drawings);
        var person = Puppet(mesh);
        person.Advance(1 / 60f);
        person.Play(ArmSlot, "AtoB");
        float before = 0;
        for (var frame = 0; frame < 90; frame++)
        {
            person.Advance(1 / 60f);
            var shown = Look(person, mesh).Drawing;
            var part = mesh.Parts[shown];
            SKPoint drawn = mesh.Rest[part.EndVertex - 1] - mesh.Rest[part.FirstVertex],
                seen = person.Corner(part.EndVertex - 1) - person.Corner(part.FirstVertex);
            var turned = MathF.Atan2(seen.Y, seen.X) - MathF.Atan2(drawn.Y, drawn.X);
            var lean = drawings[shown].Tilt!.Value + MathF.IEEERemainder(turned, MathF.Tau) * 180 / MathF.PI;
            lean.ShouldBe(before, 8, $"frame {frame}");
            before = lean;
        }
        before.ShouldBe(30, 3);
    }

    [Fact]
    public void Who_appears_has_the_arms_already_there()
    {
        var mesh = Person(hanging, raised, onChest);
        var person = Puppet(mesh);
        person.Play(ArmSlot, "AtoB");
        person.Advance(1 / 60f);
        var (drawing, hand) = Look(person, mesh);
        drawing.ShouldBe(1);
        SKPoint.Distance(hand, raised.Wrist).ShouldBeLessThan(40);
    }

    [Fact]
    public void A_gesture_can_raise_the_arm_for_its_time()
    {
        var mesh = Person(hanging, raised, onChest);
        var person = Puppet(mesh);
        int[] Seen(float seconds)
        {
            for (var i = 0; i < seconds * 60; i++)
                person.Advance(1 / 60f);
            return [Look(person, mesh).Drawing];
        }
        Seen(.1f).ShouldBe([0]);
        person.Play(GestureSlot, "wave");
        Seen(.5f).ShouldBe([1]);
        Seen(1).ShouldBe([0]);
    }

    [Fact]
    public void Who_has_one_drawing_keeps_it_and_stands_still()
    {
        var mesh = Person(hanging);
        Puppet moved = Puppet(mesh),
            other = Puppet(mesh);
        for (var i = 0; i < 40; i++)
        {
            if (i == 5)
                moved.Play(ArmSlot, "AtoD");
            moved.Advance(1 / 60f);
            other.Advance(1 / 60f);
            Look(moved, mesh).ShouldBe(Look(other, mesh));
        }
    }
}

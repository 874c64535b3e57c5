/*
 * Checks how XML templates become node trees with bound components. A test writes its files into a
 * temporary folder, opens that folder and makes a template by its path; only then are the nodes,
 * fields and log lines checked. The nested components are the targets: attributes and child
 * elements fill their fields, and an "as" attribute puts a node or one of its components into the
 * field of that name. The constructor registers this assembly, the layer "Modal" and one text key,
 * on which the files rely.
 */
namespace Tests.EngineTests;

using System.Numerics;
using Engine;
using Shouldly;
using SkiaSharp;
using Xunit;

public sealed class TemplateTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory().FullName;
    readonly List<string> log = [];

    public enum Mood
    {
        Calm,
        /// <summary>
        /// Written "very-loud" in a template, just as maxRows is written "max-rows".
        /// </summary>
        VeryLoud,
    }

    public sealed class Row
    {
        public string label = "";
        public int[] counts = [];
        public Node? node;
    }

    public sealed class Dialog : Component
    {
        public int maxRows;
        public Mood mood;
        public Color tint;
        public Row main = new();
        public List<Row> rows = [];
        public List<Node> stars = [];
        /// <summary>
        /// Filled by index: "marks[2]" makes an array of three whose first two places stay null.
        /// </summary>
        public Group?[] marks = [];
        public Node? cell;

        /// <summary>
        /// The attribute opens a private field to templates; Privates below lets the test read it.
        /// </summary>
        [Field]
        string title = "";

        [Field]
        Canvas? canvas;

        /// <summary>
        /// Covers both names. No template fills the second, which shows that an optional field
        /// stays null without a log line.
        /// </summary>
        [Field]
        Node? frame,
            unset;
        public (string, Canvas?, Node?, Node?) Privates => (title, canvas, frame, unset);
        public string? seen;

        /// <summary>
        /// Records what is already filled when the hook runs. "50 2" means that the stars were
        /// bound too, although they stand further down in the file than the component.
        /// </summary>
        protected internal override void OnCreate() => seen = $"{maxRows} {stars.Count}";
    }

    public sealed class Piece : Component
    {
        public Node? label,
            outer;
        public float size;
    }

    public sealed class Sign : Component
    {
        /// <summary>
        /// Because the field is required, a template that leaves it empty gets a log line, unlike
        /// the nullable fields of the other classes.
        /// </summary>
        public required Node board;
    }

    public sealed class Loader : Component, ISingleton
    {
        public Node? bar;
    }

    public TemplateTests()
    {
        FrameLoop.Reset();
        // Below the 1500 at which the "when" elements of the width test take effect.
        Screen.Resize(1334, 750);
        Log.Sink = (_, line) => log.Add(line);
        Templates.Register(typeof(TemplateTests).Assembly);
        Layers.Register(21, "Modal");
        TextKeys.Find = key => key == "OK" ? "Fine" : null;
    }

    public void Dispose()
    {
        FrameLoop.Reset();
        // One test switches this static setting to "ja", so it is put back for the tests that
        // follow.
        Fonts.Language = "en";
        Directory.Delete(folder, true);
    }

    void Write(string name, string text) => File.WriteAllText(Path.Combine(folder, name), text);

    /// <summary>
    /// Body is marked as the slot, so children given by a user of the template land in it. The "as"
    /// on Title fills the label of the Piece inside this template.
    /// </summary>
    const string Shared = """
        <template path="ui/Frame">
          <node name="Frame" size="680 384">
            <TemplateTests.Piece size="2"/>
            <node as="label" name="Title" at="centre top" size="100 20"/>
            <node name="Body" at="fill" edges="10 20 30 40" slot="true"/>
          </node>
        </template>
        """;

    [Fact]
    public void Shown_texts_hidden_ones_and_copies_to_come_follow_the_language()
    {
        Write("Row.xml", """<template path="Row"><text text="@OK"/></template>""");
        Write(
            "List.xml",
            """<template path="List"><node><TemplateTests.Dialog cell="template:Row"/><text text="@OK"/><text text="@OK" hidden="true"/><text text="@OK"/></node></template>"""
        );
        Templates.Open(folder);
        var list = Templates.Make("List")!;
        // Text set by code is no longer tied to its key, so the refresh must leave it alone.
        list.GetAll<Text>()[2].Value = "written by code";
        TextKeys.Find = _ => "Gut";
        TextKeys.Refresh();
        // Copied after the refresh, so the last "Gut" shows that the prototype in the cell field
        // has followed the new language as well.
        list.Get<Dialog>()!.cell!.Clone(list);
        list.GetAll<Text>().Select(text => text.Value).ShouldBe(["Gut", "Gut", "written by code", "Gut"]);
    }

    [Fact]
    public void A_dialog_arrives_whole_before_its_hooks_run()
    {
        Write("Frame.xml", Shared);
        Write("Cell.xml", """<template path="Cell"><node tag="cell"/></template>""");
        Write(
            "Dialog.xml",
            """
            <template path="Modal/Dialog">
              <canvas as="canvas" at="fill" layer="Modal" order="10">
                <TemplateTests.Dialog max-rows="50" mood="very-loud" tint="#FF000080" title="@OK" cell="template:Cell">
                  <main label="@@me" counts="1 2 3" node="/frame/Body"/>
                  <rows label="one"/> <rows/>
                </TemplateTests.Dialog>
                <use template="ui/Frame" as="frame" size="400 200" pos="0 24">
                  <TemplateTests.Piece size="3"/>
                  <set node="Title" as="outer" turn="90"/>
                  <group as="stars[] marks[2]" name="Star"/>
                  <node as="stars[]" hidden="true"/>
                </use>
              </canvas>
            </template>
            """
        );
        Templates.Open(folder);
        // Paths are case-sensitive, so this finds nothing; the log is cleared afterwards to leave
        // only what the real call writes.
        Templates.Make("Modal/dialog").ShouldBeNull();
        log.Clear();
        var root = Templates.Make("Modal/Dialog")!;
        log.ShouldBeEmpty();

        var dialog = root.Get<Dialog>()!;
        (dialog.seen, dialog.maxRows, dialog.mood).ShouldBe(("50 2", 50, Mood.VeryLoud));
        // The last pair of digits is the opacity: hexadecimal 80 is 128 of 255.
        dialog.tint.ShouldBe(new Color(1, 0, 0, 128 / 255f));
        (dialog.main.label, dialog.rows.Count, dialog.rows[0].label, dialog.rows[1].label).ShouldBe(("@me", 2, "one", ""));
        dialog.main.counts.ShouldBe([1, 2, 3]);
        var frame = root.Child(0)!;
        // The same "as" gives a Canvas or a Node, depending on the type of the field. It also
        // names the node, so the shared "Frame" is called "frame" here.
        dialog.Privates.ShouldBe(("Fine", root.Get<Canvas>(), frame, null));
        (root.Name, frame.Name, root.Get<Canvas>()!.Order).ShouldBe(("canvas", "frame", 10));
        // The copy keeps its own tag but takes the layer of the parent it is put under.
        var cell = dialog.cell!.Clone(root);
        (cell.Tag, cell.Layer).ShouldBe(("cell", root.Layer));

        // The shared frame keeps its own binding, takes the new ones, and holds the children in its slot.
        var piece = frame.Get<Piece>()!;
        var title = frame.Find("Title")!;
        (piece.label, piece.outer, piece.size, title.Rotation).ShouldBe((title, title, 3, 90));
        var body = frame.Find("Body")!;
        // The path "/frame/Body" starts at the root of the whole dialog, so it can reach into the
        // shared template.
        dialog.main.node.ShouldBe(body);
        // The edges are taken from the size given by the user, not from the template's own 680 by
        // 384: 400 - 10 - 30 = 360 and 200 - 20 - 40 = 140.
        body.Size.ShouldBe(new Vector2(360, 140));
        dialog.stars.ShouldBe([body.Child(0)!, body.Child(1)!]);
        // One element fills two fields: stars holds its node, marks the Group on that node.
        dialog.marks.ShouldBe([null, null, body.Child(0)!.Get<Group>()]);
        (body.Child(1)!.Active, body.Layer, frame.AnchoredPosition).ShouldBe((false, 21, new Vector2(0, 24)));
    }

    /// <summary>
    /// The three ways in which Dialog may pass its children on: as a bare use, with a child of its
    /// own, and from a use marked as the slot inside another node.
    /// </summary>
    [Theory]
    [InlineData("""<use template="ui/Frame"/>""")]
    [InlineData("""<use template="ui/Frame"><node name="Lamp"/></use>""")]
    [InlineData("""<node><use template="ui/Frame" slot="true"/></node>""")]
    public void Children_reach_the_slot_of_a_template_inside_the_template(string dialog)
    {
        Write("Frame.xml", Shared);
        Write("Dialog.xml", $"""<template path="Dialog">{dialog}</template>""");
        Write("Top.xml", """<template path="Top"><use template="Dialog"><node name="Star"/></use></template>""");
        Templates.Open(folder);
        Templates.Make("Top")!.Find("Star")!.Parent!.Name.ShouldBe("Body");
        log.ShouldBeEmpty();
    }

    [Fact]
    public void Whoever_uses_a_shared_template_is_bound_before_the_classes_inside_it()
    {
        Write("Frame.xml", Shared);
        Write(
            "Top.xml",
            """<template path="Top"><node><TemplateTests.Piece/><use template="ui/Frame" as="outer" name="Frame"/></node></template>"""
        );
        Templates.Open(folder);
        var top = Templates.Make("Top")!;
        // Both the Piece at the top and the one inside Frame have a field "outer"; the one outside
        // the shared template gets it.
        top.Get<Piece>()!.outer.ShouldBe(top.Find("Frame"));
        log.ShouldBeEmpty();
    }

    [Fact]
    public void Faults_are_lines_and_a_mark_on_the_screen()
    {
        Write(
            "Bad.xml",
            """
            <template path="Bad">
              <node size="1 x">
                <TemplateTests.Piece star="1" size="big"/><Nothing/>
                <node as="nobody"/><what/>
                <use template="None"/><use template="Bad"/>
                <node><TemplateTests.Sign/><node as="board"/></node> <node><TemplateTests.Sign/></node>
              </node>
            </template>
            """
        );
        Write("Torn.xml", "<template path=\"Torn\">\n  <node>\n</template>");
        Templates.Open(folder);
        var shown = Path.GetFileName(folder) + "/Bad.xml";
        var root = Templates.Make("Bad")!;
        log.ShouldBe(
            [
                $"{shown}(5,10): there is no template \"None\"",
                $"{shown}(5,32): template \"Bad\" uses itself or is empty",
                $"{shown}(3,48): there is no component Nothing",
                $"{shown}(4,25): there is no element <what>",
                $"{shown}(2,9): size cannot be \"1 x\"",
                $"{shown}(3,26): Piece has no field \"star\"",
                $"{shown}(3,35): Piece.size cannot be \"big\"",
                $"{shown}(4,11): no component on or above nobody has a field \"nobody\" that fits",
                $"{shown}(6,65): Sign needs \"board\", which nothing here fills",
            ],
            ignoreOrder: true
        );
        // Besides the log lines the tree holds a node that marks the fault on the screen.
        root.Find("Fault").ShouldNotBeNull();
        log.Clear();
        Templates.Make("Torn")!.GetBelow<FaultMark>()!.message.ShouldContain("Torn.xml(3,3)");
        // The damaged trees must also get through running frames without an exception.
        FrameLoop.Run(2);
    }

    [Fact]
    public void Looks_follow_width_and_language_but_not_over_code()
    {
        Write(
            "Wide.xml",
            """
            <template path="Wide">
              <group size="100 50" alpha=".5">
                <when width="1500" size="200 50" alpha="1"/> <when lang="ja ko" turn="10"/>
                <button size="60 20" caption="Label"><when width="1500" size="90 20"/><text name="Label"/></button>
              </group>
            </template>
            """
        );
        Templates.Open(folder);
        var node = Templates.Make("Wide")!;
        var touched = Templates.Make("Wide")!;
        // Code has now written the size, so the "when" for the width no longer changes it. The
        // turn was not touched and still follows the language.
        touched.Size = new(70, 70);
        Screen.Resize(1750, 750);
        Fonts.Language = "ja";
        // Nodes that already exist take up a new width or language when a frame runs.
        FrameLoop.Run(1);
        (node.Size, node.Rotation, node.Get<Group>()!.Alpha).ShouldBe((new Vector2(200, 50), 10, 1));
        (touched.Size, touched.Rotation).ShouldBe((new Vector2(70, 70), 10));
        // A copy made while the screen is wide has the right size at once, without a frame.
        Templates.Make("Wide")!.Size.X.ShouldBe(200);
        node.GetBelow<Button>()!.Node.Size.X.ShouldBe(90);
        Screen.Resize(1334, 750);
        // When the condition no longer holds, the plain attributes count again.
        FrameLoop.Run(1);
        (node.Size.X, node.Get<Group>()!.Alpha).ShouldBe((100, .5f));
    }

    [Fact]
    public void Elements_bring_their_components()
    {
        // "tiny" takes the wrapping from "small" and sets its own font size of 9; the element's
        // own 10 then wins over both styles.
        Write(
            "Styles.xml",
            """<styles><style name="small" font-size="12" wrap="true"/><style name="tiny" style="small" font-size="9"/></styles>"""
        );
        Write(
            "All.xml",
            """
            <template path="All">
              <node>
                <camera layers="Modal 0" half-height="2"/>
                <picture alpha=".25"/>
                <button color="#FF0000" alpha=".5" disabled-color="#00FF00" interactable="false"/>
                <text style="tiny" text="@OK" align="left top" font-size="10"/>
                <dropdown value="1"><entries value="@OK"/><entries value="b"/></dropdown>
                <toggle group="../Tabs" on="true"/><node name="Tabs"><ToggleGroup all-off="true"/></node>
                <slider max="5"><picture as="fill"/></slider>
                <scroll><node as="content" at="fill top"/></scroll>
                <raw uv="0 0 2 1"/> <input limit="7"><text as="label placeholder"/></input> <area/> <group/> <mask/> <quad/> <particles life="1 2" colors="#FF0000 white"/>
              </node>
            </template>
            """
        );
        Templates.Open(folder);
        var all = Templates.Make("All")!;
        log.ShouldBeEmpty();
        // The named layer 21 and the plain number 0 become bits 21 and 0 of one mask.
        all.GetBelow<Camera>()!.Layers.ShouldBe(1 << 21 | 1);
        (all.Child(1)!.Get<Picture>()!.Alpha, all.Child(1)!.Get<Picture>()!.DrawnArea).ShouldBe((.25f, default(Rect)));
        var button = all.Child(2)!;
        (button.Get<Picture>()!.Color, button.Get<Button>()!.DisabledColor, button.Get<Button>()!.Interactable).ShouldBe(
            (new Color(1, 0, 0, .5f), new Color(0, 1, 0), false)
        );
        var text = all.Child(3)!.Get<Text>()!;
        (text.Value, text.FontSize, text.Wrap, text.Align).ShouldBe(("Fine", 10, true, TextAlign.Left | TextAlign.Top));
        all.GetBelow<Dropdown>()!.entries.ShouldBe(["Fine", "b"]);
        // The path points to a sibling that stands later in the file, so references are resolved
        // only once that node exists.
        all.GetBelow<Toggle>()!.Group.ShouldBe(all.GetBelow<ToggleGroup>());
        all.GetBelow<Slider>()!.fill.ShouldNotBeNull();
        all.GetBelow<ScrollView>()!.Content.ShouldNotBeNull();
        all.GetBelow<RawPicture>()!.uvRect.Width.ShouldBe(2);
        // One "as" may list several fields, here the label and the placeholder.
        all.GetBelow<TextInput>()!.Label.ShouldNotBeNull();
    }

    [Fact]
    public void A_copy_appears_when_its_pictures_are_there()
    {
        var package = Path.Combine(folder, "a.pack");
        var writer = new PackageWriter();
        using (var picture = new SKBitmap(4, 4))
            writer.AddTexture("page", 4, 4, PackageWriter.Pack(picture));
        // The picture has 4 by 4 pixels but a stated size of 30 by 20, which the node takes on
        // before the pixels are there.
        writer.AddSprite("dot", "page", new(0, 0, 4, 4), new(30, 20), new(0, 0, 30, 20), default);
        writer.Save(package);
        Write(
            "Dot.xml",
            """<template path="Dot"><picture sprite="dot"><ClipPlayer auto="In"><clip name="In" length="9"/></ClipPlayer></picture></template>"""
        );
        Templates.Open(folder);
        Assets.Mount(Package.Open(package));
        try
        {
            // With a host set, a frame does not wait for background work, so the veiled state can
            // be observed.
            Host.Current = new WatchedHost();
            var node = Templates.Make("Dot")!;
            (node.IsVeiled, node.Size).ShouldBe((true, new Vector2(30, 20)));
            var clip = node.Get<ClipPlayer>()!;
            for (var i = 0; i < 16 && node.IsVeiled; i++)
            {
                // The clip that starts by itself must stand still at 0 while its node is veiled,
                // or its beginning would play unseen.
                clip.Current!.Time.ShouldBe(0);
                FrameLoop.Run(1);
            }
            node.IsVeiled.ShouldBeFalse();
            Host.Current = null; // now frames wait for work
            for (var i = 0; i < 3000 && Background.Pending > 0; i++)
                FrameLoop.Run(1);
            Host.Current = new WatchedHost();
            // The picture is loaded by now, so a second copy is visible from the start.
            Templates.Make("Dot")!.IsVeiled.ShouldBeFalse();
        }
        finally
        {
            // Host and assets are static, so they are put back even when an assertion fails.
            Host.Current = null;
            Assets.Reset();
        }
    }

    [Fact]
    public void Scenes_singletons_and_saved_files()
    {
        Write(
            "Loader.xml",
            """<template path="Loader" for="Loader"><node name="L"><TemplateTests.Loader/><node as="bar"/></node></template>"""
        );
        Write("Home.xml", """<scene id="SceneHome"><node name="A"/><node name="B"/></scene>""");
        // With edited set, files that change after opening are read again, on which the second
        // half of the test depends.
        Templates.Open(folder, edited: true);
        // Ties the number used by Scenes.Load to the id written in the scene file.
        Templates.RegisterScene(3, "SceneHome");
        // No template is made by hand here: its "for" attribute lets Singletons build Loader from
        // it, with bar already bound.
        Singletons.Get<Loader>().bar!.Name.ShouldBe("bar");
        Scenes.Load(3, background: true);
        FrameLoop.Run(3);
        Scenes.Get(3)!.Roots.Select(r => r.Name).ShouldBe(["A", "B"]);

        var version = Templates.VersionOf("Loader");
        Write("Loader.xml", """<template path="Loader"><node name="New"/></template>""");
        // Moves the time well ahead, because two saves in quick succession could carry times too
        // close to tell apart.
        File.SetLastWriteTimeUtc(Path.Combine(folder, "Loader.xml"), DateTime.UtcNow.AddSeconds(5));
        // The changed file is picked up while a frame runs, so this must come before Make.
        FrameLoop.Run(1);
        Templates.Make("Loader")!.Name.ShouldBe("New");
        Templates.VersionOf("Loader").ShouldNotBe(version);
    }
}

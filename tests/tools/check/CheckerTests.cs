namespace Tests.Tools;

using Check;
using Engine;
using KITRA.Network;
using Shouldly;
using Xunit;

public sealed class CheckerTests : IDisposable
{
    static readonly string[] languages = [.. Language.All.Select(language => language.Code)];

    readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public sealed class AnimationInOut : Component
    {
        void Ping() { }

        void Count(int by) { }

        [Field]
        Engine.Text? label;
        public Engine.Text? Label => label;
    }

    public sealed class Unfilled : Component, ISingleton
    {
        [Field]
        Node? bar;
        public Node? Bar => bar;
    }

    public CheckerTests()
    {
        FrameLoop.Reset();
        Log.Sink = static (_, _) => { };
    }

    public void Dispose()
    {
        FrameLoop.Reset();
        Directory.Delete(folder, true);
    }

    void Write(string name, string text)
    {
        var path = Path.Combine(folder, name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    [Fact]
    public void Every_kind_of_fault_has_its_file_and_line()
    {
        static string Row(string key, Func<string, string> text) =>
            $"{key}\t{string.Concat(languages.Select(x => text(x) + '\t'))}";
        Write(
            "texts/a.tsv",
            Row("key", x => x) + "note\n" + Row("OK", x => x == "zh" ? "" : "Yes") + "\n" + Row("NO", _ => "No")
        );
        Write(
            "client/Code.cs",
            "class Unfilled\n{\n  void Go() { yield return player.Play(\"Wait\"); }\n  string tag = \"Known\";\n  void Ask() { LocalizeManager.Get(\"OK\"); LocalizeManager.Get(\"LOST\"); Templates.Make(\"Gone\"); }\n}"
        );
        Write("client/A.xml", "<template path=\"Same\"><node/></template>");
        Write("client/B.xml", "<template path=\"Same\"><node/></template>");
        Write(
            "client/Clips.xml",
            """
            <template path="Clips">
              <node tag="Known">
                <CheckerTests.AnimationInOut/>
                <ClipPlayer auto="Missing">
                  <clip name="In" loop="true"><track node="Nobody" set="turn" keys="0 0"/></clip>
                  <clip name="Out"><track node="Label" set="Text.nothing" keys="0 0"/><event at="0" call="Ping"/><event at="0" call="Pong"/></clip>
                  <clip name="Wait" loop="true"><track set="spin" keys="0 0"/><track set="sprite" keys="0 none/here"/></clip>
                </ClipPlayer>
                <StateMachine><state name="A" clip="Lost"/></StateMachine>
                <text name="Label" text="@OK" tag="Strange"/> <text text="@GONE" layer="Nowhere"/> <text text="Letters"/> <text text="12:30"/>
                <picture sprite="no/such"/>
              </node>
            </template>
            """
        );
        Write(
            "client/Twice.xml",
            """
            <template path="Twice">
              <canvas sorting="Middle"><CheckerTests.AnimationInOut/>
                <ClipPlayer clips="Shared">
                  <clip name="Go" loop="yes"/>
                  <clip name="Go"><event at="0" call="Count" value="two"/></clip>
                </ClipPlayer>
                <StateMachine><state name="A" next="B"/></StateMachine>
                <text as="label"/>
                <text as="label"/>
                <slider alpha=".5"/> <picture alpha="half"/> <text font="Nofont"/>
                <node at="left right"/> <node at="left fill" edges="8 0 0 0"/>
              </canvas>
            </template>
            """
        );
        Write(
            "client/Shared.xml",
            "<clips path=\"Shared\">\n<clip name=\"In\"><track node=\"Frame\" set=\"turn\" keys=\"0 0\"/></clip></clips>"
        );
        foreach (var other in new[] { "engine", "server", "contract", "tools/pack", "content/tables" })
            Directory.CreateDirectory(Path.Combine(folder, other));
        var assembly = typeof(CheckerTests).Assembly;
        var faults = new Checker(Path.Combine(folder, "client"), Path.Combine(folder, "texts"), assembly)
            .Run()
            .Select(static f => f.ToString());
        faults
            .Where(static f =>
                f.StartsWith("client/Clips")
                || f.StartsWith("client/B")
                || f.StartsWith("client/Twice")
                || f.StartsWith("texts")
                || f.StartsWith("client/Code")
            )
            .ShouldBe([
                "client/B.xml(1,1): \"Same\" is in client/A.xml already",
                "client/Clips.xml(4,6): there is no clip \"Missing\" to begin with",
                "client/Clips.xml(5,8): clip \"In\" loops, but opening or closing waits for its end",
                "client/Clips.xml(5,36): there is no node \"Nobody\" below node",
                "client/Clips.xml(6,25): Label has no Text.nothing",
                "client/Clips.xml(6,103): no component of node has a method \"Pong\"",
                "client/Clips.xml(7,8): clip \"Wait\" loops, but client/Code.cs(3,15) waits for its end",
                "client/Clips.xml(7,44): a track cannot set \"spin\"",
                "client/Clips.xml(7,68): node has no picture or text to change",
                "client/Clips.xml(7,68): there is no picture \"none/here\"",
                "client/Clips.xml(9,35): there is no clip \"Lost\"",
                "client/Clips.xml(10,35): no code asks for the tag \"Strange\"",
                "client/Clips.xml(10,57): there is no text GONE",
                "client/Clips.xml(10,70): there is no layer \"Nowhere\"",
                "client/Clips.xml(10,94): \"Letters\" has no text key",
                "client/Clips.xml(11,14): there is no picture \"no/such\"",
                "client/Code.cs(1,1): the singleton Unfilled needs bar from a template, but none is for it",
                "client/Code.cs(5,64): there is no text LOST",
                "client/Code.cs(5,88): there is no template \"Gone\"",
                "client/Twice.xml(2,11): there is no sorting layer \"Middle\"",
                "client/Twice.xml(3,6): there is no node \"Frame\" below canvas, which client/Shared.xml(2,18) moves",
                "client/Twice.xml(4,23): loop cannot be \"yes\"",
                "client/Twice.xml(5,8): there are two clips \"Go\"",
                "client/Twice.xml(5,24): Count cannot take \"two\"",
                "client/Twice.xml(7,35): there is no state \"B\"",
                "client/Twice.xml(9,11): AnimationInOut.label is bound to another node already",
                "client/Twice.xml(10,13): <slider> has no attribute \"alpha\"",
                "client/Twice.xml(10,35): alpha cannot be \"half\"",
                "client/Twice.xml(10,56): there is no font \"Nofont\"",
                "client/Twice.xml(11,11): at cannot be \"left right\"",
                "client/Twice.xml(11,50): edges hold on filled axes only",
                "texts/a.tsv(2,1): OK has no text in zh",
                "texts/a.tsv(3,1): nobody asks for the text NO",
            ]);
    }

    [Fact]
    public void Pages_and_pictures_that_do_not_exist_are_told_where_they_are_named()
    {
        Write(
            "content/tables/server/notice.json",
            "{\n\"links\": [\n{ \"url\": \"{content}page/a.html?lang={lang}\", \"image\": \"a_{lang}\" } ] }"
        );
        foreach (var language in languages)
            Write($".build/content/General_img/LinkBanner/a_{language}.png", "");
        foreach (var language in languages.Where(language => language != "zh"))
            Write(
                $".build/content/page/{language}/a.html",
                language == "ko" ? "<a href=\"b.html#x\"><a href=\"https://c.example/\">" : ""
            );
        File.Delete(Path.Combine(folder, ".build/content/General_img/LinkBanner/a_ja.png"));
        var faults = new List<Fault>();
        new PageCheck(folder, faults).Run();
        faults
            .Select(static f => f.ToString())
            .ShouldBe([
                "content/tables/server/notice.json(3,1): there is no file page/zh/a.html",
                "content/tables/server/notice.json(3,1): there is no file General_img/LinkBanner/a_ja.png",
                "content/page/ko/a.md(1,1): it names b.html, which does not exist",
            ]);
    }
}

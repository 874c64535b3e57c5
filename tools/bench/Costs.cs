/*
 * Times single pieces of engine work on a headless host: frames with many hidden nodes, frames
 * with many running routines, and the opening and copying of templates. Run sets Host.Current
 * before the first part and clears it after the last. Each part builds its scene on a new canvas
 * from NewCanvas, which resets the frame loop. Figures for frames come from StepTime and those for
 * templates from Open and Copies, each as a median.
 */
namespace Bench;

using System.Collections;
using System.Diagnostics;
using System.Text;
using Engine;

/// <summary>What single parts of the engine cost, without any drawing.</summary>
static class Costs
{
    /// <summary>
    /// A template can be opened for the first time only once, so a median of first openings needs
    /// this many equal files under different names.
    /// </summary>
    const int Firsts = 9;

    sealed class Worker : Component
    {
        public static int Steps;

        /// <summary>
        /// Never ends and is resumed once a frame, so each copy adds one resumption to every frame.
        /// </summary>
        public IEnumerator Work()
        {
            while (true)
            {
                Steps++;
                yield return null;
            }
        }
    }

    public static void Run()
    {
        using var host = new HeadlessHost();
        Host.Current = host;
        HiddenNodes();
        RunningRoutines();
        LargeTemplate();
        FrameLoop.Reset();
        Host.Current = null;
    }

    static void HiddenNodes()
    {
        var canvas = NewCanvas();
        Fill(canvas, 300);
        // Has to be taken before the hidden nodes are added, because both measurements use the
        // same canvas.
        var shown = StepTime();
        var hidden = Node.Create("Hidden", canvas);
        // Switched off before it is filled, so its children are at no time shown.
        hidden.Active = false;
        Fill(hidden, 9_700);
        Report.Line("frame with 300 shown nodes", shown, "ms");
        Report.Line("frame with 300 shown and 9,700 hidden nodes", StepTime(), "ms");
    }

    static void Fill(Node parent, int count)
    {
        for (var i = 0; i < count; i++)
        {
            var node = Node.Create("Node", parent);
            node.Size = new(50);
            // A grid of 20 columns and 12 rows, 60 apart. Node 25 is in column 5 and row 1, at
            // (-300, -290). After 240 nodes the rows start over, so node 240 lies on node 0.
            node.AnchoredPosition = new(i % 20 * 60 - 600, i / 20 % 12 * 60 - 350);
            node.Add(new Picture { Color = Color.White });
        }
    }

    static void RunningRoutines()
    {
        var host = NewCanvas().Add<Worker>();
        // The same scene without routines; taking it off below leaves only what the routines add.
        var without = StepTime();
        for (var i = 0; i < 2_000; i++)
            host.StartRoutine(host.Work());
        Report.Line("2,000 running routines", StepTime() - without, "ms a frame");
    }

    static void LargeTemplate()
    {
        var folder = Directory.CreateTempSubdirectory("bench").FullName;
        try
        {
            for (var i = 0; i < Firsts; i++)
                File.WriteAllText(Path.Combine(folder, $"Large{i}.xml"), Template($"Large{i}", 300));
            // The game has shown other screens before, so its pictures and widgets are known.
            File.WriteAllText(Path.Combine(folder, "Small.xml"), Template("Small", 5));
            var canvas = NewCanvas();
            Templates.Open(folder);
            Open(canvas, "Small");
            var first = new Times();
            for (var i = 0; i < Firsts; i++)
                first.Add(Open(canvas, $"Large{i}"));
            Report.Line("template of 300 nodes, first opening", first.At(.5), "ms");
            // Openings without measuring, so that the fifty below show the settled cost.
            for (var i = 0; i < 20; i++)
                Open(canvas, "Large0");
            var again = new Times();
            for (var i = 0; i < 50; i++)
                again.Add(Open(canvas, "Large0"));
            Report.Line("template of 300 nodes, opened again", again.At(.5), "ms");
            Report.Line("300 copies of a list row of 6 nodes", Copies(canvas), "ms");
        }
        finally
        {
            Directory.Delete(folder, true);
        }
    }

    /// <summary>
    /// Clones one row made beforehand. The list is created before the clock starts and destroyed
    /// after it stops, so only the 300 clones are timed. "Small" has one row of five nodes, which
    /// with its root makes the six in the report.
    /// </summary>
    static double Copies(Node canvas)
    {
        var row = Templates.Make("Small", canvas)!;
        var times = new Times();
        for (var i = 0; i < 20; i++)
        {
            var list = Node.Create("List", canvas);
            var start = Stopwatch.GetTimestamp();
            for (var k = 0; k < 300; k++)
                row.Clone(list);
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            list.Destroy();
        }
        return times.At(.5);
    }

    /// <summary>
    /// The time includes one frame after the making, so work the engine puts off until that frame
    /// is counted too. Destroying comes after the clock is read.
    /// </summary>
    static double Open(Node canvas, string path)
    {
        var start = Stopwatch.GetTimestamp();
        var made = Templates.Make(path, canvas) ?? throw new InvalidOperationException("the template was not made");
        FrameLoop.Run(1);
        var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        made.Destroy();
        return time;
    }

    /// <summary>Rows as dialogs have them: a panel with an icon, a label and a button.</summary>
    static string Template(string path, int nodes)
    {
        var xml = new StringBuilder(
            $"<template path=\"{path}\"><node name=\"{path}\" at=\"fill\"><VerticalGroup spacing=\"8\"/>"
        );
        // Each row is five nodes: the panel, the icon, the label, the button and the button's own
        // label. So 300 gives 60 rows, and the root comes on top.
        for (var i = 0; i < nodes / 5; i++)
            xml.Append(
                $"""
                <picture name="Row" sprite="parts/tile" draw="slice" size="600 56">
                  <picture sprite="icons/star-on" at="left" size="40 40"/>
                  <text text="Row {i}" font-size="22" at="fill" edges="72 0 16 0"/>
                  <button sprite="parts/tile" at="right" size="120 40"><text text="Take" at="fill" font-size="18"/></button>
                </picture>
                """
            );
        return xml.Append("</node></template>").ToString();
    }

    static Node NewCanvas()
    {
        FrameLoop.Reset();
        var camera = Node.Create("Camera").Add<Camera>();
        var node = new Node("Canvas");
        node.Add<Canvas>().Camera = camera;
        Scenes.Active.Add(node);
        return node;
    }

    /// <summary>
    /// Runs 200 frames for the scene to settle, then gives the median of the next 400, which a few
    /// frames with a garbage collection hardly move.
    /// </summary>
    static double StepTime()
    {
        for (var i = 0; i < 200; i++)
            FrameLoop.Run(1);
        var times = new Times();
        for (var i = 0; i < 400; i++)
        {
            var start = Stopwatch.GetTimestamp();
            FrameLoop.Run(1);
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        return times.At(.5);
    }
}

namespace KITRA.Debug;

using System.Globalization;

public sealed partial class Drive
{
    Measurement? measurement;
    (double Median, double Processor)? titleCost;
    readonly List<double> loudness = [];

    /// <summary>Measures the resting title, which is the unit of all frame costs.</summary>
    IEnumerator MeasureTitle(DriveStep s)
    {
        for (var wait = Await(static () => new Shown().Find("Start") != null ? null : "this is not the title"); wait.MoveNext(); )
            yield return null;
        yield return Frames(150);
        measurement = new(s);
        yield return Frames(240);
        titleCost = (measurement.Median, measurement.Processor);
        Console.WriteLine(
            string.Create(
                CultureInfo.InvariantCulture,
                $"figures of the title: usual frame {measurement.Median:0.00} ms, processor {measurement.Processor:0.0} ms"
            )
        );
        measurement = null;
    }

    IEnumerator BeginMeasuring(DriveStep s)
    {
        if (s[0] == "memory")
            yield return CollectGarbage();
        measurement = new(s);
    }

    IEnumerator EndMeasuring()
    {
        if (measurement == null)
            throw new DriveException("nothing is being measured");
        if (measurement.Kind == "memory")
            yield return CollectGarbage();
        Console.WriteLine(measurement.Describe(titleCost, loudness));
        measurement = null;
    }

    /// <summary>So that memory figures tell what is held, not when the collector last ran.</summary>
    static IEnumerator CollectGarbage()
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        yield return null;
    }

    /// <summary>Turns the wheel down by so many notches and up again, as a player who skims a list.</summary>
    static IEnumerator Skim(DriveStep s)
    {
        const int pause = 9;
        var shown = new Shown();
        var at = shown.Centre(shown.Find(s[0]) ?? throw new DriveException($"{s[0]} is not shown"));
        var notches = (int)s.Number(1);
        Engine.DeviceState.PointerMove(at.X, at.Y);
        for (var frame = 0; frame < 2 * notches * pause; frame++)
        {
            if (frame % pause == 0)
                Engine.DeviceState.Wheel(at.X, at.Y, frame < notches * pause ? -1 : 1);
            yield return null;
        }
    }

    /// <summary>Turns so many pages with a button and looks at each for a moment.</summary>
    IEnumerator Leaf(DriveStep s)
    {
        const int look = 40;
        for (var page = 0; page < s.Number(1); page++)
        {
            yield return Press(s[0], 0);
            yield return Frames(look);
        }
    }
}

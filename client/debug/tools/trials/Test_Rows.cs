/*
 * Fills one of each kind of row, and lets the button, dropdown, input and toggle report through
 * one shared text. The stopwatch button starts a routine that times a frame and a longer wait
 * through DebugStopWatch.
 */
namespace KITRA.Debug;

/// <summary>One of each row of a debug menu, and two stopwatches.</summary>
public sealed class Test_Rows : UIBase
{
    public required DebugButton watches;
    public required DebugDropdown choice;
    public required DebugInput words;
    public required DebugToggle light;
    public required DebugTimeInputItem time;
    public required DebugText outcome;

    protected override void OnCreate()
    {
        string[] drinks = ["Tea", "Cocoa", "Lemonade"];
        watches.Set("Stopwatches", () => StartRoutine(Measure()), "");
        choice.Set("Drink", drinks, index => outcome.Set(drinks[index], 0), 0);
        // False keeps the button, so the text is reported on a click and not with every edit.
        words.Set("Words", text => outcome.Set(text, 0), false, "Encore");
        light.Set("Light", isOn => outcome.Set(isOn ? "on" : "off", 0), false);
        time.Set(null);
    }

    IEnumerator Measure()
    {
        DebugStopWatch.Reset();
        DebugStopWatch.Start("frame");
        DebugStopWatch.Start("second");
        yield return null;
        DebugStopWatch.Stop("frame");
        // Both watches started together, so "second" also includes the frame waited for above.
        yield return Wait.Seconds(1);
        DebugStopWatch.Stop("second");
        DebugStopWatch.Print();
        outcome.Set("The report is on the console.", 0);
    }
}

namespace KITRA.Debug;

using System.Collections.Concurrent;

/// <summary>Collects the warnings and errors logged during a drive, except those the drive said it expects.</summary>
sealed class Faults
{
    /// <summary>What the machine lacks is no fault of the game.</summary>
    static readonly string[] AboutTheMachine = ["no sound card", "is not on this system", "no program opens addresses here"];

    readonly ConcurrentQueue<string> logged = new();
    readonly List<string> expected = [];
    readonly List<string> tolerated = [.. AboutTheMachine];

    public Faults()
    {
        var print = Log.Sink;
        Log.Sink = (level, line) =>
        {
            print(level, line);
            if (level >= LogLevel.Warning)
                logged.Enqueue(line);
        };
    }

    /// <summary>Allows one line that contains the text.</summary>
    public void Expect(string text) => expected.Add(text);

    /// <summary>Allows every line that contains the text.</summary>
    public void Tolerate(string text) => tolerated.Add(text);

    /// <summary>Fails the step if an unexpected line was logged since the last call.</summary>
    public void ThrowIfLogged()
    {
        while (logged.TryDequeue(out var line))
            if (!TryAllow(line))
                throw new DriveException($"logged: {line.Split('\n')[0]}");
    }

    public bool IsExpected(string line) => expected.Exists(line.Contains);

    /// <summary>Uses up the allowance that covers the line.</summary>
    public bool TryAllow(string line)
    {
        if (tolerated.Exists(line.Contains))
            return true;
        var index = expected.FindIndex(line.Contains);
        if (index >= 0)
            expected.RemoveAt(index);
        return index >= 0;
    }
}

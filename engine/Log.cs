namespace Engine;

/// <summary>Where the engine reports what went wrong; a line is never a crash.</summary>
public static class Log
{
    static readonly HashSet<string> once = [];

    /// <summary>Where the content that this thread reads was written: reported faults begin with it.</summary>
    [ThreadStatic]
    internal static string? Place;

    /// <summary>Receives every line; the hosts print it, tests collect it.</summary>
    public static Action<LogLevel, string> Sink { get; set; } = Print;

    public static void Info(string text) => Sink(LogLevel.Info, text);

    public static void Warn(string text) => Sink(LogLevel.Warning, text);

    public static void Error(string text) => Sink(LogLevel.Error, text);

    public static void Error(string where, Exception e) => Sink(LogLevel.Error, $"{where}: {e}");

    /// <summary>For faults that would repeat each frame or for each copy.</summary>
    public static void Once(string text)
    {
        if (IsNew(text))
            Warn(Place == null ? text : $"{Place}: {text}");
    }

    /// <summary>For code that runs each frame and may fail in each of them.</summary>
    internal static void ErrorOnce(string where, Exception e)
    {
        if (IsNew($"{where}: {e}"))
            Error(where, e);
    }

    static bool IsNew(string text)
    {
        lock (once)
            return once.Add(text);
    }

    internal static void Reset()
    {
        lock (once)
            once.Clear();
        Sink = Print;
    }

    static void Print(LogLevel level, string text)
    {
        if (level > LogLevel.Info)
            try
            {
                Console.Error.WriteLine(text);
            }
            catch (IOException)
            {
                // It goes to a file on a full disk: the game goes on without it.
            }
    }
}

public enum LogLevel
{
    Info,
    Warning,
    Error,
}

namespace GameServer;

/// <summary>
/// Reports faults of the server, the same one once an hour: whoever makes calls fail must not fill the disk with it. Bodies
/// are never reported: they hold codes and passwords.
/// </summary>
sealed class ErrorLog(Action<string> report, ServerClock clock) : ILoggerProvider, ILogger
{
    const int MostAnHour = 100;

    readonly HashSet<string> told = [];
    DateTimeOffset end;

    /// <param name="fault">What tells it from others.</param>
    /// <param name="text">What is reported of it.</param>
    public void Report(string fault, string text)
    {
        lock (told)
        {
            if (clock.Now >= end)
            {
                told.Clear();
                end = clock.Now.AddHours(1);
            }
            if (told.Count >= MostAnHour || !told.Add(fault))
                return;
        }
        report($"[server] {text}");
    }

    /// <summary>Lines tell their time, as they may go into a file. On a full disk they are lost, which must not end the server.</summary>
    public static void Print(string text)
    {
        try
        {
            Console.Error.WriteLine(FormattableString.Invariant($"{TimeProvider.System.GetLocalNow():yyyy-MM-dd HH:mm} {text}"));
        }
        catch (IOException) { }
    }

    public ILogger CreateLogger(string category) => this;

    public IDisposable? BeginScope<T>(T state)
        where T : notnull => null;

    public bool IsEnabled(LogLevel level) => level >= LogLevel.Error;

    // The texts of one fault differ, as they name the connection or hold what the caller has sent.
    public void Log<T>(LogLevel level, EventId id, T state, Exception? failure, Func<T, Exception?, string> text) =>
        Report($"{id} {failure?.GetType()} {failure?.StackTrace}", $"{text(state, failure)} {failure}");

    public void Dispose() { }
}

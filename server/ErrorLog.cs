namespace GameServer;

/// <summary>Faults of the server go to the error stream. Bodies never do: they hold codes and passwords.</summary>
sealed class ErrorLog : ILoggerProvider, ILogger
{
    public ILogger CreateLogger(string category) => this;

    public IDisposable? BeginScope<T>(T state)
        where T : notnull => null;

    public bool IsEnabled(LogLevel level) => level >= LogLevel.Error;

    public void Log<T>(LogLevel level, EventId id, T state, Exception? failure, Func<T, Exception?, string> text) =>
        Console.Error.WriteLine($"[server] {text(state, failure)} {failure}");

    public void Dispose() { }
}

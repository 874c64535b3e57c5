namespace GameServer;

/// <summary>Reports faults of the server. Bodies are never reported: they hold codes and passwords.</summary>
sealed class ErrorLog(Action<string> report) : ILoggerProvider, ILogger
{
    public ILogger CreateLogger(string category) => this;

    public IDisposable? BeginScope<T>(T state)
        where T : notnull => null;

    public bool IsEnabled(LogLevel level) => level >= LogLevel.Error;

    public void Log<T>(LogLevel level, EventId id, T state, Exception? failure, Func<T, Exception?, string> text) =>
        report($"[server] {text(state, failure)} {failure}");

    public void Dispose() { }
}

namespace Engine;

/// <summary>One piece of background work. Main thread code polls <see cref="IsFinished"/>; a failure also finishes it.</summary>
public class BackgroundWork : IOperation
{
    public bool IsFinished { get; internal set; }

    /// <summary>What the work threw, null if it went well. Read it once the work has finished.</summary>
    public Exception? Error { get; internal set; }

    internal Action? Callback { get; init; }

    internal void RunCallback()
    {
        try
        {
            Callback?.Invoke();
        }
        catch (Exception e)
        {
            Error = e;
            Log.Error("Background.Post", e);
        }
    }
}

/// <summary>Background work with a result, which is the type's default value after a failure.</summary>
public sealed class BackgroundWork<T> : BackgroundWork
{
    public T? Result { get; internal set; }
}

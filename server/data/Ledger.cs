using System.Threading.Channels;

namespace GameServer;

/// <summary>
/// One thread owns the accounts. It takes all waiting work together, each piece in a savepoint of its own, and
/// writes them to disk with a single commit; nobody hears of a result before it is on disk.
/// </summary>
sealed class Ledger : IAsyncDisposable
{
    const int MostAtOnce = 64;

    readonly Channel<Work> waiting = Channel.CreateUnbounded<Work>(new() { SingleReader = true });
    readonly Database database;
    readonly Thread thread;
    readonly TaskCompletionSource ended = new(TaskCreationOptions.RunContinuationsAsynchronously);

    public Ledger(Database database)
    {
        this.database = database;
        thread = new Thread(Loop) { Name = "server ledger", IsBackground = true };
        thread.Start();
    }

    public Task<T> Run<T>(Func<Database, T> action)
    {
        var work = new Work<T>(action);
        if (!waiting.Writer.TryWrite(work)) throw new ObjectDisposedException(nameof(Ledger));
        return work.Result.Task;
    }

    void Loop()
    {
        var batch = new List<Work>(MostAtOnce);
        while (waiting.Reader.WaitToReadAsync().AsTask().GetAwaiter().GetResult())
        {
            while (batch.Count < MostAtOnce && waiting.Reader.TryRead(out var next)) batch.Add(next);
            try
            {
                database.Run("BEGIN IMMEDIATE");
                foreach (var work in batch) Try(work);
                database.Run("COMMIT");
                foreach (var work in batch) work.Tell();
            }
            catch (Exception failure)
            {
                try { database.Run("ROLLBACK"); } catch (Exception) { /* nothing was open */ }
                foreach (var work in batch) work.Fail(failure);
            }
            batch.Clear();
        }
        database.Dispose();
        ended.SetResult();
    }

    void Try(Work work)
    {
        database.Run("SAVEPOINT work");
        work.Do(database);
        if (work.Failure != null) database.Run("ROLLBACK TO work");
        database.Run("RELEASE work");
    }

    public async ValueTask DisposeAsync()
    {
        waiting.Writer.TryComplete();
        await ended.Task;
    }

    abstract class Work
    {
        public Exception? Failure { get; protected set; }
        public abstract void Do(Database database);
        public abstract void Tell();
        public abstract void Fail(Exception failure);
    }

    sealed class Work<T>(Func<Database, T> action) : Work
    {
        public readonly TaskCompletionSource<T> Result = new(TaskCreationOptions.RunContinuationsAsynchronously);
        T? value;

        public override void Do(Database database)
        {
            try { value = action(database); }
            catch (Exception failure) { Failure = failure; }
        }

        public override void Tell()
        {
            if (Failure != null) Result.TrySetException(Failure);
            else Result.TrySetResult(value!);
        }

        public override void Fail(Exception failure) => Result.TrySetException(failure);
    }
}

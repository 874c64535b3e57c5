namespace GameServer;

using System.Collections.Concurrent;
using System.Threading.Channels;

/// <summary>
/// One thread writes the accounts. It takes one waiting piece of work of each caller together, each in a savepoint of its
/// own, and writes them to disk with a single commit; nobody hears of a result before it is on disk.
/// </summary>
sealed class Ledger : IAsyncDisposable
{
    /// <summary>The caller of work that belongs to no player.</summary>
    public const string Server = "";

    const int MostAtOnce = 64;

    readonly Channel<Work> waiting = Channel.CreateUnbounded<Work>(new() { SingleReader = true });
    readonly string folder;
    readonly IDisposable claim;
    readonly Database database;
    readonly ConcurrentBag<Database> readers = [];
    readonly TaskCompletionSource ended = new(TaskCreationOptions.RunContinuationsAsynchronously);

    public Ledger(string folder, bool expectsAccounts = false)
    {
        this.folder = folder;
        claim = FolderClaim.Take(folder);
        try
        {
            var backups = new Backups(folder);
            backups.ThrowIfAccountsAreGone(expectsAccounts);
            TransferFile.ForgetArrived(folder);
            database = Database.Open(folder);
            Schema.Update(database, done => backups.SaveBeforeUpdate(database, done));
            if (expectsAccounts)
                backups.ThrowIfCopyIsAhead(database);
        }
        catch
        {
            database?.Dispose();
            claim.Dispose();
            throw;
        }
        new Thread(Loop) { Name = "server ledger", IsBackground = true }.Start();
    }

    /// <summary>Runs an action that only reads, side by side with others, on one unchanging view of the accounts.</summary>
    public T Read<T>(Func<Database, T> action)
    {
        if (!readers.TryTake(out var reader))
            reader = Database.OpenReader(folder);
        reader.Run("BEGIN");
        try
        {
            return action(reader);
        }
        finally
        {
            reader.Run("COMMIT");
            readers.Add(reader);
        }
    }

    /// <summary>Runs an action that may write when its caller's turn comes.</summary>
    public Task<T> Run<T>(string caller, Func<Database, T> action)
    {
        var work = new Work<T>(caller, action);
        if (!waiting.Writer.TryWrite(work))
            throw new ObjectDisposedException(nameof(Ledger));
        return work.Result.Task;
    }

    void Loop()
    {
        var turns = new Turns<Work>();
        var batch = new List<Work>(MostAtOnce);
        while (!turns.IsEmpty || waiting.Reader.WaitToReadAsync().AsTask().GetAwaiter().GetResult())
        {
            while (waiting.Reader.TryRead(out var next))
                turns.Add(next.Caller, next);
            batch.AddRange(turns.TakeRound(MostAtOnce));
            try
            {
                database.Run("BEGIN IMMEDIATE");
                foreach (var work in batch)
                    Try(work);
                database.Run("COMMIT");
                foreach (var work in batch)
                    work.Tell();
            }
            catch (Exception failure)
            {
                try
                {
                    database.Run("ROLLBACK");
                }
                catch (Exception)
                { /* nothing was open */
                }
                foreach (var work in batch)
                    work.Fail(failure);
            }
            batch.Clear();
        }
        foreach (var reader in readers)
            reader.Dispose();
        database.Dispose();
        claim.Dispose();
        ended.SetResult();
    }

    void Try(Work work)
    {
        database.Run("SAVEPOINT work");
        work.Do(database);
        // After such a failure SQLite may have ended the whole transaction, and its savepoint with it.
        if (work.Failure is Microsoft.Data.Sqlite.SqliteException && StorageException.From(work.Failure, folder) is { } trouble)
            throw trouble;
        if (work.Failure != null)
            database.Run("ROLLBACK TO work");
        database.Run("RELEASE work");
    }

    public async ValueTask DisposeAsync()
    {
        waiting.Writer.TryComplete();
        await ended.Task;
    }

    abstract class Work(string caller)
    {
        public string Caller => caller;
        public Exception? Failure { get; protected set; }
        public abstract void Do(Database database);
        public abstract void Tell();
        public abstract void Fail(Exception failure);
    }

    sealed class Work<T>(string caller, Func<Database, T> action) : Work(caller)
    {
        public readonly TaskCompletionSource<T> Result = new(TaskCreationOptions.RunContinuationsAsynchronously);
        T? value;

        public override void Do(Database database)
        {
            try
            {
                value = action(database);
            }
            catch (Exception failure)
            {
                Failure = failure;
            }
        }

        public override void Tell()
        {
            if (Failure != null)
                Result.TrySetException(Failure);
            else
                Result.TrySetResult(value!);
        }

        public override void Fail(Exception failure) => Result.TrySetException(failure);
    }
}

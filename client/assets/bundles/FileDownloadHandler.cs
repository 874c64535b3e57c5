namespace AssetBundles;

using System.Security.Cryptography;

/// <summary>Streams a download into a file beside its target, which takes the target's place once all of it is there.</summary>
sealed class FileDownloadHandler(string path, bool notesHash) : DownloadHandler
{
    static int count;

    readonly IncrementalHash content = IncrementalHash.CreateHash(HashAlgorithmName.MD5);

    // What a killed game left behind is removed at a later start, as all files of this ending are.
    readonly string aside = $"{path}.{Interlocked.Increment(ref count)}{Files.Unfinished}";
    FileStream? file;
    volatile bool isDiscarded;

    /// <summary>The file could not be written: a full disk, or a folder that is not ours.</summary>
    public bool IsDiskFull { get; private set; }

    public override bool Receive(byte[] data, int length)
    {
        content.AppendData(data, 0, length);
        return !isDiscarded && Try(() => Open().Write(data, 0, length));
    }

    // An empty file has never been opened. Onto the disk, or after a power cut the hash could vouch for a hollow file.
    public override void Complete() => Try(() => Open().Flush(flushToDisk: true));

    public override void Close() => Try(() => file?.Dispose());

    /// <summary>Puts the whole file in place, then the hash beside it: only a whole one is ever trusted.</summary>
    public bool Install() =>
        Try(() =>
        {
            Files.Delete(path + WWW.HashEnding); // it must never vouch for another content
            Files.Replace(path, aside);
            // Not the one that the server's list tells: all servers' games share the cache, and another server would be believed.
            if (notesHash)
                File.WriteAllText(path + WWW.HashEnding, Convert.ToHexStringLower(content.GetHashAndReset()));
            FullDisk.Forget();
        });

    /// <summary>Removes what did not take the target's place.</summary>
    public void Discard()
    {
        isDiscarded = true;
        Files.Delete(aside);
    }

    FileStream Open()
    {
        if (file != null)
            return file;
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        file = new FileStream(aside, FileMode.Create, FileAccess.Write, FileShare.Delete, bufferSize: 0);
        return file;
    }

    bool Try(Action write)
    {
        try
        {
            write();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Once($"{path} cannot be written: {e.Message}");
            IsDiskFull = true;
        }
        return !IsDiskFull;
    }
}

namespace VemraUtil;

using System.Text;

/// <summary>A record kept as one enciphered file.</summary>
public abstract class LocalSaveData
{
    public enum Status
    {
        Success,
        Failed,
        FileNotFound,
        FailedDeserialize,
    }

    public abstract string TDESKEY { get; }
    public abstract string SavePath { get; }
    public string FileName { get; set; } = "";

    /// <summary>The text last read or written.</summary>
    public string CacheJson { get; set; } = "";

    const int MostTries = 20,
        MillisecondsBetweenTries = 50;

    /// <summary>Another program, such as a virus scanner, keeps the file from being read. The next save keeps it as ".held".</summary>
    public bool IsHeld { get; private set; }

    /// <summary>A damaged file changes nothing; it is kept as ".broken", so that the next save does not destroy it.</summary>
    public virtual int Load()
    {
        IsHeld = false;
        for (var tries = 1; ; tries++)
        {
            if (!File.Exists(SavePath))
                return (int)Status.FileNotFound;
            try
            {
                return (int)(Files.Read(SavePath, Take) ? Status.Success : Status.Failed);
            }
            catch (IOException) when (tries < MostTries)
            {
                Thread.Sleep(MillisecondsBetweenTries);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Error($"{GetType().Name} cannot be read", e);
                IsHeld = true;
                return (int)Status.Failed;
            }
        }

        bool Take(byte[] bytes)
        {
            CacheJson = Encoding.UTF8.GetString(Crypt.TripleDES.Decrypt(TDESKEY, bytes));
            Json.ReadInto(CacheJson, this);
            return true;
        }
    }

    public virtual int Save()
    {
        CacheJson = Json.Write(this);
        newest++;
        return Write(CacheJson, newest);
    }

    readonly Lock gate = new();
    int newest,
        written;
    bool isDue;

    /// <summary>Some of what was to be saved is not on the disk yet.</summary>
    protected bool IsUnsaved => isDue || Volatile.Read(ref written) < newest;

    /// <summary>Saves with the next frame and without holding it up, once for all who ask until then.</summary>
    public void SaveSoon()
    {
        if (isDue)
            return;
        isDue = true;
        Background.Post(() =>
        {
            if (!isDue)
                return;
            isDue = false;
            var text = Json.Write(this);
            CacheJson = text;
            var number = ++newest;
            Background.Run(() =>
            {
                Write(text, number);
            });
        });
    }

    int Write(string text, int number)
    {
        lock (gate)
            try
            {
                if (number < written)
                    return (int)Status.Success; // a newer one was quicker
                // What could not be read could not be copied either.
                if (IsHeld && File.Exists(SavePath))
                    File.Move(SavePath, SavePath + ".held", overwrite: true);
                IsHeld = false;
                Files.Write(SavePath, Crypt.TripleDES.Encrypt(TDESKEY, text));
                written = number;
                return (int)Status.Success;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Error($"{GetType().Name} cannot be saved", e);
                return (int)Status.Failed;
            }
    }

    public void Delete()
    {
        lock (gate)
        {
            isDue = false;
            written = ++newest;
            Files.Delete(SavePath);
        }
    }
}

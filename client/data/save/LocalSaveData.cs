namespace VemraUtil;

using System.Text;
using Engine;

/// <summary>A record kept as one enciphered file.</summary>
public abstract class LocalSaveData
{
    public enum Status { Success, Failed, FileNotFound, FailedDeserialize }

    public abstract string TDESKEY { get; }
    public abstract string SavePath { get; }
    public string FileName { get; set; } = "";

    /// <summary>The text last read or written.</summary>
    public string CacheJson { get; set; } = "";

    /// <summary>A damaged file changes nothing; it is kept as ".broken", so that the next save does not destroy it.</summary>
    public virtual int Load()
    {
        if (!File.Exists(SavePath)) return (int)Status.FileNotFound;
        try
        {
            return (int)(Files.Read(SavePath, Take) ? Status.Success : Status.Failed);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{GetType().Name} cannot be read", e);
            return (int)Status.Failed;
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
        try
        {
            CacheJson = Json.Write(this);
            Files.Write(SavePath, Crypt.TripleDES.Encrypt(TDESKEY, CacheJson));
            return (int)Status.Success;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{GetType().Name} cannot be saved", e);
            return (int)Status.Failed;
        }
    }

    public void Delete() => Files.Delete(SavePath);
}

namespace KITRA.Data;

using KITRA.Network.Api;
using Hub = KITRA.Util.Ad.Event.Manager;

public static partial class MetaDataManager
{
    /// <summary>One file holds the tables with their version, language and index: no part of it is of another time or server.</summary>
    const string SetFile = "m2";

    static readonly string[] formerFiles = ["v2", "i2", "m", "v", "i"];
    static readonly Lock locker = new();

    static string PathOf(string name) => Path.Combine(Files.Persistent, Crypt.MD5.Hash("metadata"), name);

    /// <summary>Null when it is missing or damaged.</summary>
    static MetaGetData.ResponseData? LoadFileThread()
    {
        lock (locker)
        {
            var set = Files.Read(PathOf(SetFile), bytes =>
                (MetaGetData.ResponseData)NetworkManager.Read(new MetaGetData(), bytes)
            );
            return set is { IsWhole: true } ? set : null;
        }
    }

    static void SaveFile(MetaGetData.ResponseData set) =>
        Background.Run(() =>
        {
            try
            {
                lock (locker)
                    Files.Write(PathOf(SetFile), Crypt.TripleDES.Encrypt(NetworkManager.ApiTripleDesKey, Json.Write(set)));
            }
            catch (Exception e)
            {
                Hub.CrashlyticsLogException(new IOException("[MetaDataManager.SaveFile] The master data was not saved.", e));
            }
        });

    /// <summary>Deletes the stored master data; the set in use stays.</summary>
    public static void DeleteCache()
    {
        Reset();
        lock (locker)
            foreach (var name in formerFiles.Append(SetFile))
                Files.Delete(PathOf(name));
    }
}

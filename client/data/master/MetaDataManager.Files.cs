namespace KITRA.Data;

using KITRA.Network.Api;
using Hub = KITRA.Util.Ad.Event.Manager;

public static partial class MetaDataManager
{
    static readonly Lock locker = new();

    static string Folder => Path.Combine(Files.Persistent, Crypt.MD5.Hash("metadata"));

    /// <summary>
    /// One file holds the tables with their version, language and index: no part of it is of another time. Each server has its own,
    /// as another one could pass its tables off under the same version.
    /// </summary>
    static string SetFile =>
        Path.Combine(Folder, Platform.Account.Server is { Length: > 0 } shared ? "m2" + Crypt.MD5.Hash(shared) : "m2");

    /// <summary>Null when it is missing or damaged.</summary>
    static MetaGetData.ResponseData? LoadFileThread()
    {
        lock (locker)
        {
            var set = Files.Read(SetFile, bytes => (MetaGetData.ResponseData)NetworkManager.Read(new MetaGetData(), bytes));
            return set is { IsWhole: true } ? set : null;
        }
    }

    static void SaveFile(MetaGetData.ResponseData set) =>
        Background.Run(() =>
        {
            try
            {
                lock (locker)
                    Files.Write(SetFile, Crypt.TripleDES.Encrypt(NetworkManager.ApiTripleDesKey, Json.Write(set)));
            }
            catch (Exception e)
            {
                Hub.CrashlyticsLogException(new IOException("[MetaDataManager.SaveFile] The master data was not saved.", e));
            }
        });

    /// <summary>Deletes the stored master data of all servers; the set in use stays.</summary>
    public static void DeleteCache()
    {
        Reset();
        lock (locker)
            if (Directory.Exists(Folder))
                foreach (var file in Directory.GetFiles(Folder))
                    Files.Delete(file);
    }
}

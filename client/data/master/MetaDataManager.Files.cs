namespace KITRA.Data;

using Engine;
using KITRA.Network;
using KITRA.Network.Api;
using KITRA.Network.Response;
using Hub = KITRA.Util.Ad.Event.Manager;

public static partial class MetaDataManager
{
    const string SetFile = "m2",
        VersionFile = "v2",
        IndexFile = "i2";

    static readonly Lock locker = new();
    static bool bVersionLoaded;
    static LanguageId localLanguageId;
    static string localVersion = "";

    static string PathOf(string name) => Path.Combine(Files.Persistent, Crypt.MD5.Hash("metadata"), name);

    static bool IsNeedMetaInfo(string version, LanguageId language)
    {
        if (!File.Exists(PathOf(SetFile)) || !File.Exists(PathOf(IndexFile)) || !File.Exists(PathOf(VersionFile)))
            return true;
        if (!bVersionLoaded)
            ReadVersion();
        return localLanguageId != language || string.CompareOrdinal(localVersion, version) < 0;
    }

    /// <summary>A file that another program holds counts as an old version: everything is then compared with the server.</summary>
    static void ReadVersion()
    {
        var lines = Array.Empty<string>();
        try
        {
            lock (locker)
                lines = File.ReadAllText(PathOf(VersionFile)).Split('\n');
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Hub.CrashlyticsReport(new IOException("[MetaDataManager.ReadVersion] The version was not read.", e));
        }
        if (!Enum.TryParse(lines.ElementAtOrDefault(0), out localLanguageId) || !Enum.IsDefined(localLanguageId))
            localLanguageId = 0;
        localVersion = lines.ElementAtOrDefault(1) ?? "";
        bVersionLoaded = true;
    }

    /// <summary>The stored set with its length in bytes, and the index it was made from; what is missing or damaged is null.</summary>
    static (MetaGetData.ResponseData? Set, Meta? Index, long Length) ReadFiles()
    {
        lock (locker)
        {
            var set = LoadFileThread();
            return (set, LoadMetaInfoFileThread(), set == null ? 0 : new FileInfo(PathOf(SetFile)).Length);
        }
    }

    static MetaGetData.ResponseData? LoadFileThread()
    {
        var set = Files.Read(PathOf(SetFile), bytes => (MetaGetData.ResponseData)NetworkManager.Read(new MetaGetData(), bytes));
        return set is { IsWhole: true } ? set : null;
    }

    static Meta? LoadMetaInfoFileThread() =>
        Files.Read(PathOf(IndexFile), bytes => ((MetaGetInfo.ResponseData)NetworkManager.Read(new MetaGetInfo(), bytes)).meta);

    /// <summary>
    /// Saves on a worker, the set first: a save that is cut off leaves an old version or index, and the next start
    /// fetches once more what it may already have.
    /// </summary>
    static void SaveFile(Func<byte[]> set, LanguageId language, string version)
    {
        var index = metaGetInfoApi?.RawDatas;
        localLanguageId = language;
        localVersion = version;
        bVersionLoaded = true;
        Save(() => SaveFileThread(set(), language, version, index));
    }

    static void SaveFileThread(byte[] set, LanguageId language, string version, byte[]? index)
    {
        Files.Write(PathOf(SetFile), set);
        SaveVersionLanguageThread(language, version);
        if (index != null)
            Files.Write(PathOf(IndexFile), index);
    }

    static void SaveVersionLanguage(LanguageId language, string version) =>
        Save(() => SaveVersionLanguageThread(language, version));

    static void SaveVersionLanguageThread(LanguageId language, string version) =>
        Files.WriteText(PathOf(VersionFile), $"{language}\n{version}");

    static void Save(Action write) =>
        Background.Run(() =>
        {
            try
            {
                lock (locker)
                    write();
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
        {
            foreach (var name in new[] { SetFile, VersionFile, IndexFile, "m", "v", "i" })
                Files.Delete(PathOf(name));
        }
    }
}

namespace KITRA.Data;

using System.Collections;
using Engine;
using KITRA.Network;
using KITRA.Network.Api;

/// <summary>Keeps the master data equal to the server's and fetches only the sections that changed.</summary>
public static partial class MetaDataManager
{
    static object? running;

    /// <summary>The server's index of this synchronisation, null while there was no need to ask.</summary>
    static MetaGetInfo? metaGetInfoApi;

    public static bool IsLoadNow => running != null;

    /// <summary>The version in use; every request carries it.</summary>
    public static string CdnVersion { get; private set; } = "";

    /// <summary>Brings the master data up to date. Without a version that of the content counts.</summary>
    public static IEnumerator Load(bool bForceRequest, string overwriteVersion)
    {
        yield return Wait.While(() => IsLoadNow);
        var me = new object();
        running = me;
        try
        {
            yield return Synchronise(
                bForceRequest,
                overwriteVersion != "" ? overwriteVersion : ServerConfig.Version,
                SaveData.Language
            );
            CardDataManager.Reset();
            MovieDataManager.Reset();
            DressupCollectionManager.CheckMaster();
        }
        finally
        {
            if (running == me)
                running = null;
        }
    }

    static IEnumerator Synchronise(bool force, string version, LanguageId language)
    {
        metaGetInfoApi = null;
        if (force || IsNeedMetaInfo(version, language))
            yield return RequestMetaInfo(language, version);

        var files = Background.Run(ReadFiles);
        yield return Wait.Until(() => files.IsFinished);
        var (kept, index, length) = files.Result;
        if (kept != null)
            NetworkManager.AddNetworkLog(
                $"metadata laoded. version local={localVersion} server={ServerConfig.Version} len={length}"
            );
        if ((kept == null || index == null) && metaGetInfoApi == null)
            yield return RequestMetaInfo(language, version);

        if (metaGetInfoApi != null)
            version = CdnVersion;
        var changes = metaGetInfoApi == null ? [] : GetMetaDifference(metaGetInfoApi.response_data.meta, index);
        if (kept != null)
            Install(kept);
        if (force || kept == null || changes is not { Count: 0 })
        {
            NetworkManager.AddNetworkLog($"metadata request. version local={localVersion} server={version}");
            yield return Request(language, version, kept == null ? null : changes);
            yield break;
        }
        if (string.CompareOrdinal(localVersion, version) < 0)
            localVersion = version;
        CdnVersion = localVersion;
        localLanguageId = language;
        if (metaGetInfoApi != null)
            SaveVersionLanguage(language, CdnVersion);
    }

    /// <summary>Makes a set the one that all screens read.</summary>
    static void Install(MetaGetData.ResponseData set)
    {
        var api = new MetaGetData { response_data = set };
        api.CacheResponse();
        ResponseCache.Set(api);
        api.OnFinishSucceed();
    }

    /// <summary>Starts an update that outlives scenes and a reset of the network.</summary>
    internal static void StartUpdate(IEnumerator update) => MetaDataUpdater.StartCoroutineByInstance(update);

    /// <summary>Ignores a sync that started before the reset.</summary>
    public static void Reset()
    {
        MetaDataUpdater.StopAllCoroutinesByInstanceIfExist();
        bVersionLoaded = false;
        running = null;
        metaGetInfoApi = null;
    }
}

/// <summary>Carries the updates that an answer asked for.</summary>
public sealed class MetaDataUpdater : BehaviourSingleton<MetaDataUpdater>;

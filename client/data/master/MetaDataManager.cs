namespace KITRA.Data;

using KITRA.Network.Api;

/// <summary>Keeps the master data equal to the server's and fetches only the sections that changed.</summary>
public static partial class MetaDataManager
{
    static object? running;

    public static bool IsLoadNow => running != null;

    /// <summary>The version in use; every request carries it.</summary>
    public static string CdnVersion => ResponseCache.MetaGetData?.cdn_version ?? "";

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
        var file = Background.Run(LoadFileThread);
        yield return Wait.Until(() => file.IsFinished);
        var kept = file.Result;
        if (kept != null)
        {
            NetworkManager.AddNetworkLog($"metadata laoded. version local={kept.cdn_version} server={version}");
            Install(kept);
            if (!force && kept.cdn_version == version && kept.language_id == (int)language)
                yield break;
        }
        NetworkManager.AddNetworkLog($"metadata request. version local={kept?.cdn_version} server={version}");
        yield return Request(language, version, kept, force);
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
        running = null;
    }
}

/// <summary>Carries the updates that an answer asked for.</summary>
public sealed class MetaDataUpdater : BehaviourSingleton<MetaDataUpdater>;

namespace KITRA.Data;

using System.Collections;
using Engine;
using KITRA.Network;
using KITRA.Network.Api;
using KITRA.Network.Response;
using Hub = KITRA.Util.Ad.Event.Manager;

public static partial class MetaDataManager
{
    readonly record struct Change(string Key, int Sec, string Hash);

    /// <summary>Asks for the server's index until it comes, without any dialog.</summary>
    static IEnumerator RequestMetaInfo(LanguageId language, string version)
    {
        CdnVersion = version;
        var api = new MetaGetInfo
        {
            version = version,
            post_data = { language_id = (int)language },
            IsDisplayModalIfFailed = false,
        };
        while (true)
        {
            yield return api.Send(QueueType.Less);
            if (IsGood(api))
                break;
            FollowServer(api);
            api.version = CdnVersion;
            yield return Wait.UnscaledSeconds(1);
        }
        metaGetInfoApi = api;
    }

    /// <summary>A server that has moved on refuses the old version and names its own: the next try asks for that.</summary>
    static void FollowServer(Network.Api.Base api)
    {
        if (api.Response!.api_status.Is(AppStatus.MetaMismatch) && api.Response.cdn_version is { Length: > 0 } newest)
            CdnVersion = newest;
    }

    static bool IsGood(Network.Api.Base api) => api.Status == Status.Success && api.Response!.api_status.Is(AppStatus.Success);

    /// <summary>The sections that are new, changed or (without a hash) gone; null when the old index does not know a table.</summary>
    static List<Change>? GetMetaDifference(Meta server, Meta? local)
    {
        if (local?.list == null)
            return null;
        var tables = local.list.ToLookup(x => x.key);
        var changes = new List<Change>();
        foreach (var table in server.list ?? [])
        {
            if (tables[table.key].FirstOrDefault() is not { } old)
                return null;
            changes.AddRange(
                table
                    .page.Where(x => !old.page.Any(o => o.sec == x.sec && o.hash == x.hash))
                    .Select(x => new Change(table.key, x.sec, x.hash))
            );
            changes.AddRange(
                old.page.Where(x => !table.page.Any(s => s.sec == x.sec)).Select(x => new Change(table.key, x.sec, ""))
            );
        }
        return changes;
    }

    /// <summary>Fetches the changes one by one; everything at once when they are unknown, none or too many, or when one fails.</summary>
    static IEnumerator Request(LanguageId language, string version, List<Change>? changes)
    {
        CdnVersion = version;
        var limit = ServerSettingManager.Get(ServerSettingType.AllMetaHash)?.value ?? int.MaxValue;
        List<Change> few = changes?.Count <= limit ? changes : [];
        if (few.Count > 0)
        {
            var pages = RequestPages(language, version, few);
            yield return pages;
            if (pages.HasResult())
            {
                var set = ResponseCache.MetaGetData!;
                new MetaGetData { response_data = set }.OnFinishSucceed();
                SaveFile(() => Crypt.TripleDES.Encrypt(NetworkManager.ApiTripleDesKey, Json.Write(set)), language, version);
                yield break;
            }
        }
        var api = new CdnGetData
        {
            version = version,
            post_data = { language_id = (int)language },
            IsDisplayModalIfFailed = false,
            IsNoRetry = true,
        };
        yield return api.Send(QueueType.Less);
        if (!IsGood(api) || !api.response_data.IsWhole)
        {
            yield return RequestMeta(language, few);
            yield break;
        }
        var all = new MetaGetData.ResponseData();
        api.CdnToMetaResponse(all, true);
        Install(all);
        SaveFile(() => api.RawDatas!, language, version);
    }

    /// <summary>Has a result when every change is in the kept set.</summary>
    static IEnumerator RequestPages(LanguageId language, string version, List<Change> changes)
    {
        foreach (var change in changes)
        {
            if (change.Hash == "")
            {
                CdnGetData.PageDelete(change.Key, change.Sec);
                continue;
            }
            var api = new CdnGetData
            {
                version = version,
                IsDisplayModalIfFailed = false,
                IsNoRetry = true,
            };
            api.post_data.language_id = (int)language;
            api.post_data.key = change.Key;
            api.post_data.hash = change.Hash;
            api.post_data.meta = ChangeCdnGetDataMeta(change);
            yield return api.Send(QueueType.Less);
            if (!IsGood(api) || !TryMerge(api))
                yield break;
        }
        yield return Outcome.True;
    }

    static CdnGetDataRequest.Meta[] ChangeCdnGetDataMeta(Change change) =>
        [new() { key = change.Key, page = [new() { sec = change.Sec, hash = change.Hash }] }];

    static MetaGetDataRequest.Meta[] ChangeMetaGetDataMeta(List<Change> changes) =>
        [
            .. changes
                .GroupBy(change => change.Key)
                .Select(table => new MetaGetDataRequest.Meta
                {
                    key = table.Key,
                    page = [.. table.Select(change => new MetaGetDataRequest.Page { sec = change.Sec, hash = change.Hash })],
                }),
        ];

    static bool TryMerge(CdnGetData api)
    {
        try
        {
            api.Merge();
            return true;
        }
        catch (InvalidDataException e)
        {
            Hub.CrashlyticsLogException(e);
            return false;
        }
    }

    /// <summary>Asks the game server until it answers: first for the changes, then for everything. Only a whole set is taken.</summary>
    static IEnumerator RequestMeta(LanguageId language, List<Change> changes)
    {
        var api = new MetaGetData { post_data = { language_id = (int)language } };
        api.post_data.meta = ChangeMetaGetDataMeta(changes);
        while (true)
        {
            yield return api.Send(QueueType.Less);
            if (IsGood(api))
                break;
            FollowServer(api);
            api.post_data.meta = [];
            yield return Wait.UnscaledSeconds(1);
        }
        SaveFile(() => api.RawDatas!, language, CdnVersion);
    }
}

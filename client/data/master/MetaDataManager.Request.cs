namespace KITRA.Data;

using KITRA.Network.Api;
using KITRA.Network.Response;
using Hub = KITRA.Util.Ad.Event.Manager;

public static partial class MetaDataManager
{
    static bool IsGood(Network.Api.Base api) => api.Status == Status.Success && api.Response!.api_status.Is(AppStatus.Success);

    /// <summary>The sections that are new, changed or (without a hash) gone; null when the old index does not know a table.</summary>
    static List<Meta.List>? GetMetaDifference(Meta server, Meta? local)
    {
        if (local?.list == null)
            return null;
        var tables = local.list.ToLookup(x => x.key);
        var changes = new List<Meta.List>();
        foreach (var table in server.list ?? [])
        {
            if (tables[table.key].FirstOrDefault() is not { } old)
                return null;
            var changed = table.page.Where(x => !old.page.Any(o => o.sec == x.sec && o.hash == x.hash));
            var gone = old.page.Where(x => !table.page.Any(s => s.sec == x.sec)).Select(x => new MetaHash.Hash { sec = x.sec });
            if (changed.Concat(gone).ToArray() is { Length: > 0 } pages)
                changes.Add(new() { key = table.key, page = pages });
        }
        return changes;
    }

    /// <summary>
    /// Fetches what has changed since the kept set, section by section; everything at once when that is unknown or too much,
    /// when one section fails, or when an update that must change something finds nothing.
    /// </summary>
    static IEnumerator Request(LanguageId language, string version, MetaGetData.ResponseData? kept, bool force)
    {
        var index = new MetaGetInfo
        {
            version = version,
            post_data = { language_id = (int)language },
            IsDisplayModalIfFailed = false,
        };
        yield return index.Send(QueueType.Less);
        while (!IsGood(index))
        {
            yield return Wait.UnscaledSeconds(1);
            yield return index.Send(QueueType.Less);
        }

        var changes = GetMetaDifference(index.response_data.meta, kept?.meta);
        var limit = ServerSettingManager.Get(ServerSettingType.AllMetaHash)?.value ?? int.MaxValue;
        var count = changes?.Sum(table => table.page.Length);
        if (count <= limit && (count > 0 || !force))
        {
            var pages = RequestPages(language, version, changes!);
            yield return pages;
            if (pages.HasResult())
            {
                Finish(kept!);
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
        if (IsGood(api) && api.response_data.IsWhole)
        {
            var all = new MetaGetData.ResponseData();
            api.CdnToMetaResponse(all, true);
            Install(all);
        }
        else
            yield return RequestMeta(language);
        Finish(ResponseCache.MetaGetData!);

        void Finish(MetaGetData.ResponseData set)
        {
            set.cdn_version = index.response_data.cdn_version;
            set.language_id = (int)language;
            set.meta = index.response_data.meta;
            new MetaGetData { response_data = set }.OnFinishSucceed();
            SaveFile(set);
        }
    }

    /// <summary>Has a result when every change is in the kept set.</summary>
    static IEnumerator RequestPages(LanguageId language, string version, List<Meta.List> changes)
    {
        foreach (var table in changes)
        foreach (var page in table.page)
        {
            if (page.hash == "")
            {
                CdnGetData.PageDelete(table.key, page.sec);
                continue;
            }
            var api = new CdnGetData
            {
                version = version,
                IsDisplayModalIfFailed = false,
                IsNoRetry = true,
            };
            api.post_data.language_id = (int)language;
            api.post_data.key = table.key;
            api.post_data.hash = page.hash;
            api.post_data.meta = [new() { key = table.key, page = [page] }];
            yield return api.Send(QueueType.Less);
            if (!IsGood(api) || !TryMerge(api))
                yield break;
        }
        yield return Outcome.True;
    }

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

    /// <summary>Asks the game server until it answers. Only a whole set is taken.</summary>
    static IEnumerator RequestMeta(LanguageId language)
    {
        var api = new MetaGetData { post_data = { language_id = (int)language } };
        yield return api.Send(QueueType.Less);
        while (!IsGood(api))
        {
            yield return Wait.UnscaledSeconds(1);
            yield return api.Send(QueueType.Less);
        }
    }
}

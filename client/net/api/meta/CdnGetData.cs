namespace KITRA.Network.Api;

/// <summary>Fetches master data from the content server: one section, or everything.</summary>
public class CdnGetData : Base<CdnGetDataRequest, CdnGetData.ResponseData>
{
    /// <summary>The master-data version to ask for.</summary>
    public string version = "";

    public override string ApiPath => "cdn/getData";
    public override string RequestMethod => "GET";

    bool IsPage => post_data is { hash: not "", meta.Length: 1 };

    public override string GetQuery() =>
        IsPage
            ? $"?language_id={post_data.language_id}&key={post_data.key}&_v={version}&hash={post_data.hash}&sec={post_data.meta[0].page[0].sec}"
            : $"?language_id={post_data.language_id}&_v={version}";

    /// <summary>Neither kept as a last answer nor read for its header: the synchronisation makes a set of it first.</summary>
    public override void OnFinish(Status status, long responseCode)
    {
        Status = status;
        HttpResponseCode = responseCode;
        IsFinished = true;
        OnRequestFinish?.Invoke(this);
    }

    /// <summary>Applies the fetched section to the kept set. Fails when the answer lacks it.</summary>
    public void Merge()
    {
        var key = post_data.key;
        var sec = post_data.meta[0].page[0].sec;
        var table = response_data.Tables.FirstOrDefault(x => x.Key == key).Table;
        if (table?.meta_hash.hash?.Any(x => x.sec == sec) != true)
            throw new InvalidDataException($"Section {sec} of {key} is missing.");
        (ResponseCache.MetaGetData ?? throw new InvalidDataException("No master data is kept to merge into.")).Merge(
            response_data
        );
    }

    /// <summary>Drops a section of the kept set that the server no longer has.</summary>
    public static void PageDelete(string key, int sec) => ResponseCache.MetaGetData!.PageDelete(key, sec);

    /// <summary>Hands a set all the fetched tables, or else those of the kept one.</summary>
    public void CdnToMetaResponse(MetaGetData.ResponseData set, bool bAll) =>
        set.TakeTables(bAll ? response_data : ResponseCache.MetaGetData!);

    public class ResponseData : MasterTables;
}

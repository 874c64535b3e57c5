namespace KITRA.Data;

using KITRA.Network.Response;

/// <summary>What each character can wear, show and say, what is chosen, and what the player has not looked at yet.</summary>
public static partial class DressupCollectionManager
{
    static HashSet<int> masterCollectionIds = [];

    public static readonly EntryList<DressupCollectionData> dressupList = new(x => x.CharacterID);

    /// <summary>The master data has other items now than when the collection came.</summary>
    public static bool IsUpdateCollection { get; private set; }

    public static void SetData(Collection? set)
    {
        if (set?.list is not { Length: > 0 })
            return;
        foreach (var row in set.list)
            if (row != null)
                dressupList.Take(row.id, row);
        IsUpdateCollection = false;
    }

    public static void Reset()
    {
        dressupList.Clear();
        masterCollectionIds = [];
        IsUpdateCollection = false;
    }

    public static DressupCollectionData? GetDataFromCharaID(int charaId) => dressupList.Get(charaId);

    // ---- choices

    public static void SetCostumeData(int charaId, int costumeId) => GetDataFromCharaID(charaId)?.UpdateCostumeSetInfo(costumeId);

    public static void SetImageData(int charaId, int imageId) => GetDataFromCharaID(charaId)?.UpdateImageSetInfo(imageId);

    public static void SetBgmData(int charaId, int bgmId) => GetDataFromCharaID(charaId)?.UpdateBgmSetInfo(bgmId);

    /// <summary>0 takes the still away.</summary>
    public static void SetMovieStillData(int charaId, int stillId) =>
        GetDataFromCharaID(charaId)?.UpdateMovieStillSetInfo(stillId);

    // ---- seen and owned

    /// <summary>Pictures and music belong to all characters: seen with one, they are seen with every other.</summary>
    public static void SetViewCollection(int chara_id, int collection_id, int collection_type)
    {
        var isShared = (CollectionType)collection_type is CollectionType.Image or CollectionType.Bgm;
        foreach (var data in dressupList)
            if (isShared || data.CharacterID == chara_id)
                data.UpdateViewCollection(collection_id, collection_type);
    }

    public static int GetNewViewCollections()
    {
        var count = 0;
        foreach (var data in dressupList)
            count += data.NewViewCollectionCount();
        return count;
    }

    public static bool IsHaveCollection(int collectionId)
    {
        if (ResponseCache.GetMasterCollection(collectionId) is not { } master)
            return false;
        foreach (var data in dressupList)
            if (data.Find((CollectionType)master.collection_type, collectionId) is { } thing)
                return thing.is_get != 0;
        return false;
    }

    /// <summary>After each load of the master data. The first one only shows what there is.</summary>
    public static void CheckMaster()
    {
        if (ResponseCache.MetaGetData?.master_collection.list is not { Length: > 0 } rows)
            return;
        var ids = rows.Where(x => IsDressup(x.collection_type)).Select(x => x.collection_id).ToHashSet();
        if (masterCollectionIds.Count > 0 && !ids.SetEquals(masterCollectionIds))
            IsUpdateCollection = true;
        masterCollectionIds = ids;
    }

    static bool IsDressup(int type) =>
        (CollectionType)type
            is CollectionType.Voice
                or CollectionType.Costume
                or CollectionType.Image
                or CollectionType.Bgm
                or CollectionType.MovieStill
                or CollectionType.Still;
}

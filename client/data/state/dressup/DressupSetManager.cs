namespace KITRA.Data;

using System.Globalization;
using KITRA.Network.Response;

/// <summary>What each character wears and shows now, and who lives on the home screen.</summary>
public static class DressupSetManager
{
    static readonly EntryList<DressupSetData> collectionList = new(x => x.CharacterID);

    /// <summary>The character of the home screen; -1 while nobody is known.</summary>
    public static int HomeSettingCharaID { get; set; } = -1;

    public static void SetData(CollectionSet? set)
    {
        foreach (var row in set?.list ?? [])
            if (row != null)
                collectionList.Take(row.id, row);
    }

    public static void Reset()
    {
        collectionList.Clear();
        HomeSettingCharaID = -1;
    }

    public static DressupSetData? GetData(int charaId) => collectionList.Get(charaId);

    /// <summary>The music of the home screen's character; apps play it too.</summary>
    public static string GetBgmPathByHomeChara() => GetData(HomeSettingCharaID)?.BgmCode ?? "";

    /// <summary>A costume's code is the character's id in three digits and the costume's kind in four; both are 0 for any other text.</summary>
    public static void GetCostumePathByCostumeCode(string code, out int chara_id, out int costume_type)
    {
        var number =
            code.Length == 7 && int.TryParse(code, NumberStyles.None, CultureInfo.InvariantCulture, out var digits) ? digits : 0;
        (chara_id, costume_type) = Math.DivRem(number, 10000);
    }

    /// <summary>One character's present look.</summary>
    public sealed class DressupSetData : Entry<CollectionSet.List>
    {
        public int CharacterID => Data?.id ?? -1;
        public int CostumeID => Data?.set_costume_id ?? 0;
        public int ImageID => Data?.set_home_image_id ?? 0;
        public int BgmID => Data?.set_home_bgm_id ?? 0;
        public int MovieStillID => Data?.set_movie_still_id ?? 0;

        public MasterCollection.List? MasterCostume => ResponseCache.GetMasterCollection(CostumeID);
        public MasterCollection.List? MasterImage => ResponseCache.GetMasterCollection(ImageID);
        public MasterCollection.List? MasterBgm => ResponseCache.GetMasterCollection(BgmID);

        public string CostumeCode => MasterCostume?.collection_code ?? "";
        public string ImageCode => MasterImage?.collection_code ?? "";
        public string BgmCode => MasterBgm?.collection_code ?? "";
    }
}

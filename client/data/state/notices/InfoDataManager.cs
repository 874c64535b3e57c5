/*
 * Holds the news and links of the latest answer. Set replaces both stores, and the list getters
 * return newly sorted lists over the same entries. ViewInfo clears the new mark in the stored row
 * itself, so a viewed piece of news no longer counts in IsUnreadInfo.
 */
namespace KITRA.Data;

using KITRA.Network.Response;

/// <summary>News and links of the post box.</summary>
public static class InfoDataManager
{
    static readonly List<InfoData> infoDatas = [];
    static Info.Url[] urlDatas = [];

    /// <summary>
    /// A null answer, or one without lists, empties both stores instead of keeping the earlier
    /// rows.
    /// </summary>
    public static void Set(Info? info)
    {
        infoDatas.Clear();
        infoDatas.AddRange((info?.list ?? []).Select(row => new InfoData { Data = row }));
        urlDatas = info?.url ?? [];
    }

    /// <summary>The latest first.</summary>
    public static List<InfoData> InfoDatas => [.. infoDatas.OrderByDescending(x => x.SentTime).ThenByDescending(x => x.ID)];
    public static List<Info.Url> UrlDatas => [.. urlDatas.OrderBy(x => x.sort_no)];

    public static bool IsUnreadInfo => infoDatas.Exists(x => x.IsNew) || Array.Exists(urlDatas, x => x.IsNew);

    /// <summary>News and links may share a number: then the news is meant.</summary>
    public static void ViewInfo(int id)
    {
        if (infoDatas.Find(x => x.ID == id) is { } info)
            info.View();
        else if (Array.Find(urlDatas, x => x.id == id) is { } url)
            url.is_new = 0;
    }

    /// <summary>One piece of news.</summary>
    public sealed class InfoData : Entry<Info.List>
    {
        /// <summary>
        /// An entry without a row answers -1, is not new and sorts last by its time.
        /// </summary>
        public int ID => Data?.id ?? -1;
        public bool IsNew => Data is { is_new: not 0 };
        public DateTime SentTime => Data?.SentTime ?? DateTime.MinValue;

        public void View()
        {
            if (Data != null)
                Data.is_new = 0;
        }
    }
}

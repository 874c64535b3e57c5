namespace KITRA.Data;

using System.Text.Json.Serialization;

/// <summary>Where the player's app icons stand on the home screen; the master table and the running events fill the grid.</summary>
public partial class HomeAppLayoutManager
{
    public static readonly int CurrentVersion = 2;

    /// <summary>The path of an app's picture.</summary>
    public static Func<HomeIcon, string> PictureOf { private get; set; } = static _ => "";

    public int version;

    [JsonInclude]
    List<LayoutData> layoutLefts = [new(HomeIcon.Phone, 1, 0, 0), new(HomeIcon.Chat, 2, 0, 0), new(HomeIcon.Zevevida, 3, 0, 0)];

    [JsonInclude]
    List<LayoutData> layoutRights = [];

    /// <summary>The fixed icons at the left.</summary>
    public List<LayoutData> LayoutLefts => layoutLefts;

    /// <summary>The grid with its pages.</summary>
    public List<LayoutData> LayoutRights => layoutRights;

    public List<LayoutData> GetPageData(int pageNo) => layoutRights.FindAll(x => x.pageNo == pageNo);

    public int GetMaxRightLayoutNumber(int page) => GetPageData(page).Select(x => x.layoutNumber).DefaultIfEmpty().Max();

    public int MaxRightPageNo() => layoutRights.Select(x => x.pageNo).DefaultIfEmpty().Max();

    public void ResetLeftLayoutNumber() => ResetLayoutNumber(layoutLefts);

    public void ResetRightLayoutNumber() => ResetLayoutNumber(layoutRights);

    /// <summary>Numbers each page from 1 without holes; the order stays.</summary>
    static void ResetLayoutNumber(List<LayoutData> layouts)
    {
        var sorted = layouts.OrderBy(x => x.pageNo).ThenBy(x => x.layoutNumber).ToArray();
        layouts.Clear();
        layouts.AddRange(sorted);
        foreach (var page in sorted.GroupBy(x => x.pageNo))
        foreach (var (at, icon) in page.Index())
            icon.layoutNumber = at + 1;
    }

    /// <summary>One icon; an event slot shows whatever event runs.</summary>
    public class LayoutData
    {
        public HomeIcon appType;
        public int layoutNumber;
        public string iconTexPath = "";
        public int eventId,
            pageNo,
            sortNo,
            eventSortNo;

        public LayoutData() { }

        public LayoutData(HomeIcon appType, int layoutNumber, int pageNo, int sortNo)
        {
            this.appType = appType;
            this.layoutNumber = layoutNumber;
            this.pageNo = pageNo;
            this.sortNo = sortNo;
            iconTexPath = PicturePath(appType);
        }

        /// <summary>Events have pictures of their own.</summary>
        static string PicturePath(HomeIcon app) => app == HomeIcon.Event ? "" : PictureOf(app);
    }
}

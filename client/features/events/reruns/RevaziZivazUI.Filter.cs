namespace KITRA.SceneRevaziZivaz;

using KITRA.SceneQuest.UI.Event;

// The drop-down that lists the events of one year.
public sealed partial class RevaziZivazUI
{
    public required Modal.Button filterButton;
    public required Node filterObj;
    public required Modal.Button filterCloseObj;
    public required Modal.Button yearTemplate;

    readonly Dictionary<int, Node> yearMarks = [];

    static string LabelOf(int year) => year == 0 ? LocalizeManager.Get("LONELY_VAROZ_FILTER_ALL") : $"{year}";

    /// <summary>Returns the years on offer, 0 for all of them first.</summary>
    int[] CreateFilter()
    {
        int[] years = [0, .. Rerun.Offered().Select(rerun => rerun.Year).Distinct().OrderDescending()];
        foreach (var year in years)
        {
            var entry = Instantiate(yearTemplate, yearTemplate.Node.Parent)!;
            entry.Node.Name = $"Year{year}";
            entry.Node.Active = true;
            entry.Init(LabelOf(year), () => SelectYear(year), false);
            yearMarks[year] = entry.Node.Find("Chosen")!;
        }
        filterButton.OnTap(() => filterObj.Active = true);
        filterCloseObj.OnTap(FilterOff);
        return years;
    }

    void ShowYear(int shown)
    {
        SetText(filterButton.Text, LabelOf(shown));
        foreach (var (year, mark) in yearMarks)
            mark.Active = year == shown;
    }

    void SelectYear(int year)
    {
        FilterOff();
        SetList(year, 0);
    }

    void FilterOff() => filterObj.Active = false;
}

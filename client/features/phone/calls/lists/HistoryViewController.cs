namespace KITRA.Phone;

using KITRA.Common;
using KITRA.ScenePhone.Sequence;

/// <summary>The calls that have reached the player.</summary>
public sealed class HistoryViewController : UIBase
{
    const string TutorialCall = "ph021001";

    public required HistoryListItem rowTemplate;
    public required ScrollView scrollRect;
    public required Text textNone;

    readonly List<HistoryListItem> items = [];

    public Action<HistoryListItem>? OnSelect { get; set; }
    public IReadOnlyList<HistoryListItem> Items => items;

    /// <summary>The row of the call that the prologue points at.</summary>
    public HistoryListItem? GetTutorialItem() => items.Find(item => item.ScenarioCode == TutorialCall);

    /// <summary>Empty if the master data lack the call.</summary>
    public static string GetScenarioCodeByCollectionId(int collectionId) =>
        ResponseCache.MetaGetData?.GetPhoneByCollectionId(collectionId) is { } phone
            ? ResponseCache.GetMasterScenario(phone.scenario_id)?.scenario_code ?? ""
            : "";

    public void Prepare(int firstCall)
    {
        items.ForEach(item => item.Node.Destroy());
        items.Clear();
        var isGuided = SequenceTop.IsGuided;
        var calls = (PhoneDataManager.Phone?.history_list ?? [])
            .OrderByDescending(call => isGuided && GetScenarioCodeByCollectionId(call.id) == TutorialCall)
            .ThenByDescending(call => call.id == firstCall)
            .ThenBy(call => call.sort_no);
        foreach (var call in calls)
        {
            if (Instantiate(rowTemplate, scrollRect.Content) is not { } item)
                break;
            item.Node.Name = $"Call{items.Count + 1}";
            ListEntrance.Show(item.Node, items.Count);
            item.Init(call);
            item.OnSelect = row => OnSelect?.Invoke(row);
            items.Add(item);
        }
        textNone.Node.Active = items.Count == 0;
        UpdateBadge();
    }

    public void UpdateBadge()
    {
        var next = items.Find(item => !item.IsHeard);
        foreach (var item in items)
            item.UpdateBadge(isNext: item == next);
    }
}

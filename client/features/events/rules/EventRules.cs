/*
 * Collects the rule pages that apply now, shows them in a dialog and waits until it ends.
 */
namespace KITRA.SceneQuest.UI.Event;

using KITRA.Network.Api;
using EventData = KITRA.Data.EventDataManager.EventData;

/// <summary>Shows an event's rule pages and records that they were seen.</summary>
public static class EventRules
{
    public static IEnumerator CreateEventRule(EventData data)
    {
        if (data.Data is not { } row)
            yield break;
        // Recorded before the pages are picked, so the rules count as seen even if no page is left
        // to show or the template fails to load.
        if (row.is_url_view == 0)
        {
            new InfoViewEventUrl { post_data = { event_id = row.id } }.Send(QueueType.Sync);
            EventDataManager.SetEventRuleView(row.id, true);
        }
        List<EventRuleModalUI.Data> pages =
        [
            .. from page in row.text
            where page.IsInPeriod() && page.revival_hide == 0
            select new EventRuleModalUI.Data
            {
                text = page.message,
                imagePath = $"{data.EventCode}_{page.page:00}_{SaveData.Language}.png",
            },
        ];
        if (pages.Count == 0 || Templates.Load<EventRuleModalUI>(EventRuleModalUI.Template) is not { } dialog)
            yield break;
        // The dialog does not remove itself; the finally block does so even if opening it throws.
        try
        {
            yield return dialog.Open(pages);
        }
        finally
        {
            dialog.Node.Destroy();
        }
    }
}

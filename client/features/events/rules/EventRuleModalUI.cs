namespace KITRA.SceneQuest.UI.Event;

using Pages = KITRA.Tutorial.Modal;

/// <summary>The rules of an event or of its drawers: pages with a picture each, as in the tutorials. The caller destroys it.</summary>
public sealed class EventRuleModalUI : UIBase
{
    public const string Template = "Event/Modal_Rule";

    public IEnumerator Open(List<Data> datas, string? overwriteFilePath = null)
    {
        var pages = Node.Get<Pages>()!;
        pages.PictureFolder = string.IsNullOrEmpty(overwriteFilePath) ? "EventRule/EventRule_" : overwriteFilePath;
        return pages.Open(
            [.. datas.Select(page => new Pages.Data { imagePath = page.imagePath, text = page.text })],
            true,
            false
        );
    }

    /// <summary>One page.</summary>
    public sealed class Data
    {
        public string imagePath = "",
            text = "";
    }
}

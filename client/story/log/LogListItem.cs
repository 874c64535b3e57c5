namespace KITRA.Adv.Menu;

/// <summary>One entry of the log, in the variant of its type.</summary>
public sealed class LogListItem : BehaviourBase
{
    public required LogListItemContent snsPhone,
        advText,
        advSelect;

    public void Init(LogType type, string name, string text)
    {
        var shown = type switch
        {
            LogType.Chat or LogType.Phone => snsPhone,
            LogType.AdvText => advText,
            LogType.AdvSelect => advSelect,
            _ => null,
        };
        foreach (var variant in new[] { snsPhone, advText, advSelect })
            SetActive(variant, variant == shown);
        if (shown == null)
            return;
        Node.Height = shown.Init(name, text);
        if (shown == snsPhone)
            shown.SetTitle(LocalizeManager.Get(type == LogType.Phone ? "ADV_LOG_PHONE" : "ADV_LOG_CHAT"));
    }

    public void SetSelectColor(Color color) => advSelect.SetSelectColor(color);
}

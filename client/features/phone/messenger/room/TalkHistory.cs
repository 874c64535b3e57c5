namespace KITRA.Chat.Room;

using Timeline = KITRA.Network.Response.Chat.TimelineList;

/// <summary>A room's chats, and how far back the list shows them.</summary>
public sealed class TalkHistory
{
    public Timeline? TimelineData { get; private set; }

    /// <summary>The oldest chat in the list above the current one.</summary>
    public Timeline.Chat? CurrentViewChat { get; set; }

    /// <summary>The chat that the next pull brings.</summary>
    public Timeline.Chat? OlderChat => CurrentViewChat == null ? null : TimelineData?.GetPreviouslyChat(CurrentViewChat);

    public void Init(Timeline timeline)
    {
        TimelineData = timeline;
        CurrentViewChat = timeline.GetPreviouslyChat(null);
    }

    public Timeline.Chat? GetCurrentChat() => TimelineData?.GetCurrent();
}

namespace KITRA.Chat.Top;

using KITRA.Common;
using KITRA.Common.Bonds;
using VemraUtil.Animation;

/// <summary>The list of rooms, in the server's order.</summary>
public sealed class TopViewController : UIBase
{
    const float BadgeStepSeconds = .08f;

    public required ItemViewController barTemplate;
    public required AnimationInOut anmInOut;
    public required ScrollView scrollRect;
    public required BondsList bondsList;
    public required Node goParticle;

    readonly List<ItemViewController> items = [];

    public Action<ItemViewController>? OnPlayAdv { get; set; }
    public AnimationInOut? AnmInOut => anmInOut;
    public BondsList? BondsList => bondsList;

    protected override void OnCreate() => goParticle.Active = SaveData.Instance.userData.IsEffect;

    public void Prepare()
    {
        InitItem();
        for (var i = 0; i < items.Count; i++)
            ListEntrance.Show(items[i].Node, i);
    }

    /// <summary>Builds all bars anew from the stored rooms.</summary>
    public void InitItem()
    {
        items.ForEach(item => item.Node.Destroy());
        items.Clear();
        foreach (var room in ChatDataManager.Chat?.timeline_list ?? [])
        {
            if (room is not { chat.Length: > 0 } || Instantiate(barTemplate, scrollRect.Content) is not { } item)
                continue;
            item.Node.Name = $"Room{room.id}";
            item.Node.Active = true;
            item.Init(room);
            item.OnSelect = bar => OnPlayAdv?.Invoke(bar);
            items.Add(item);
        }
    }

    /// <summary>Rebuilds the list after "All read", each room where it stood; the old badges pop away from the top.</summary>
    public void ShowAllRead()
    {
        var unread = items.FindAll(item => item.UnreadNum > 0).ConvertAll(item => (item.TimelineData.id, item.UnreadNum));
        if (ChatDataManager.Chat is { timeline_list: { } rooms } chat)
            chat.timeline_list = [.. rooms.OrderBy(room => items.FindIndex(item => item.TimelineData.id == room.id))];
        InitItem();
        foreach (var (index, (roomId, count)) in unread.Index())
            GetItemByRoomId(roomId)?.PopBadge(count, index * BadgeStepSeconds);
    }

    public ItemViewController? GetItem(int collectionId) => items.Find(item => item.TimelineData.IsInclude(collectionId));

    public ItemViewController? GetItemByRoomId(int roomId) => items.Find(item => item.TimelineData.id == roomId);

    public ItemViewController? GetItemByScenarioCode(string code) => items.Find(item => item.ScenarioCode == code);

    public ItemViewController? GetNozokiObj() => items.Find(item => item.TransNozoki != null);
}

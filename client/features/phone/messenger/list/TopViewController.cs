namespace KITRA.Chat.Top;

using Engine;
using KITRA.Common;
using KITRA.Common.Bonds;
using KITRA.Data;
using VemraUtil.Animation;

/// <summary>The list of rooms, in the server's order.</summary>
public sealed class TopViewController : UIBase
{
    public ItemViewController? barTemplate;
    public AnimationInOut? anmInOut;
    public ScrollView? scrollRect;
    public BondsList? bondsList;
    public Node? goParticle;

    readonly List<ItemViewController> items = [];

    public Action<ItemViewController>? OnPlayAdv { get; set; }
    public AnimationInOut? AnmInOut => anmInOut;
    public BondsList? BondsList => bondsList;

    protected override void OnCreate() => SetActive(goParticle, SaveData.Instance.userData.IsEffect);

    public void Prepare()
    {
        InitItem();
        scrollRect?.Vertical = !SceneChat.SceneChat.IsFirstLesson;
    }

    /// <summary>Builds all bars anew from the stored rooms.</summary>
    public void InitItem()
    {
        items.ForEach(item => item.Node.Destroy());
        items.Clear();
        foreach (var room in ChatDataManager.Chat?.timeline_list ?? [])
        {
            if (room is not { chat.Length: > 0 } || Instantiate(barTemplate, scrollRect?.Content) is not { } item)
                continue;
            item.Node.Name = $"Room{room.id}";
            ListEntrance.Show(item.Node, items.Count);
            item.Init(room);
            item.OnSelect = bar => OnPlayAdv?.Invoke(bar);
            items.Add(item);
        }
    }

    public ItemViewController? GetItem(int collectionId) => items.Find(item => item.TimelineData.IsInclude(collectionId));

    public ItemViewController? GetItemByRoomId(int roomId) => items.Find(item => item.TimelineData.id == roomId);

    public ItemViewController? GetItemByScenarioCode(string code) => items.Find(item => item.ScenarioCode == code);

    public ItemViewController? GetNozokiObj() => items.Find(item => item.TransNozoki != null);

    public Node[] GetBondsTransforms() => [.. items.Select(item => item.TransBond).OfType<Node>()];
}

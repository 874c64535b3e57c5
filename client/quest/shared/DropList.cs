namespace KITRA.SceneQuest.UI;

/// <summary>The row of what a duel can drop, from the last quest/getBattleInfo answer.</summary>
public sealed class DropList : UIBase
{
    public enum DropItemType
    {
        NORMAL = 1,
        SPECIAL,
    }

    public required Node dropItemParent;
    public required DropItemUI dropItemOrigin;
    readonly List<DropItemUI> normalDropItemList = [];
    readonly List<DropItemUI> specialDropItemList = [];

    /// <summary>The event's hunt item leads the special drops.</summary>
    public bool DropsHuntItem => specialDropItemList is [{ IsDropHantItem: true }, ..];

    IEnumerable<DropItemUI> All => normalDropItemList.Concat(specialDropItemList);

    public void Fill(EventDataManager.EventData? eventData)
    {
        foreach (var reward in ResponseCache.QuestGetBattleInfo?.battle_stage.reward.list ?? [])
        {
            if (
                ItemDataManager.Get(reward.item_id) is not { } item
                || Instantiate(dropItemOrigin, dropItemParent) is not { } drop
            )
                continue;
            SetActive(drop, true);
            drop.Initialize(item, eventData);
            (reward.type == (int)DropItemType.SPECIAL ? specialDropItemList : normalDropItemList).Add(drop);
        }
    }

    public void UpdateHaveCounts()
    {
        foreach (var drop in All)
            drop.UpdateParam();
    }
}

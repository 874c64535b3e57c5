namespace KITRA.SceneMission;

using KITRA.Common;
using KITRA.Common.Item;
using KITRA.Common.Tab;
using KITRA.Modal;
using KITRA.Network.Response;

/// <summary>Lists the cards and keepsakes that a mission or an event gives.</summary>
public sealed partial class MissionCardListModal : ClosableModal
{
    public const string Template = "Mission/Modal_CardList";

    public enum TabType
    {
        RankingReward,
        HuntReward,
    }

    public required MissionCardListPickUpInfoUI pickupView;
    public required MissionCardListNormalInfoUI normalView;
    public required Node tabObj,
        titleObj;
    public required TabToggle toggle_RankinReward,
        toggle_HuntReward;
    public required ScrollView scrollRect;

    /// <summary>Runs after the dialog has closed.</summary>
    [Runtime]
    public Action? closeEvent;

    readonly List<Node> items = [];

    /// <summary>The row for a card, or null when there is no such card.</summary>
    public static MissionCardListModalData? RewardOf(int cardId, int cardType, int level, string? missionName)
    {
        var row = new MissionCardListModalData
        {
            card_type = cardType,
            missionName = missionName,
            missionHead = LocalizeManager.Get("MISSION_MODAL_CARDLIST_GET_HEAD"),
        };
        if (cardId > 0 && cardType == (int)CardType.Character)
            row.chara = CardDataManager.GetCharaCardByCardID_NoUser(cardId, level);
        else if (cardId > 0 && cardType == (int)CardType.Memory)
            row.memory = CardDataManager.GetMemoryCardByCardID_NoUser(cardId, level);
        return row.chara?.master_charaCard != null || row.memory?.master_memoryCard != null ? row : null;
    }

    public void Init(MissionCardListModalData[] list) => CreateCardList(list);

    /// <summary>An event's rewards: a tab for each list that has any.</summary>
    public void Init(MissionCardListModalData[]? rankingRewardCardList, MissionCardListModalData[]? huntRewardCardList)
    {
        tabObj.Active = true;
        titleObj.Active = false;
        SetTab(TabType.RankingReward, rankingRewardCardList);
        SetTab(TabType.HuntReward, huntRewardCardList);
        var first = rankingRewardCardList is { Length: > 0 } ? TabType.RankingReward : TabType.HuntReward;
        ToggleOf(first).SetOn(true, true);
        SetAllToggleInteractable(first);
        CreateCardList((first == TabType.RankingReward ? rankingRewardCardList : huntRewardCardList) ?? []);
    }

    public void Init(MasterMission.Tab.Mission[] missions) =>
        CreateCardList(
            missions.Select(mission =>
                mission.card_id > 0
                    ? RewardOf(mission.card_id, mission.card_type, mission.card_lv, mission.mission_title)
                    : new() { collectionId = mission.collection_id }
            )
        );

    public void Init(MasterMission.Tab.Mission.Order[] orders, string? missionName) =>
        CreateCardList(orders.Select(order => RewardOf(order.card_id, order.card_type, order.lv, missionName)));

    public void Init(int cardId, int cardType, int level, string? missionName, string missionNameHead)
    {
        var row = RewardOf(cardId, cardType, level, missionName);
        row?.missionHead = missionNameHead;
        CreateCardList([row]);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (IsFinished)
            closeEvent?.Invoke();
    }

    TabToggle ToggleOf(TabType tab) => (tab == TabType.RankingReward ? toggle_RankinReward : toggle_HuntReward)!;

    void SetTab(TabType tab, MissionCardListModalData[]? list)
    {
        SetActive(ToggleOf(tab), list is { Length: > 0 });
        ToggleOf(tab).OnToggleChange = isOn =>
        {
            if (!isOn)
                return;
            ClearCreatedCardList();
            CreateCardList(list ?? []);
            SetAllToggleInteractable(tab);
        };
    }

    void SetAllToggleInteractable(TabType selectTab)
    {
        foreach (var tab in Enum.GetValues<TabType>())
            ToggleOf(tab).IsInteractable = tab != selectTab;
    }

    void ClearCreatedCardList()
    {
        items.ForEach(item => item.Destroy());
        items.Clear();
    }

    void CreateCardList(IEnumerable<MissionCardListModalData?> list)
    {
        foreach (var reward in list)
            if (reward is { collectionId: > 0 })
                AddRow(normalView).InitByCollectionId(reward.collectionId);
            else if (reward is { card_type: (int)CardType.Character, chara: { } chara })
                AddRow(pickupView).Init(chara, reward.missionName, reward.missionHead);
            else if (reward is { card_type: (int)CardType.Memory, memory: { } memory })
                AddRow(pickupView).Init(memory, reward.missionName, reward.missionHead);
        scrollRect.StopMovement();
        scrollRect.Content!.AnchoredPosition = default;
    }

    T AddRow<T>(T template)
        where T : Component
    {
        var row = Instantiate(template, scrollRect.Content)!;
        ListEntrance.Show(row.Node, items.Count);
        items.Add(row.Node);
        return row;
    }
}

/// <summary>A keepsake in the list.</summary>
public sealed class MissionCardListNormalInfoUI : UIBase
{
    public required ItemSUI itemS;
    public required Text textName;

    public void InitByCollectionId(int collectionId)
    {
        itemS.Init(collectionId);
        SetText(textName, ResponseCache.MetaGetData?.GetCollection(collectionId)?.title);
    }
}

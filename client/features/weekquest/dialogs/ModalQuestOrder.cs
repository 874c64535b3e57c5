namespace KITRA.SceneWeekQuest.QuestSelect.OrderModal;

using KITRA.App;
using KITRA.Common;
using KITRA.Network.Response;
using Location = KITRA.Network.Response.WeekQuestMap.Week.Location;
using WeekQuest = KITRA.Network.Response.WeekQuestMap.Week.Location.WeekQuest;

/// <summary>A place's orders, one tab each, to start or skip; while it is locked, the two conditions instead.</summary>
public sealed class ModalQuestOrder : WeekDialog
{
    /// <summary>The story parts that normal and hard wait for; the server's weekquest.json names the same.</summary>
    public const int Hard5_15PartId = 11108,
        Hard10_14PartId = 12108;

    public required Text textPlace,
        textTicketNum;
    public List<Node> goDifficultyStars = [];
    public required CharaNameTab tabTemplate;
    public required OrderObj orderObj;
    public required Button buttonStart,
        buttonSkip;
    public required Node goOpenSet,
        goSheepSuya;
    public List<Node> goTensions = [];
    public List<UnlockCondition> conditions = [];

    WeekQuest? currentSelectOrder;
    bool bUnlock;

    public Action<WeekQuest>? OnStart { get; set; }
    public Action<WeekQuest>? OnSkip { get; set; }
    public Action? OnShortage { get; set; }

    static bool IsSkipReleased =>
        ServerSettingManager.Get(ServerSettingType.WeekQuestSkipRelease)?.datetime_value is { Length: > 0 } release
        && GameTimer.Now >= release.ToDateTime();

    /// <summary>What normal or hard waits for on a day, with the texts that say so.</summary>
    public static (bool IsMet, string Text)[] ConditionsOf(WeekQuestMap.Week week, int difficulty)
    {
        var isEasierCleared = week.difficulty.Any(level => level.difficulty_type == difficulty - 1 && level.is_clear != 0);
        var easierPlace = QuestPlaceObj.NameOf(week.location.FirstOrDefault(place => place.difficulty_type == difficulty - 1));
        // The same places ask on other days, too, which do not count.
        var day = LocalizeManager.Get($"WEEKQUEST_DAY{week.week_no}");
        static bool IsCleared(int partId) => QuestClearDataManager.GetPartClearInfo(partId) is { is_clear: not 0 };
        return difficulty == (int)DifficultyType.Hard
            ?
            [
                (isEasierCleared, LocalizeManager.Format("WEEKQUEST_ATTRIBUTEMODAL_CONDITION_HARD1", easierPlace, day)),
                (IsCleared(Hard10_14PartId), LocalizeManager.Get("WEEKQUEST_ATTRIBUTEMODAL_CONDITION_HARD2")),
            ]
            :
            [
                (isEasierCleared, LocalizeManager.Format("WEEKQUEST_ATTRIBUTEMODAL_CONDITION_NORMAL1", easierPlace, day)),
                (IsCleared(Hard5_15PartId), LocalizeManager.Get("WEEKQUEST_ATTRIBUTEMODAL_CONDITION_NORMAL2")),
            ];
    }

    /// <summary>With an item it begins on the first order that gives it.</summary>
    public void Open(WeekQuestMap.Week week, Location location, int itemId)
    {
        bUnlock = week.IsUnlock(location);
        SetText(textPlace, QuestPlaceObj.NameOf(location));
        SetDifficulty(location.difficulty_type);
        SetLock(week, location.difficulty_type);
        buttonSkip.Node.Active = IsSkipReleased && week.IsSkipAble(location);
        Bind(buttonStart, OnTapStart);
        Bind(buttonSkip, OnTapSkip);
        var first = location.week_quest.FirstOrDefault(order => order.reward.Any(reward => reward.item_id == itemId))
            ?? location.week_quest.FirstOrDefault();
        foreach (var order in location.week_quest)
            AddTab(order, order == first);
        if (first != null)
            OnChangeOrder(first);
    }

    void AddTab(WeekQuest order, bool isOn)
    {
        if (ResponseCache.GetMasterCharacterFromId(order.character_id) is not { } person)
            return;
        var tab = Instantiate(tabTemplate, tabTemplate.Node.Parent)!;
        SetActive(tab, true);
        tab.Init(person, isOn, () => OnChangeOrder(order));
    }

    void OnChangeOrder(WeekQuest order)
    {
        currentSelectOrder = order;
        orderObj.Init(order);
        textTicketNum.Value = $"{order.cost_week_ap}";
    }

    void SetDifficulty(int difficulty)
    {
        foreach (var (index, star) in goDifficultyStars.Index())
            SetActive(star, index < difficulty);
    }

    void SetLock(WeekQuestMap.Week week, int difficulty)
    {
        goTensions.ForEach(part => SetActive(part, bUnlock));
        goSheepSuya.Active = !bUnlock;
        goOpenSet.Active = !bUnlock && difficulty > (int)DifficultyType.Easy;
        // It still takes taps, to say why it is locked.
        buttonStart.NormalColor = bUnlock ? Color.White : new Color(.55f, .5f, .62f);
        foreach (var (row, (isMet, text)) in conditions.Zip(ConditionsOf(week, difficulty)))
            row.Init(isMet, text);
    }

    void OnTapStart() => OnTap(SeId.WeekQuest_GameStart, OnStart);

    void OnTapSkip() => OnTap(SeId.Select, OnSkip);

    void OnTap(SeId sound, Action<WeekQuest>? action)
    {
        var hasAp = WeekQuestMapDataManager.Data?.week_ap >= (currentSelectOrder?.cost_week_ap ?? 1);
        SePlayer.PlaySE(bUnlock && hasAp ? sound : SeId.Select, false);
        if (!bUnlock)
            ToastCommonManager.SetToastCommon(LocalizeManager.Get("WEEKQUEST_LOCK_TOAST"));
        else if (!hasAp)
            OnShortage?.Invoke();
        else if (currentSelectOrder != null)
            action?.Invoke(currentSelectOrder);
    }
}

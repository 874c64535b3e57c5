namespace KITRA.SceneWeekQuest.QuestSelect.AttributeModal;

using KITRA.Common;
using KITRA.Common.Item;
using KITRA.Network.Response;

/// <summary>What each day of the week can bring, and the way to the days that are open.</summary>
public sealed class ModalAttribute : WeekDialog
{
    /// <summary>Sunday first.</summary>
    public List<AttributeTab> tabs = [];
    public required Text textAttribute,
        textTime,
        textAllQuestTime;
    public required Node goAllDayRoot,
        goBoost,
        goCloseMask;
    public required ScrollView scrollRect;
    public required ItemSUI itemTemplate;
    public required Button buttonMove;

    readonly List<ItemSUI> items = [];
    WeekQuestMap? weekQuestMap;
    int currentWeekNo;

    /// <summary>Gets the number of the chosen day.</summary>
    public Action<int>? OnMove { get; set; }

    public void Open(WeekQuestMap map, int initWeekNo)
    {
        weekQuestMap = map;
        foreach (var (weekNo, tab) in tabs.Index())
            tab.Init(weekNo, IsOpen(weekNo), weekNo == initWeekNo, () => OnChangeDay(weekNo));
        OnChangeDay(initWeekNo);
        Bind(buttonMove, OnTapMove);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        StartRoutine(AllQuestTimer());
        StartRoutine(ViewBoost());
    }

    IEnumerator AllQuestTimer()
    {
        StartRoutine(WeekPeriod.AllQuest.Follow(isOpen => goAllDayRoot.Active = isOpen));
        return WeekPeriod.AllQuest.CountDown(
            textAllQuestTime,
            "WEEKQUEST_ATTRIBUTEMODAL_ALLQUEST_DAYS",
            "WEEKQUEST_ATTRIBUTEMODAL_ALLQUEST_TIMES"
        );
    }

    IEnumerator ViewBoost() => WeekPeriod.Boost.Follow(isOpen => goBoost.Active = isOpen);

    bool IsOpen(int weekNo) => weekQuestMap!.week.Any(day => day.week_no == weekNo);

    void OnChangeDay(int weekNo)
    {
        currentWeekNo = weekNo;
        SetItems(weekNo);
        textTime.Value = LocalizeManager.Get(
            IsOpen(weekNo) ? "WEEKQUEST_ATTRIBUTEMODAL_TIME_OPEN" : "WEEKQUEST_ATTRIBUTEMODAL_TIME_CLOSE"
        );
        textAttribute.Value = LocalizeManager.Get($"WEEKQUEST_ATTRIBUTEMODAL_DAY{weekNo}");
        goCloseMask.Active = !IsOpen(weekNo);
        // It still takes taps, to say that the day is closed.
        buttonMove.NormalColor = IsOpen(weekNo) ? Color.White : new Color(.55f, .5f, .62f);
    }

    void SetItems(int weekNo)
    {
        items.ForEach(item => item.Node.Destroy());
        items.Clear();
        var rows = (ResponseCache.MetaGetData?.master_week_quest.list ?? []).Where(row => row.week_no == weekNo);
        foreach (var id in rows.SelectMany(row => row.reward).Select(reward => reward.item_id).Distinct())
        {
            var item = Instantiate(itemTemplate, scrollRect.Content)!;
            SetActive(item, true);
            item.Init(id, -1);
            items.Add(item);
        }
        scrollRect.VerticalPosition = 1;
    }

    void OnTapMove()
    {
        SePlayer.PlaySE(SeId.DecideSmall, false);
        if (!IsOpen(currentWeekNo))
        {
            ToastCommonManager.SetToastCommon(LocalizeManager.Get("WEEKQUEST_ATTRIBUTEMODAL_TOAST_MOVE"));
            return;
        }
        OnMove?.Invoke(currentWeekNo);
        Close();
    }
}

/// <summary>The tab of one day; an open day carries a mark.</summary>
public sealed class AttributeTab : UIBase
{
    public required Toggle toggle;
    public required Text textDay;
    public required Node textOpen;

    public void Init(int weekNo, bool bOpen, bool isOn, Action onChosen)
    {
        textDay.Value = LocalizeManager.Get($"WEEKQUEST_DAY{weekNo}");
        textOpen.Active = bOpen;
        SetToggleValue(toggle, isOn);
        SetToggleListener(toggle, on =>
        {
            if (!on)
                return;
            SePlayer.PlaySE(SeId.Select, false);
            onChosen();
        });
    }
}

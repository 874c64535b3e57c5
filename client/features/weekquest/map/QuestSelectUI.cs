namespace KITRA.SceneWeekQuest.QuestSelect;

using KITRA.Common;
using KITRA.Common.Card;
using KITRA.Modal;
using KITRA.Network.Api;
using KITRA.Network.Response;
using KITRA.SceneWeekQuest.QuestSelect.AttributeModal;
using KITRA.SceneWeekQuest.QuestSelect.OrderModal;
using KITRA.Tutorial;
using Button = Engine.Button;
using Location = KITRA.Network.Response.WeekQuestMap.Week.Location;
using WeekQuest = KITRA.Network.Response.WeekQuestMap.Week.Location.WeekQuest;

/// <summary>The town map with a pin for each place that asks for something on the shown day.</summary>
public sealed class QuestSelectUI : UIBase
{
    const float PinInterval = .12f;
    const string DaysLeftKey = "WEEKQUEST_ALLQUEST_DAYS",
        TimeLeftKey = "WEEKQUEST_ALLQUEST_TIMES";

    public List<QuestPlaceObj> placeObjs = [];
    public required Text textExplanation,
        textDaily,
        textAttribute,
        textAllQuestTime,
        textBoostLimit;
    public required Node goAllQuest,
        goBoostRoot;
    public required Picture imageAttribute;
    public required Button buttonL,
        buttonR,
        buttonHelp,
        buttonAttribute;
    public List<Node> goArrowDisabled = [];

    /// <summary>Hidden while there is no map, as after a first call that failed.</summary>
    public List<Node> goDayParts = [];

    WeekQuestMap? weekQuestMapData;
    Node? dialogRoot;
    int currentSelectIndex;
    ModalQuestOrder? modalQuestOrder;
    ModalAttribute? modalAttribute;

    public Action<Location, int>? OnStartGame { get; set; }
    public Action? OnShortage { get; set; }
    public Action<Location, WeekQuest>? OnSkip { get; set; }

    /// <summary>Off until the splash is gone, or the player would miss the animation.</summary>
    public bool IsEnableUnlockAnim { get; set; }

    WeekQuestMap.Week? ShownDay => weekQuestMapData?.week.ElementAtOrDefault(currentSelectIndex);

    protected override void OnCreate()
    {
        SetButtonListener(buttonHelp, OnHelp);
        SetButtonListener(buttonAttribute, OnAttribute);
    }

    protected override void OnEnable()
    {
        StartRoutine(UpdateAllQuestTime());
        StartRoutine(UpdateBoostTime());
    }

    public void Init(WeekQuestMap? data, int initWeekQuestId, Node dialogs)
    {
        CloseItemDetail();
        CloseOrderModal();
        CloseAttributeModal();
        CloseRuleModal();
        weekQuestMapData = data;
        dialogRoot = dialogs;
        var hasDays = data is { week.Length: > 0 };
        goDayParts.ForEach(part => SetActive(part, hasDays));
        if (data == null || !hasDays)
            return;
        var nextUpdate = WeekQuestMapDataManager.NextUpdateTime.ToLocalTime();
        textExplanation.Value = LocalizeManager.Format("WEEKQUEST_TIME_EXPLANATION", $"{nextUpdate:H:mm}");
        var isAllQuest = WeekPeriod.AllQuest.IsOpen;
        SetAllQuest(isAllQuest);
        data.week = [.. data.week.OrderBy(day => day.week_no)];
        // Today is the game day that ends with the next update, which is not Japan's for most players.
        var today = (int)nextUpdate.AddDays(-1).DayOfWeek;
        // While all days are open, home's mark may tell of something new on another one.
        var shown = data
            .week.OrderByDescending(day => isAllQuest && day.location.Any(place => place.GetWeekQuest(initWeekQuestId) != null))
            .ThenByDescending(day => isAllQuest && day.difficulty.Any(IsUnseen))
            .ThenByDescending(day => day.week_no == today)
            .First();
        ShowDay(Array.IndexOf(data.week, shown));
    }

    public void OpenOrderModal(int weekQuestId, int itemId)
    {
        if (weekQuestMapData?.GetLocation(weekQuestId) is { } location)
            OnSelectPlace(location, itemId);
        else
            ToastCommonManager.SetToastCommon(LocalizeManager.Get("WEEKQUEST_NO_OPEN"));
    }

    public void CloseOrderModal() => modalQuestOrder?.CloseImmediate();

    public void CloseAttributeModal() => modalAttribute?.CloseImmediate();

    static void CloseRuleModal() => TutorialManager.CloseModal();

    static void CloseItemDetail()
    {
        foreach (var dialog in ModalManager.ObjectList.FindAll(one => one.Exists() && one.Get<ModalDetailItem>() != null))
            dialog.Destroy();
    }

    /// <summary>While all days are open the arrows page through them; otherwise they are dimmed and say why.</summary>
    void SetAllQuest(bool flag)
    {
        goAllQuest.Active = flag;
        goArrowDisabled.ForEach(veil => SetActive(veil, !flag));
        SetButtonListener(buttonL, flag ? ChangeDayLeft : ToastAllQuest);
        SetButtonListener(buttonR, flag ? ChangeDayRight : ToastAllQuest);
    }

    IEnumerator UpdateAllQuestTime()
    {
        StartRoutine(WeekPeriod.AllQuest.Follow(SetAllQuest));
        return WeekPeriod.AllQuest.CountDown(textAllQuestTime, DaysLeftKey, TimeLeftKey);
    }

    IEnumerator UpdateBoostTime()
    {
        StartRoutine(WeekPeriod.Boost.Follow(isOpen => goBoostRoot.Active = isOpen));
        return WeekPeriod.Boost.CountDown(textBoostLimit, DaysLeftKey, TimeLeftKey);
    }

    /// <summary>Shows, once, the opening of each difficulty of the shown day that the player has not seen open.</summary>
    public IEnumerator PlayUnlock()
    {
        var opened = ShownDay?.difficulty.Where(IsUnseen).ToList() ?? [];
        if (opened.Count == 0)
            yield break;
        using var hold = new Hold(Off.Input);
        var pins = new List<Routine>();
        foreach (var level in opened)
        {
            new WeekQuestViewUnlock { post_data = { week_no = ShownDay!.week_no, difficulty_type = level.difficulty_type } }.Send(
                QueueType.Less
            );
            level.is_view = 1;
            pins.AddRange(
                placeObjs
                    .Where(pin => pin.Location?.difficulty_type == level.difficulty_type)
                    .Select(pin => StartRoutine(pin.PlayUnlock()))
            );
        }
        yield return Wait.While(() => pins.Exists(pin => pin.IsRunning));
        // One message leaves the header free; the other pins have been seen to open.
        var hardest = opened.MaxBy(level => level.difficulty_type)!.difficulty_type;
        ToastCommonManager.SetToastCommon(
            LocalizeManager.Format(
                hardest == (int)DifficultyType.Hard ? "WEEKQUEST_UNLOCK_TOAST_HARD" : "WEEKQUEST_UNLOCK_TOAST_NORMAL",
                QuestPlaceObj.NameOf(placeObjs.Find(pin => pin.Location?.difficulty_type == hardest)?.Location)
            )
        );
        ResetLocationAnimation();
    }

    /// <summary>Starts the bobbing of all open pins anew, so that a newly opened one moves in step with the rest.</summary>
    public void ResetLocationAnimation() => placeObjs.ForEach(pin => pin.ResetUnlockAnimation());

    static bool IsUnseen(WeekQuestMap.Week.Difficulty level) =>
        level is { difficulty_type: > (int)DifficultyType.Easy, unlock: not 0, is_view: 0 };

    void ShowDay(int index)
    {
        currentSelectIndex = index;
        SetDay(ShownDay!);
    }

    void SetDay(WeekQuestMap.Week week)
    {
        textDaily.Value = LocalizeManager.Get($"WEEKQUEST_DAY{week.week_no}");
        textAttribute.Value = LocalizeManager.Get($"WEEKQUEST_ATTRIBUTEMODAL_DAY{week.week_no}");
        imageAttribute.Sprite = CardMarks.Sin(week.sin);
        var hardestOpen = week.location.Where(week.IsUnlock).MaxBy(place => place.difficulty_type);
        foreach (var pin in placeObjs)
        {
            var location = week.location.FirstOrDefault(place => place.location_code == pin.locationCode);
            // A pin whose opening is still to be shown begins locked.
            var isOpen =
                location != null
                && week.IsUnlock(location)
                && !week.difficulty.Any(level => level.difficulty_type == location.difficulty_type && IsUnseen(level));
            pin.OnSelect = place => OnSelectPlace(place, 0);
            pin.Init(location, isOpen, location == hardestOpen, Array.IndexOf(week.location, location) * PinInterval);
        }
        if (IsEnableUnlockAnim && !SceneWeekQuest.IsOpenUpdateModal)
            StartRoutine(PlayUnlock());
    }

    void ChangeDayLeft() => ChangeDay(-1);

    void ChangeDayRight() => ChangeDay(1);

    void ChangeDay(int step)
    {
        SePlayer.PlaySE(SeId.Select, false);
        var days = weekQuestMapData?.week.Length ?? 0;
        if (days > 0)
            ShowDay((currentSelectIndex + step + days) % days);
    }

    static void ToastAllQuest()
    {
        SePlayer.PlaySE(SeId.Select, false);
        ToastCommonManager.SetToastCommon(LocalizeManager.Get("WEEKQUEST_NO_ALLQUEST"));
    }

    void OnHelp() => StartRoutine(TutorialManager.OpenModal(TutorialType.WeekQuest, TutorialStep.Start, null, true));

    void OnAttribute()
    {
        if (ShownDay is not { } day || modalAttribute.Exists())
            return;
        SePlayer.PlaySE(SeId.Select, false);
        modalAttribute = WeekDialog.Make<ModalAttribute>("WeekQuest/Modal_Attribute", dialogRoot!);
        modalAttribute.OnMove = weekNo => ShowDay(Array.FindIndex(weekQuestMapData!.week, one => one.week_no == weekNo));
        modalAttribute.Open(weekQuestMapData!, day.week_no);
    }

    void OnSelectPlace(Location location, int itemId)
    {
        if (weekQuestMapData?.GetWeekByLocation(location) is not { } day || modalQuestOrder.Exists())
            return;
        modalQuestOrder = WeekDialog.Make<ModalQuestOrder>("WeekQuest/Modal_Order", dialogRoot!);
        modalQuestOrder.OnStart = order => OnStartGame?.Invoke(location, order.week_quest_id);
        modalQuestOrder.OnSkip = order => OnSkip?.Invoke(location, order);
        modalQuestOrder.OnShortage = OnShortage;
        modalQuestOrder.Open(day, location, itemId);
    }
}

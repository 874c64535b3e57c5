namespace KITRA.SceneQuest.UI;

using KITRA.Common.Header;
using KITRA.SceneQuest.Coma;
using KITRA.Tutorial;
using Analytics = KITRA.Util.Ad.Event.Manager;

/// <summary>Wins a mastered duel again, once or several times, without dancing it.</summary>
public sealed class QuickClearModalUI : QuestDialog
{
    const int MostClearsWithoutLimit = 5;

    public required Button backGroundButton,
        closeButton,
        battlePrepareButton,
        startButton_Once,
        startButton_Multiple;
    public required Text stageName,
        requireAPText,
        startButtonText_Once,
        startButtonText_Multiple,
        priceText_Once,
        priceText_Multiple;
    public List<BattleResultStarUI> missionClearList = [];
    public required DropList drops;
    public required SecretMapChallengeUI challenge;
    public required HeaderCommon headerCommon;
    public required AdModalButtonControlUI adModalButtonUI;

    EventDataManager.EventData? eventData;
    int requireAP;
    int enableClearExecuteMaxNum;

    /// <summary>Tries a day; 0 where there is no limit.</summary>
    int limit;
    bool isNowQuickClear;

    public int PartID { get; private set; }

    protected override bool CanGoBack => base.CanGoBack && !PrepareTutorials.IsSkipLesson;

    /// <summary>How many clears the AP and the tries allow at one go.</summary>
    public static int MostClears(int haveAP, int requireAP, int limit, int triesLeft)
    {
        var affordable = requireAP > 0 ? haveAP / requireAP : int.MaxValue;
        return Math.Min(affordable, limit > 0 ? Math.Min(limit, triesLeft) : MostClearsWithoutLimit);
    }

    public void Initialize(int partID)
    {
        PartID = partID;
        eventData = EventDataManager.GetByQuestCode(ComaDataManager.QuestCode);
        requireAP = BattleStageDataManager.Get(partID)?.cost_ap ?? 0;

        headerCommon.ShowCountersAndHome();
        headerCommon.OnVirtualSupplyFinished = UpdateDropItemHaveCount;
        headerCommon.OnApSupplyFinished = Refresh;
        SetText(stageName, MasterQuestDataManager.GetPartName(partID));
        var stars = QuestClearDataManager.GetPartClearInfo(partID)?.star ?? 0;
        for (var i = 0; i < missionClearList.Count; i++)
            missionClearList[i].SetStarOnOffChange(i < stars);
        drops.Fill(eventData);
        InitializeTries();
        SetClearButtonInfo();

        CloseBy(closeButton, backGroundButton);
        SetButtonListener(battlePrepareButton, OnBattlePrepareButton);
        SetButtonListener(startButton_Once, OnOnceClearButton);
        SetButtonListener(startButton_Multiple, OnMultipleClearButton);
    }

    public void SetClearButtonInfo()
    {
        enableClearExecuteMaxNum = Math.Max(
            1,
            MostClears(ItemDataManager.ApTotalCount, requireAP, limit, DailyTries.Left(PartID))
        );
        var label = LocalizeManager.Get("QUEST_QUICK_CLEAR_MODAL_START_BUTTON");
        requireAPText.Value = $"{requireAP:#,0}";
        startButtonText_Once.Value = string.Format(label, 1);
        priceText_Once.Value = $"{requireAP:#,0}";
        // The gold button offers the most that is possible; a single clear needs no second button beside it.
        startButton_Once.Node.Active = enableClearExecuteMaxNum > 1;
        startButtonText_Multiple.Value = string.Format(label, enableClearExecuteMaxNum);
        priceText_Multiple.Value = $"{requireAP * enableClearExecuteMaxNum:#,0}";
    }

    public void UpdateDropItemHaveCount() => drops.UpdateHaveCounts();

    public void SetActiveAdModalButtonUI() => adModalButtonUI.SetActiveAllObj();

    /// <summary>The lesson on skipping goes on in battle preparation.</summary>
    public void Tutorial27_3_0() => Lesson.PointAt(battlePrepareButton.Node, ArrowDir.BottomLeft);

    protected override void OnBack() => QuickClearModalSetting.CloseQuickClearModal();

    protected override void OnUncovered() => Refresh();

    void InitializeTries()
    {
        limit = DailyTries.LimitOfShownMap();
        challenge.Node.Active = limit > 0;
        if (limit > 0)
            challenge.Initialize(PartID, limit, Refresh);
        adModalButtonUI.Initialize(
            AdModalButtonControlUI.AdRequireType.BattleCount,
            showedAdEvent_AP: Refresh,
            showAdEvent_BattleCount: Refresh,
            PartID,
            limit,
            onClickBtn: null,
            isFromQuestMap: false,
            isRequireCheckPlayCount: limit > 0
        );
    }

    /// <summary>After anything that changes AP, tries or items.</summary>
    void Refresh()
    {
        SetClearButtonInfo();
        UpdateDropItemHaveCount();
        SetActiveAdModalButtonUI();
        challenge.RecovertHaveChallengeNum();
        QuestUI.Instance?.UpdateHantItemNum();
    }

    void OnOnceClearButton() => StartRoutine(Clear(1));

    void OnMultipleClearButton() => StartRoutine(Clear(enableClearExecuteMaxNum));

    void OnBattlePrepareButton()
    {
        QuestSoundSystem.PlaySE(SeId.Select);
        QuickClearModalSetting.CloseQuickClearModal_NotAction();
    }

    IEnumerator Clear(int count)
    {
        if (isNowQuickClear)
            yield break;
        isNowQuickClear = true;
        QuestSoundSystem.PlaySE(SeId.Select);
        SetActiveBlockTap(true);
        var check = PlaySupply.IsClearPartStartRequire(requireAP * count, limit > 0 ? challenge : null);
        yield return check;
        if (check.Result<bool>())
            yield return QuickClear(count);
        Refresh();
        SetActiveBlockTap(false);
        isNowQuickClear = false;
    }

    /// <summary>Ends when the result and all that follows it have been closed.</summary>
    IEnumerator QuickClear(int count)
    {
        var userBefore = UserManager.GetCurrentUser();
        var call = ApiManager.QuestQuickClear(PartID, count, limit);
        yield return call;
        if (call.Result<Status>() != Status.Success || ResponseCache.QuestQuickBattle is not { } answer)
            yield break;

        QuestClearDataManager.UpdateLastPlayMapInfo(PartID);
        ComaDataManager.SetPosLocationMark(PartID);
        // Near the screen's edge the mark would stand behind the map's widgets.
        QuestSystem.SetScreenScroll();
        var results = answer.battle_result.list ?? [];
        if (drops.DropsHuntItem && results.Any(result => result.reward.Any(reward => reward.id == eventData!.HantItemId)))
            Analytics.Event_GetBoost(eventData!.EventId);
        yield return QuickClearResultModalSetting.CreateQuickClearResultModal(this, answer, eventData, userBefore, Refresh);
    }
}

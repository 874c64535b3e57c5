namespace KITRA.SceneQuest.UI;

using KITRA.Common;

// The start and skip buttons, and what must hold before a duel begins.
public sealed partial class BattlePrepareModalUI
{
    /// <summary>The server's battle_cut.</summary>
    public enum SkipType
    {
        None,
        Cut,
        PaidCut,
    }

    public required Button buttonStartBattle;
    public required Text requireAPText;

    /// <summary>Strikes the price and shows 0 while the first win is free.</summary>
    public List<Node> zeroAPMarks = [];

    /// <summary>On the buttons that skip the duel.</summary>
    public List<Text> skipPrices = [];

    /// <summary>What the skip button costs without VIP: AP, or on a special event gems as well.</summary>
    public required Node skipPriceAp,
        skipPriceBoth;
    public required Text skipPriceGems;

    bool isNowStartPart;

    /// <summary>The campaign that makes this start free, or null.</summary>
    int? zeroAPCampaignID;

    int CostAP => zeroAPCampaignID == null ? comaFixedInfo.requireAP : 0;

    public void OnBattleStartButton() => TryStart(SkipType.None);

    public void OnBattleCutButton(bool isVizidAraraNeed)
    {
        if (predictionType == PredictionType.Win2)
            TryStart(isVizidAraraNeed ? SkipType.PaidCut : SkipType.Cut);
    }

    public void OnBattleCutButtonNotVip()
    {
        if (predictionType != PredictionType.Win2)
            return;
        // The player may have joined since this dialog opened.
        if (UserManager.IsVipUser())
        {
            OnBattleCutButton(false);
            return;
        }
        EndTutorial();
        OpenBeside<EventBattleSkipModalUI>("Quest/EventBattleSkip")?.Initialize(CostAP, OnBattleCutButton);
    }

    void InitializeStart()
    {
        requireAPText.Value = $"{comaFixedInfo.requireAP:#,0}";
        UpdateZeroAPCampaign();
        skipPriceAp.Active = !IsPaidSkipEvent;
        skipPriceBoth.Active = IsPaidSkipEvent;
        skipPriceGems.Value = $"{EventBattleSkipModalUI.Cost}";
        SetButtonListener(buttonStartBattle, OnBattleStartButton);
        SetButtonListener(buttonSkipVip, () => OnBattleCutButton(false));
        SetButtonListener(buttonSkip, IsPaidSkipEvent ? OnBattleCutButtonNotVip : () => OnBattleCutButton(false));
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        // The price comes back as soon as the campaign ends, so that Start never charges what was not shown.
        if (zeroAPCampaignID != null)
            UpdateZeroAPCampaign();
    }

    void UpdateZeroAPCampaign()
    {
        var isCleared = QuestClearDataManager.GetPartClearInfo(comaFixedInfo.stageID) is { is_clear: 1 };
        zeroAPCampaignID = isCleared ? null : DropBoosts.Running(CampaignType.ZeroAp)?.campaign_id;
        foreach (var mark in zeroAPMarks)
            SetActive(mark, zeroAPCampaignID != null);
        foreach (var price in skipPrices)
            price.Value = $"{CostAP:#,0}";
    }

    void TryStart(SkipType skipType)
    {
        if (!isNowStartPart && !IsOpenCyalumeSelectModal)
            StartRoutine(CheckCanStartBattle(skipType));
    }

    IEnumerator CheckCanStartBattle(SkipType skipType)
    {
        EndTutorial();
        if (!CheckStageData())
            yield break;
        QuestSoundSystem.PlaySE(SeId.DecideBig);
        if (!CheckDancers())
            yield break;

        isNowStartPart = true;
        SetActiveBlockTap(true);
        var check = PlaySupply.IsClearPartStartRequire(CostAP, isRequireCheckPlayCount ? challenge : null);
        yield return check;
        if (check.Result<bool>())
        {
            var boot = BootBattle(skipType);
            yield return boot;
            if (boot.Result<bool>())
                yield break;
        }
        SetActiveAdModalButtonUI();
        SetActiveBlockTap(false);
        isNowStartPart = false;
    }

    /// <summary>Shows a toast for each thing that the stage lacks.</summary>
    bool CheckStageData()
    {
        var missing = MissingStageData().ToList();
        missing.ForEach(Toast);
        return missing.Count == 0;
    }

    IEnumerable<string> MissingStageData()
    {
        if (masterBattle is not { chara_id_list.list.Length: > 0 })
            yield return "QUEST_BATTLE_PREPARE_MODAL_ENEMY_TEAM_DATA_NOT_FOUND";
        if (masterBattle is not { sins_list.list.Length: > 0 })
            yield return "QUEST_BATTLE_PREPARE_MODAL_STAGE_SIN_DATA_NOT_FOUND";
        if (masterBattle is not { value_lv1: not 0, value_lv2: not 0, value_lv3: not 0 })
            yield return "QUEST_BATTLE_PREPARE_MODAL_SCORE_DATA_NOT_FOUND";
    }

    bool IsCharaSet() => GetNowTeamData()?.chara?.Any(card => card != null) == true;

    bool IsBirthDayCharaSet() =>
        GetNowTeamData()?.chara?.Any(card => card?.master_charaCard?.chara_id == birthDayCharaID) == true;

    /// <summary>Shows a toast for each thing that the team lacks.</summary>
    bool CheckDancers()
    {
        var hasDancer = IsCharaSet();
        var hasBirthdayChild = birthDayCharaID == 0 || IsBirthDayCharaSet();
        if (!hasDancer)
            CreateCharaCardShortageToast();
        if (!hasBirthdayChild)
            CreateBirthDayCharaCardShortageToast();
        return hasDancer && hasBirthdayChild;
    }

    static void CreateCharaCardShortageToast() => Toast("QUEST_BATTLE_PREPARE_MODAL_CHARA_CARD_SHORTAGE");

    static void CreateBirthDayCharaCardShortageToast() => Toast("QUEST_BATTLE_PREPARE_MODAL_BIRTHDAY_CHARA_CARD_SHORTAGE");

    static void Toast(string key) => ToastCommonManager.SetToastCommon(LocalizeManager.Get(key));
}

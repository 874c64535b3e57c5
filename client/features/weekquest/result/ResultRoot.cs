namespace KITRA.SceneWeekQuest.Result;

using KITRA.App;
using KITRA.Common;
using KITRA.Common.Item;
using KITRA.Emote;
using KITRA.Network.Response;
using KITRA.SceneTouch.UI;
using VemraUtil.Emote;

/// <summary>After an order: the student who asked has a word to say, and the rewards pop in.</summary>
public sealed class ResultRoot : UIBase
{
    const float RewardInterval = .1f;

    public required LayeredCharacter emotePlayer;
    public required TouchMessageBoxUI messageBox;
    public required Button buttonAgain,
        buttonMap;
    public required Text textTicketNum;
    public required ScrollView scrollReward;
    public required ResultRewardItem itemTemplate;
    public required Node textNoReward;

    readonly List<ResultRewardItem> items = [];
    int cost;

    /// <summary>The map has changed, so that playing again must first refresh it.</summary>
    bool bNeedUpdate;

    public Action? OnAgain { get; set; }
    public Action? OnMap { get; set; }
    public Action? OnShortage { get; set; }
    public Action? OnMapUpdate { get; set; }

    /// <summary>Run it on another host: this screen is hidden meanwhile.</summary>
    public IEnumerator PreloadResources(int charaId) => Loader.LoadCharacter(emotePlayer, charaId, 1, true, true, "");

    public void Init(
        WeekQuestResult result,
        WeekQuestMap map,
        int locationId,
        int weekQuestId,
        string strToast,
        bool bAllQuest,
        bool bSkip
    )
    {
        BackButtonManager.SetBackAction(OnBack);
        SceneWeekQuest.PlayMusic(SceneWeekQuest.ResultMusic);
        var order = map.GetWeekQuest(locationId, weekQuestId);
        cost = order?.cost_week_ap ?? 1;
        bNeedUpdate = result.is_daily_update != 0 || order == null || bAllQuest && !map.IsOpenAllQuest(GameTimer.Now);
        buttonAgain.Node.Active = !bSkip;
        textTicketNum.Value = $"{cost}";
        SetButtonListener(buttonAgain, OnTapAgain);
        SetButtonListener(buttonMap, OnBack);
        SetRewards(result);
        StartRoutine(PlayReward(strToast));
        Say(result);
        StartRoutine(PlayVoice(result.voice_code));
        EmotePlayerBase.PlayMotion(
            emotePlayer,
            MotionPathManager.GetMotionPathFromServerType((MotionType)result.motion_type, result.character_id)
        );
    }

    protected override void OnEnable() => StartRoutine(Hold.Lasting(Off.Overlays));

    void OnBack()
    {
        SePlayer.PlaySE(SeId.Cancel, false);
        Sound.Manager.StopVoice();
        OnMap?.Invoke();
    }

    void OnTapAgain()
    {
        SePlayer.PlaySE(SeId.DecideSmall, false);
        if (bNeedUpdate || GameTimer.Now >= WeekQuestMapDataManager.NextUpdateTime)
            OnMapUpdate?.Invoke();
        else if (WeekQuestMapDataManager.Data?.week_ap < cost)
            OnShortage?.Invoke();
        else
            OnAgain?.Invoke();
    }

    void SetRewards(WeekQuestResult result)
    {
        items.ForEach(item => item.Node.Destroy());
        items.Clear();
        foreach (var reward in result.reward)
        {
            var item = Instantiate(itemTemplate, scrollReward.Content)!;
            SetActive(item, true);
            item.Init(reward, result.boost_rate > 100);
            items.Add(item);
        }
        textNoReward.Active = items.Count == 0;
        scrollReward.VerticalPosition = 1;
    }

    IEnumerator PlayReward(string strToast)
    {
        foreach (var (index, item) in items.Index())
        {
            yield return Wait.Seconds(RewardInterval);
            item.PlayAnim();
            SePlayer.PlaySE(SeId.BattleResultReward, false);
            // A list longer than its panel follows the newest entry.
            scrollReward.VerticalPosition = 1 - (index + 1f) / items.Count;
        }
        if (strToast != "")
            ToastCommonManager.SetToastCommon(strToast);
    }

    void Say(WeekQuestResult result)
    {
        messageBox.AutoMessageReset = false;
        messageBox.Initialize();
        messageBox.ResetDrawMessages();
        messageBox.IsPlayMessageSound = false;
        messageBox.DrawName = ResponseCache.GetMasterCharacterFromId(result.character_id)?.title ?? "";
        messageBox.SetPlateOf(result.character_id);
        messageBox.DrawMessage = result.text;
        StartRoutine(messageBox.DrawMessageProc(true, null, true, false));
    }

    IEnumerator PlayVoice(string voiceCode)
    {
        if (voiceCode == "")
            yield break;
        Sound.Manager.PlayVoice(voiceCode, false);
        yield return Wait.While(static () => Sound.Manager.IsLoadVoice);
        EmotePlayerBase.SetLipSynchInfo(emotePlayer, Sound.Manager.CurrentVoiceSource, null);
    }
}

/// <summary>One reward of a result; a boosted count is coloured and marked.</summary>
public sealed class ResultRewardItem : UIBase
{
    static readonly Color Boosted = new(1, 37 / 255f, 133 / 255f);

    public required ClipPlayer anim;
    public required ItemSUI itemS;
    public required Text textNum;
    public required Node goBoost;

    public void Init(WeekQuestResult.Reward reward, bool bBoost)
    {
        itemS.Init(reward.item_id, -1);
        textNum.Value = LocalizeManager.Format("WEEKQUEST_RESULT_ITEM_NUM", $"{reward.count:#,0}");
        if (bBoost)
        {
            textNum.Color = Boosted;
            textNum.OutlineColor = Color.White;
        }
        goBoost.Active = bBoost;
    }

    public void PlayAnim() => anim.Play("Pop");
}

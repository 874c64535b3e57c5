namespace KITRA.SceneQuest.UI;

using KITRA.Network.Response;

/// <summary>One win of a quick clear: its experience and its rewards.</summary>
public sealed class QuickClearResultInfoUI : UIBase
{
    const string OpenClip = "AutoResult_Open";
    const float SecondsBetweenRewards = .05f;

    public required Text clearNumText,
        getEXPText,
        textNumPlus;
    public required Node vipObj,
        expBoost,
        body;
    public required RewardBarUI barOrigin;
    public required ClipPlayer anim;
    readonly List<RewardBarUI> resultRewardBarUIs = [];

    /// <summary>boostedItemID is the event's hunt item while it is boosted, else 0.</summary>
    public void Initialize(int clearNum, BattleResult.List battleResult, int boostedItemID)
    {
        var experience = Math.Max(0, battleResult.reward_rp - battleResult.reward_rp_vip);
        clearNumText.Value = LocalizeManager.Format("QUEST_QUICK_CLEAR_RESULT_MODAL_CLEAR_NUM", clearNum);
        getEXPText.Value = LocalizeManager.Format("QUEST_QUICK_CLEAR_RESULT_MODAL_CLEAR_GET_RP_TEXT", experience);
        textNumPlus.Value = LocalizeManager.Format("BATTLE_RESULT_PLAYER_VIP_EXP_NUM", battleResult.reward_rp_vip);
        vipObj.Active = battleResult.reward_rp_vip > 0;
        expBoost.Active = DropBoosts.IsMarked(CampaignType.Exp);

        foreach (var reward in battleResult.reward)
        {
            if (ItemDataManager.Get(reward.id) is not { } item)
                continue;
            var campaign = item.ItemType == (int)ItemType.Virtual ? CampaignType.Money : CampaignType.ItemDrop;
            var bar = Instantiate(barOrigin, barOrigin.Node.Parent)!;
            SetActive(bar, true);
            bar.Init(item, reward.count, reward.id == boostedItemID || DropBoosts.IsMarked(campaign), reward.special_drop_count);
            resultRewardBarUIs.Add(bar);
        }
    }

    public IEnumerator PlayOpen()
    {
        body.Active = true;
        anim.Play(OpenClip);
        yield return Wait.Seconds(3 * SecondsBetweenRewards);
        foreach (var bar in resultRewardBarUIs)
        {
            QuestSoundSystem.PlaySE(SeId.BattleResultReward);
            bar.PlayRewardAnim();
            yield return Wait.Seconds(SecondsBetweenRewards);
        }
        yield return Wait.Seconds(2 * SecondsBetweenRewards);
    }

    public void SetAllInteractableRewardItem(bool active) => resultRewardBarUIs.ForEach(bar => bar.SetInteractable(active));

    public void Skip()
    {
        body.Active = true;
        RewardBarUI.ShowEnd(anim);
        resultRewardBarUIs.ForEach(bar => bar.Skip());
    }
}

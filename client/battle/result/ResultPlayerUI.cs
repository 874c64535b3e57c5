namespace KITRA.SceneBattle.UI;

using KITRA.Network.Response;

/// <summary>The player's name, level and experience gauge on the result screen.</summary>
public sealed class ResultPlayerUI : UIBase
{
    /// <summary>The level-up effect; it calls <see cref="LevelUpText"/>.</summary>
    public required ClipPlayer anim;
    public required Text playerNameTxt;
    public required Text numLvText;
    public required Text lvText;
    public required ResultExpGauge rpGauge;
    public required Text numExpText;
    public required ClipPlayer numExpAnim;
    public required Node vipObj;
    public required Text textNumPlus;

    User.List? oldInfo;
    User.List? currentInfo;
    int nowRank = 1;
    int getRp;
    int getVipRp;
    bool isExpCampaign;

    public bool IsExpEnd { get; private set; }

    static MasterPlayerLv? Levels => ResponseCache.MetaGetData?.master_player_lv;
    static int TopLevel => Levels?.list is [_, ..] rows ? rows.Max(row => row.lv) : 0;
    bool WasOnTop => oldInfo == null || oldInfo.level >= TopLevel;

    /// <param name="_oldInfo">The player before the battle.</param>
    /// <param name="_currentInfo">The player after it.</param>
    /// <param name="rp">All experience earned.</param>
    /// <param name="vipRp">The part of it that is the VIP bonus.</param>
    /// <param name="expCampaign">A campaign has raised it.</param>
    public void Init(User.List? _oldInfo, User.List? _currentInfo, int rp, int vipRp, bool expCampaign)
    {
        oldInfo = _oldInfo;
        currentInfo = _currentInfo;
        getRp = rp;
        getVipRp = Math.Max(vipRp, 0);
        isExpCampaign = expCampaign;
        IsExpEnd = false;
        lvText.Value = LocalizeManager.Get("BATTLE_RESULT_PLAYER_RANK");
        playerNameTxt.Value = currentInfo?.name ?? "";
        ShowLevelOf(oldInfo);
        textNumPlus.Value = LocalizeManager.Format("BATTLE_RESULT_PLAYER_VIP_EXP_NUM", getVipRp);
        vipObj.Active = getVipRp > 0;
    }

    public IEnumerator PlayRpGaugeProcess()
    {
        ShowGain();
        if (!WasOnTop && rpGauge.Exists())
        {
            numExpAnim.Play(isExpCampaign ? "EXP_On_EventBoost" : "EXP_On");
            rpGauge.DoProc(getRp, LevelUp, () => IsExpEnd = true);
            yield return Wait.Until(() => IsExpEnd);
        }
        IsExpEnd = true;
    }

    public void Skip()
    {
        ShowGain();
        rpGauge.Stop();
        IsExpEnd = true;
        if (oldInfo == null || currentInfo == null)
            return;
        ShowLevelOf(currentInfo);
        if (currentInfo.level > oldInfo.level)
            anim.JumpToEnd();
    }

    void ShowGain()
    {
        var gain = LocalizeManager.Format("BATTLE_RESULT_PLAYER_EXP_NUM", getRp - getVipRp);
        numExpText.Value = WasOnTop ? LocalizeManager.Get("BATTLE_RESULT_PLAYER_RANK_MAX") : gain;
        numExpText.Node.Active = true;
        textNumPlus.Node.Active = getVipRp > 0;
    }

    void ShowLevelOf(User.List? user)
    {
        nowRank = user?.level ?? 1;
        SetPlayerRank(nowRank);
        if (user != null && Levels is { } levels && levels.TryGetRankDifferenceRp(nowRank, user.rp, out var gathered))
            SetGauge(gathered);
    }

    void LevelUp()
    {
        nowRank++;
        PlayLvUpAnim();
        SetGauge(0);
    }

    void SetGauge(int gathered)
    {
        if (nowRank < TopLevel && ResponseCache.MetaGetData?.GetMasterPlayerLvFromLv(nowRank) is { need_exp: > 0 } row)
            rpGauge.SetGaugeValue(0, row.need_exp, gathered);
        else
            rpGauge.ForceMaxValue();
    }

    void PlayLvUpAnim()
    {
        anim.Replay();
        SePlayer.PlaySE(SeId.LevelUp, false);
    }

    void LevelUpText() => SetPlayerRank(nowRank);

    void SetPlayerRank(int rank) => numLvText.Value = LocalizeManager.Format("BATTLE_RESULT_PLAYER_RANK_NUM", rank);
}

namespace KITRA.SceneHome.UI;

/// <summary>The player's level and experience; a tap opens the details.</summary>
public sealed class PlayerLevelUI : UIBase
{
    public required Button button,
        closeButton;
    public required Slider rankGauge,
        infoRankGauge;
    public required Text rankGaugeText,
        rankNumText,
        infoRankNum,
        infoRankExp,
        infoNextRankExp,
        rankText,
        nextRankText,
        playerLevelText;
    public required Node iconVip,
        infoRoot;
    public required ClipPlayer animation;

    protected override void OnCreate()
    {
        infoRoot.Active = false;
        rankText.Value = LocalizeManager.Get("HOME_PLAYER_INFO_LEVEL");
        nextRankText.Value = LocalizeManager.Get("HOME_PLAYER_INFO_NEXT_LEVEL");
        playerLevelText.Value = LocalizeManager.Get("HOME_PLAYER_INFO_PLAYER_LEVEL");
        SetButtonListener(button, OnClickOpen);
        SetButtonListener(closeButton, OnClickClose);
    }

    protected override void OnDisable()
    {
        if (infoRoot is not { Active: true })
            return;
        BackButtonManager.DelItemBackAction(OnClickClose);
        infoRoot.Active = false;
    }

    void OnClickOpen()
    {
        SePlayer.PlaySE(SeId.DecideSmall, false);
        StartRoutine(OpenLevelInfoMenu());
    }

    void OnClickClose()
    {
        SePlayer.PlaySE(SeId.Cancel, false);
        StartRoutine(CloseLevelInfoMenu());
    }

    public void UpdateView()
    {
        if (UserManager.GetCurrentUser() is not { } user || user.LevelProgress is not var (current, maximum, isLast))
            return;
        foreach (var gauge in (ReadOnlySpan<Slider?>)[rankGauge, infoRankGauge])
        {
            gauge?.Max = maximum;
            SetSliderValue(gauge, current);
        }
        var percent = isLast || maximum <= 0 ? 100 : Math.Min(100, current * 100L / maximum);
        rankGaugeText.Value = LocalizeManager.Format("HOME_PLAYER_INFO_EXP_GAUGE", percent);
        infoRankExp.Value = LocalizeManager.Format("HOME_PLAYER_INFO_EXP_INFO", $"{current:#,0}", $"{maximum:#,0}");
        rankNumText.Value = $"{user.level:#,0}";
        infoRankNum.Value = $"{user.level:#,0}";
        var nextLevel = ResponseCache.MetaGetData!.GetNeedExpPlayerLvFromLv(user.level);
        infoNextRankExp.Value = $"{Math.Max(0, nextLevel - user.rp):#,0}";
        iconVip.Active = UserManager.IsVipUser();
    }

    public IEnumerator OpenLevelInfoMenu()
    {
        if (infoRoot is not { Active: false } || animation is not { IsPlaying: false })
            yield break;
        infoRoot.Active = true;
        BackButtonManager.SetBackAction(OnClickClose);
        yield return animation.Play("Wid_Rank_In");
    }

    public IEnumerator CloseLevelInfoMenu()
    {
        if (infoRoot is not { Active: true } || !animation.Exists() || animation.IsPlayingClip("Wid_Rank_Out"))
            yield break;
        BackButtonManager.DelItemBackAction(OnClickClose);
        yield return animation.Play("Wid_Rank_Out");
        infoRoot.Active = false;
    }
}

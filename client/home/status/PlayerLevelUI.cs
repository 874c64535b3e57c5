namespace KITRA.SceneHome.UI;

using System.Collections;
using Engine;
using KITRA.Data;
using KITRA.Localize;
using KITRA.Network;
using KITRA.Util.Sound;

/// <summary>The player's level and experience; a tap opens the details.</summary>
public sealed class PlayerLevelUI : UIBase
{
    /// <summary>What the last level needs.</summary>
    const int NoNextLevel = -1;

    public Button? button,
        closeButton;
    public Slider? rankGauge,
        infoRankGauge;
    public Text? rankGaugeText,
        rankNumText,
        infoRankNum,
        infoRankExp,
        infoNextRankExp,
        rankText,
        nextRankText,
        playerLevelText;
    public Node? iconVip,
        infoRoot;
    public ClipPlayer? animation;

    protected override void OnCreate()
    {
        SetActive(infoRoot, false);
        SetText(rankText, LocalizeManager.Get("HOME_PLAYER_INFO_LEVEL"));
        SetText(nextRankText, LocalizeManager.Get("HOME_PLAYER_INFO_NEXT_LEVEL"));
        SetText(playerLevelText, LocalizeManager.Get("HOME_PLAYER_INFO_PLAYER_LEVEL"));
        SetButtonListener(button, OnClickOpen);
        SetButtonListener(closeButton, OnTapBeside);
    }

    protected override void OnDisable()
    {
        if (infoRoot is not { Active: true })
            return;
        BackButtonManager.DelItemBackAction(OnClickClose);
        SetActive(infoRoot, false);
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

    /// <summary>The second click of a double click must not close what the first has opened.</summary>
    void OnTapBeside()
    {
        if (animation is { IsPlaying: false })
            OnClickClose();
    }

    public void UpdateView()
    {
        if (
            UserManager.GetCurrentUser() is not { } user
            || ResponseCache.MetaGetData is not { } master
            || master.GetMasterPlayerLvFromLv(user.level) is not { } row
        )
            return;
        var isLast = row.need_exp == NoNextLevel;
        var maximum = isLast ? master.GetMasterPlayerLvFromLv(user.level - 1)?.need_exp ?? 0 : row.need_exp;
        var current = isLast ? maximum : user.rp - master.GetNeedExpPlayerLvFromLv(user.level - 1);
        foreach (var gauge in (ReadOnlySpan<Slider?>)[rankGauge, infoRankGauge])
        {
            gauge?.Max = maximum;
            SetSliderValue(gauge, current);
        }
        var percent = isLast || maximum <= 0 ? 100 : Math.Min(100, current * 100L / maximum);
        SetText(rankGaugeText, LocalizeManager.Format("HOME_PLAYER_INFO_EXP_GAUGE", percent));
        SetText(infoRankExp, LocalizeManager.Format("HOME_PLAYER_INFO_EXP_INFO", $"{current:#,0}", $"{maximum:#,0}"));
        SetText(rankNumText, $"{user.level:#,0}");
        SetText(infoRankNum, $"{user.level:#,0}");
        SetText(infoNextRankExp, $"{Math.Max(0, master.GetNeedExpPlayerLvFromLv(user.level) - user.rp):#,0}");
        SetActive(iconVip, UserManager.IsVipUser());
    }

    public IEnumerator OpenLevelInfoMenu()
    {
        if (infoRoot is not { Active: false } || animation is not { IsPlaying: false })
            yield break;
        SetActive(infoRoot, true);
        BackButtonManager.SetBackAction(OnClickClose);
        yield return animation.Play("Wid_Rank_In");
    }

    public IEnumerator CloseLevelInfoMenu()
    {
        if (infoRoot is not { Active: true } || !animation.Exists() || animation.IsPlayingClip("Wid_Rank_Out"))
            yield break;
        BackButtonManager.DelItemBackAction(OnClickClose);
        yield return animation.Play("Wid_Rank_Out");
        SetActive(infoRoot, false);
    }
}

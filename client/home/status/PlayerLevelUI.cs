namespace KITRA.SceneHome.UI;

using System.Collections;
using Engine;
using KITRA.Data;
using KITRA.Localize;
using KITRA.Network;
using KITRA.Util.Sound;
using User = KITRA.Network.Response.User;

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

    /// <summary>The experience gathered on this level, and what it takes; the last level is full. Null for an unknown level.</summary>
    public static (int Current, int Maximum, bool IsLast)? ProgressOf(User.List user)
    {
        if (ResponseCache.MetaGetData is not { } master || master.GetMasterPlayerLvFromLv(user.level) is not { } row)
            return null;
        var isLast = row.need_exp == NoNextLevel;
        var maximum = isLast ? master.GetMasterPlayerLvFromLv(user.level - 1)?.need_exp ?? 0 : row.need_exp;
        var current = isLast ? maximum : user.rp - master.GetNeedExpPlayerLvFromLv(user.level - 1);
        return (current, maximum, isLast);
    }

    public void UpdateView()
    {
        if (UserManager.GetCurrentUser() is not { } user || ProgressOf(user) is not var (current, maximum, isLast))
            return;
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
        var nextLevel = ResponseCache.MetaGetData!.GetNeedExpPlayerLvFromLv(user.level);
        SetText(infoNextRankExp, $"{Math.Max(0, nextLevel - user.rp):#,0}");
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

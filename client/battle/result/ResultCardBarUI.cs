namespace KITRA.SceneBattle.UI;

using KITRA.SceneContacts;
using CardStatusData = Result.ResultSystem.CardStatusData;

/// <summary>One card on the result screen, running from its level before the battle to the one after it.</summary>
public sealed class ResultCardBarUI : UIBase
{
    /// <summary>From beside a gauge to the middle of the row.</summary>
    const float WithoutGauge = -14;

    /// <summary>The level-up effect; it calls <see cref="LevelUpText"/>.</summary>
    public required ClipPlayer anim;
    public required Node parentTrans;
    public required ResultExpGauge expGauge;
    public required Node words;
    public required Text numLvText;
    public required Text numExpText;

    /// <summary>Says in the gauge's place where the card's next star is.</summary>
    public required Node nextStar;

    /// <summary>The colour of <see cref="numExpText"/> on a card that can grow no further.</summary>
    public Color maxLevelColor = Color.White;

    CardStatusData prevCardStatus;
    CardStatusData nextCardStatus;
    int getExp;
    int nowLv = 1;

    public Node? CardParent => parentTrans;
    public bool IsExpEnd { get; private set; }

    bool WasOnTop => prevCardStatus.Level == prevCardStatus.MaxLevel;

    public void Init(CardStatusData _prevCardStatus, CardStatusData _nextCardStatus, int exp)
    {
        prevCardStatus = _prevCardStatus;
        nextCardStatus = _nextCardStatus;
        getExp = exp;
        IsExpEnd = false;
        Show(prevCardStatus);
        if (WasOnTop)
            ShowGain();
    }

    /// <summary>Starts the gauge; <see cref="IsExpEnd"/> tells when it has arrived.</summary>
    public void PlayExpGaugeProgress()
    {
        ShowGain();
        if (WasOnTop || !expGauge.Exists())
            IsExpEnd = true;
        else
            expGauge.DoProc(getExp, LevelUp, Finish);
    }

    public void Skip()
    {
        ShowGain();
        Finish();
        if (prevCardStatus.Level < nextCardStatus.Level)
            anim.JumpToEnd();
    }

    void Finish()
    {
        expGauge.Stop();
        Show(nextCardStatus);
        IsExpEnd = true;
    }

    void ShowGain()
    {
        numExpText.Node.Active = true;
        if (!WasOnTop)
        {
            numExpText.Value = LocalizeManager.Format("BATTLE_RESULT_EXP", getExp);
            return;
        }
        numExpText.Value = LocalizeManager.Get("BATTLE_RESULT_CARD_LV_MAX");
        numExpText.Color = maxLevelColor;
        expGauge.Node.Active = false;
        nextStar.Active = AnyCard.Owned(prevCardStatus.CardId) is { } card && card.Rank < card.Face.Rarity;
        if (!nextStar.Active)
            words.AnchoredPosition = new(0, WithoutGauge);
    }

    void Show(CardStatusData status)
    {
        nowLv = status.Level;
        SetCardLevel(nowLv);
        if (status.Level >= status.MaxLevel)
            expGauge.ForceMaxValue();
        else
            expGauge.SetGaugeValue(0, status.Exp + status.NextNeedExp, status.Exp);
    }

    /// <summary>Leaves the gauge full, which ends its run, when there is no further level to fill.</summary>
    void LevelUp()
    {
        if (nowLv >= nextCardStatus.Level)
            return;
        nowLv++;
        PlayLvUpAnim();
        if (nowLv < nextCardStatus.MaxLevel && ResponseCache.MetaGetData?.GetMasterCardLvFromLv(nowLv) is { need_exp: > 0 } row)
            expGauge.SetGaugeValue(0, row.need_exp, 0);
    }

    void PlayLvUpAnim()
    {
        anim.Replay();
        SePlayer.PlaySE(SeId.LevelUp, false);
    }

    void LevelUpText() => SetCardLevel(nowLv);

    void SetCardLevel(int level) => numLvText.Value = $"{level}";
}

namespace KITRA.SceneBattle.UI;

/// <summary>Shows who is winning an exchange of skills, counts its bonus in, and moves the score between the sides.</summary>
public sealed class BattleScoreSkillUI : UIBase
{
    /// <summary>A count takes about this many frames.</summary>
    const int changeRate = 10;

    const float SignSeconds = .12f;

    /// <summary>How far the opener's rope reaches after one, two and three skills.</summary>
    static readonly float[] gaugeValue = [.6f, .8f, 1];

    public required BattleScoreSkillUIAnimation anim;
    public required Node panel;
    public required Text scoreTotalLbl;
    public required Text scorePlayerLbl;
    public required Text scoreEnemyLbl;

    // Each flares up when its side takes the lead.
    public required Node effectChangePlayerObj;
    public required Node effectChangeEnemyObj;

    /// <summary>Takes the total's place when the exchange is level.</summary>
    public required Node drowObj;
    public required BattleScoreChainUIAnimation ChainAnim;
    public required TugOfWarUI tug;

    /// <summary>It hangs where the points land, and makes room for them. The screen around the exchange has it.</summary>
    public Node? feverSign;

    Func<int, int, bool>? heartFunc;
    Routine counting = Routine.Empty;
    bool isFirst = true;
    bool isReflectEnd;

    /// <summary>The side that opened the exchange. Scores are positive while it is ahead.</summary>
    bool isPlayer;

    /// <summary>The total on the label, and the one it counts to.</summary>
    int scoreNow;
    int scoreNew;
    float bonusNum;

    // Score and rope length at the opener's last skill, which a counter is measured against.
    int scoreMax;
    float gaugeMax;

    public void SetFunc(Func<int, int, bool> heartFunc) => this.heartFunc = heartFunc;

    public bool ReflectScoreEnd() => isReflectEnd;

    public void SetScoreChainVisible(bool isVisible)
    {
        ChainAnim.Node.Active = isVisible;
        // A film has the screen to itself.
        panel.Active = isVisible;
    }

    public void Hide() => panel.Active = false;

    /// <summary>One more skill: the net score and the exchange's score after it, its side, and its place and bonus in the chain.</summary>
    public void SetScore(int gaugeScore, int NewScore, bool IsPlayer, int chain, float bonus)
    {
        SetScoreChainVisible(true);
        if (isFirst)
            Open(IsPlayer);
        scoreNew = NewScore;
        bonusNum = bonus;
        ChainAnim.ChainIn(chain, bonus);
        if (IsPlayer != isPlayer)
        {
            tug.Pull(IsPlayer, .5f - (scoreMax == 0 ? 0 : (float)gaugeScore / scoreMax) * (gaugeMax - .5f), true);
            anim.SkillCounterAnim();
            return;
        }
        scoreMax = NewScore;
        gaugeMax = gaugeValue[Math.Clamp(chain, 1, gaugeValue.Length) - 1];
        tug.Pull(IsPlayer, gaugeMax, false);
    }

    void Open(bool openedByPlayer)
    {
        isFirst = false;
        isPlayer = openedByPlayer;
        scoreNow = 0;
        anim.isPlayerDirection = openedByPlayer;
        anim.ArrowChange();
        scoreTotalLbl.Value = "";
        drowObj.Active = false;
        tug.Clear();
        anim.SkillInAnim();
    }

    /// <summary>Counts the label to the exchange's score.</summary>
    public void ScoreChange()
    {
        SetScoreChainVisible(true);
        counting.Stop();
        counting = this.StartRoutine(Count());
    }

    IEnumerator Count()
    {
        drowObj.Active = false;
        var step = Math.Max(1, Math.Abs(scoreNew - scoreNow) / changeRate);
        while (scoreNow != scoreNew)
        {
            var wasBehind = scoreNow < 0;
            scoreNow += Math.Clamp(scoreNew - scoreNow, -step, step);
            if (wasBehind != scoreNow < 0)
                ChangeLead();
            ShowTotal();
            yield return null;
        }
        if (scoreNew != 0)
            yield break;
        scoreTotalLbl.Value = "";
        anim.HideArrows();
        ChainAnim.Node.Active = false;
        drowObj.Active = true;
        tug.HideHandles();
    }

    void ChangeLead()
    {
        anim.isPlayerDirection = isPlayer == scoreNow >= 0;
        anim.ArrowChangeAnim();
        SetActive(anim.isPlayerDirection ? effectChangePlayerObj : effectChangeEnemyObj, true);
        BattleSoundSystem.PlaySE(SeId.BattleLeadChange, false);
    }

    void ShowTotal()
    {
        scoreTotalLbl.Value = $"<color={(anim.isPlayerDirection ? "#2BD4A4" : "#E271FD")}>{Math.Abs(scoreNow):#,0}</color>";
        anim.ArrowChange();
    }

    /// <summary>Ends the exchange: the winner gets this percentage of its score, and the loser loses the rest.</summary>
    public void ReflectScore(int ratio, int newScore, int skillUseNum)
    {
        isReflectEnd = false;
        ActiveSkillController.instance.isNotBuffIcon = false;
        this.StartRoutine(Reflect(ratio, newScore, skillUseNum));
    }

    IEnumerator Reflect(int ratio, int newScore, int skillUseNum)
    {
        scoreNew = newScore;
        ScoreChange();
        yield return counting;
        if (bonusNum > 1 && scoreNew != 0)
        {
            scoreNew = (int)(bonusNum * scoreNew);
            yield return ChainAnim.ChainOut(ScoreChange);
            yield return counting;
        }

        var result = ExchangeResult.Split(isPlayer, Math.Abs(newScore), scoreNew, ratio, skillUseNum, heartFunc);
        BattleSoundSystem.PlaySE(result.Protection != 0 ? SeId.BattleScoreProtected : SeId.BattleScore, false);
        ShowChange(scorePlayerLbl, result.Player, "#FFE2A0");
        ShowChange(scoreEnemyLbl, result.Enemy, "#A8F0E4");
        ShowFeverSign(false);
        if (result.Player != 0)
            anim.SetPlayerScoreLblAnim(result.Player > 0);
        if (result.Enemy != 0)
            anim.SetEnemyScoreLblAnim(result.Enemy > 0);
        yield return anim.SkillOutAnim();

        Hide();
        ScoreController.player.ScoreVariation(result.Player);
        ScoreController.enemy.ScoreVariation(result.Enemy);
        // These points may have ended the duel, and the fever with it.
        ShowFeverSign(!BattleSystem.IsBattleFinish);
        ScoreController.Of(!result.PlayerWon).isUseProtection = false;
        isReflectEnd = true;
        isFirst = true;
    }

    void ShowFeverSign(bool isShown)
    {
        if (feverSign.Exists())
            Tween.Fade(feverSign, isShown ? 1 : 0, SignSeconds);
    }

    static void ShowChange(Text? label, int change, string gainColour) =>
        SetText(label, $"<color={(change > 0 ? gainColour : "#FF8A9A")}>{change:+#,0;-#,0;0}</color>");
}

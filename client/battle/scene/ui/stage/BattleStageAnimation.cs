namespace KITRA.SceneBattle.UI;

/// <summary>The curtain: it opens the duel, hides a boss's change of stage, and closes the duel.</summary>
public sealed class BattleStageAnimation : BehaviourBase
{
    public required ClipPlayer anim;
    public List<RawPicture> curtainHalves = [];
    public required Picture pelmet;

    /// <summary>Hides the bare stage until there is a curtain.</summary>
    public required ClipPlayer dark;

    /// <summary>The pelmet's dye by temper, from pride to sloth.</summary>
    public Color[] dyes = [];

    bool isStageSet;

    public Action? OnStageChange { get; set; }
    public Action? OnBoostAct { get; set; }

    public void SetCurtain(Texture picture, int temper)
    {
        foreach (var half in curtainHalves)
        {
            half.Texture = picture;
            half.Color = Color.White with { A = half.Color.A };
        }
        pelmet.Color = dyes[temper - 1];
        pelmet.Node.Active = true;
        if (dark.Exists() && dark.Node.Active)
            dark.Play("Lights_On");
    }

    public IEnumerator PlayStageIn(bool bImmediate)
    {
        var isBoosted = TeamDataManager.isNewLogic && BattleCards.Team(true)!.isBoost;
        var clip = isBoosted ? "Stage_In_Boost" : "Stage_In";
        if (bImmediate && anim[clip] is { } state)
            state.Time = state.Length;
        yield return anim.Play(clip);
    }

    public IEnumerator PlayStageOut()
    {
        yield return anim.Play("Stage_Out");
    }

    public void RaisePelmet() => anim.Play("Pelmet_Up");

    /// <summary>Ends when the next stage is set: the curtain opens while the rules wait for the dancers.</summary>
    public IEnumerator PlayStageChange()
    {
        isStageSet = false;
        anim.Play("Stage_Change");
        yield return Wait.Until(() => isStageSet);
    }

    // ---- events of the clips

    public void StageChangeEvent()
    {
        OnStageChange?.Invoke();
        isStageSet = true;
    }

    public void BoostAnim() => OnBoostAct?.Invoke();

    public void PlayStartSE() =>
        BattleSoundSystem.PlaySE(BattleSystem.stageData.isBoss ? SeId.BattleStartBoss : SeId.BattleStart, false);

    public void PlayCurtainOpenSE() => SePlayer.PlaySE(SeId.CurtainOpen, false);

    public void PlayCurtainCloseSE() => SePlayer.PlaySE(SeId.CurtainClose, false);

    public void PlayStagePanelChangeSE() => SePlayer.PlaySE(SeId.StagePanelChange, false);
}

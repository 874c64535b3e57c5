namespace KITRA.SceneBattle.Character;

using State = CharacterAnimatorState.State;

/// <summary>Plays one dancer's states, holds dances back while it is stopped, and passes the clips' events on.</summary>
public sealed class CharacterAnimation2 : BehaviourBase
{
    public required StateMachine animator;

    bool isPlayer = true;

    /// <summary>The motion that <see cref="Resume"/> goes on with.</summary>
    (int AnimHash, float AnimNormalizedTime)? animData;

    /// <summary>Dances wait for <see cref="Resume"/>.</summary>
    bool isDanceWait;

    /// <summary>A dance that was asked for and has not begun; it is danced from its start after a stop.</summary>
    State? pendingDance;

    public bool IsEnableSkillAnimation { get; private set; }
    public bool isStop => animator is { Speed: 0 };

    public Action? UpdateScoreEvt { get; set; }
    public Action? SpotLightEvt { get; set; }
    public Action? ChangeWaitTextureEvt { get; set; }
    public Action? ChangeNormalTextureEvt { get; set; }
    public Action? ChangeCriticalTextureEvt { get; set; }
    public Action? ChangeSkillInTextureEvt { get; set; }
    public Action? ChangeSkillOutTextureEvt { get; set; }

    public void SetupAnimator(bool isPlayer)
    {
        this.isPlayer = isPlayer;
        IsEnableSkillAnimation = true;
    }

    public void Noanimator(bool isNoAnim) => animator.Enabled = !isNoAnim;

    public void PlayWait() => Play(State.Wait);

    public void PlayWin() => PlayUnstopped(State.Win);

    public void PlayLose() => PlayUnstopped(State.Lose);

    public void PlayNormalDance(int sins) => PlayDance(CharacterAnimatorState.Dance(isPlayer, false, sins));

    public void PlayCriticalDance(int sins) => PlayDance(CharacterAnimatorState.Dance(isPlayer, true, sins));

    public void PlaySkillIn(Action? finishEvt)
    {
        SaveStateInfo();
        isDanceWait = true;
        PlayUnstopped(isPlayer ? State.Player_Skill_In : State.Enemy_Skill_In, finishEvt);
    }

    public void PlaySkillOut(Action? finishEvt)
    {
        IsEnableSkillAnimation = false;
        PlayUnstopped(isPlayer ? State.Player_Skill_Out : State.Enemy_Skill_Out, finishEvt);
    }

    public void BossStageChangeSkillSkillIn(Action? finishEvt) => PlayUnstopped(State.Enemy_Boss_Skill, finishEvt);

    public void Stop()
    {
        SaveStateInfo();
        isDanceWait = true;
        animator.Speed = 0;
    }

    /// <summary>Goes on where the dancer was stopped; every skill of a chain calls it, and only the first call counts.</summary>
    public void Resume()
    {
        animator.Speed = 1;
        isDanceWait = false;
        if (pendingDance is { } dance)
            PlayDance(dance);
        else if (animData is var (state, time))
            animator.Play(state, Math.Min(time, 1));
        animData = null;
    }

    public void ResetAnim() => animData = null;

    /// <summary>A dancer who is stopped and then joins a chain keeps the dance saved at the stop.</summary>
    void SaveStateInfo() => animData ??= (animator.CurrentId, animator.NormalizedTime);

    void PlayDance(State dance)
    {
        pendingDance = isDanceWait ? dance : null;
        if (!isDanceWait)
            Play(dance);
    }

    void PlayUnstopped(State state, Action? finishEvt = null)
    {
        animator.Speed = 1;
        Play(state, finishEvt);
    }

    void Play(State state, Action? finishEvt = null) => this.StartRoutine(PlayAnimation(state, finishEvt));

    /// <summary>Ends when the motion has played through or another has taken its place.</summary>
    IEnumerator PlayAnimation(State state, Action? finishEvt)
    {
        animator.Play(state.ToString(), 0);
        var playing = animator.Current;
        do yield return null;
        while (animator.Current == playing && animator.NormalizedTime < 1);
        finishEvt?.Invoke();
    }

    // ---- events of the clips

    public void UpdateScore()
    {
        UpdateScoreEvt?.Invoke();
        SpotLightEvt?.Invoke();
    }

    public void ChangeCriticalTexture()
    {
        UpdateScoreEvt?.Invoke();
        ChangeCriticalTextureEvt?.Invoke();
        SpotLightEvt?.Invoke();
    }

    public void ChangeWaitTexture() => ChangeWaitTextureEvt?.Invoke();

    public void ChangeNormalTexture() => ChangeNormalTextureEvt?.Invoke();

    public void ChangeSkillInTexture() => ChangeSkillInTextureEvt?.Invoke();

    public void ChangeSkillOutTexture() => ChangeSkillOutTextureEvt?.Invoke();

    public void PlayStageChangeTriggerSE() => SePlayer.PlaySE(SeId.StageChangeTrigger, false);

    public void EnableSkillAnimationFlag() => IsEnableSkillAnimation = true;
}

namespace KITRA.SceneBattle.UI;

using KITRA.Tutorial;
using ModalManager = KITRA.Modal.ModalManager;

public sealed partial class BattleUI
{
    public required Button pauseBtn;
    public required BattlePauseModalUI pauseModalPrefab;

    /// <summary>The pause dialog is open.</summary>
    bool isPause;
    Routine pauseProc = Routine.Empty;

    /// <summary>The pause dialog is open or still closing.</summary>
    public bool IsPauseShown => pauseProc.IsRunning;

    void ArmPause()
    {
        SetButtonListener(pauseBtn, OnClick_Pause);
        if (!TutorialManager.IsTutorialLess(TutorialType.Prologue, TutorialStep.TeamEdit2))
            BackButtonManager.SetBackAction(OnClick_Pause);
    }

    protected override void OnPause() => PauseByItself();

    protected override void OnFocusLost() => PauseByItself();

    void PauseByItself()
    {
        if (topObj.Active)
            OnClick_Pause();
    }

    public void OnClick_Pause()
    {
        if (isPause || BattleSystem.IsBattleFinish || BattleSystem.isErrorEnd)
            return;
        BattleSystem.PauseBattle();
        BattleSoundSystem.PlaySE(SeId.BattlePause, false);
        pauseProc = this.StartRoutine(PauseProc());
    }

    IEnumerator PauseProc()
    {
        isPause = true;
        BackButtonManager.DelItemBackAction(OnClick_Pause);
        var isRetire = false;
        var isBack = false;
        var dialog = Instantiate(pauseModalPrefab)!;
        dialog.View(() => isRetire = true, () => isBack = true);
        while (!isBack)
        {
            yield return null;
            if (!isRetire)
                continue;
            var question = AskToRetire();
            yield return question;
            isRetire = question.Result<bool>();
            isBack |= isRetire;
        }

        // The duel runs again while the dialog is still closing.
        BattleSystem.ResumeBattle();
        if (isRetire)
            BattleSystem.RetireBattle();
        else if (!TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.Battle))
            BackButtonManager.SetBackAction(OnClick_Pause);
        isPause = false;
        yield return dialog.Finish();
    }

    static IEnumerator AskToRetire()
    {
        bool? isLeaving = null;
        var question = ModalManager.Open2Button(
            KITRA.Modal.Size.M,
            "",
            LocalizeManager.Get("BATTLE_RETIRE_CONF_TEXT"),
            LocalizeManager.Get("BATTLE_RETIRE_CONF_NO_BTN"),
            () => isLeaving = false,
            LocalizeManager.Get("BATTLE_RETIRE_CONF_YES_BTN"),
            () => isLeaving = true
        );
        question?.LightNo();
        if (question?.Canvas is { } canvas)
            canvas.Order += 1;
        yield return Wait.Until(() => isLeaving != null || !question.Exists());
        yield return isLeaving == true ? Outcome.True : Outcome.False;
    }
}

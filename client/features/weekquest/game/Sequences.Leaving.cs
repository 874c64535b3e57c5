namespace KITRA.SceneWeekQuest.Game.Sequence;

using global::Common.Modal;
using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.Network.Api;

/// <summary>Asks whether to go on or to give up.</summary>
sealed class SequencePause : MinigameStep
{
    public override IEnumerator Execute()
    {
        scene.RemoveBackButton();
        // The board stays dark between the questions, and until it counts down.
        using (new DialogSeries())
            while (Data.IsPause && !Data.IsGiveup)
            {
                var wantsToLeave = false;
                yield return Await(
                    ModalManager.OpenPause(
                        LocalizeManager.Get("WEEKQUEST_GAME_PAUSEMODAL_TEXT"),
                        LocalizeManager.Get("WEEKQUEST_GAME_PAUSEMODAL_RESUME"),
                        Resume,
                        LocalizeManager.Get("WEEKQUEST_GAME_PAUSEMODAL_END"),
                        () =>
                        {
                            HoldBackKey();
                            wantsToLeave = true;
                        }
                    )
                );
                // A window that takes the focus pauses again even while the answer "Resume" closes the dialog.
                if (wantsToLeave)
                    yield return Await(
                        ModalManager.Open2Button(
                            Size.M,
                            "",
                            LocalizeManager.Get("WEEKQUEST_GAME_RETIRE_CONFIRM_TEXT"),
                            LocalizeManager.Get("WEEKQUEST_GAME_RETIRE_CONFIRM_OK"),
                            GiveUp,
                            LocalizeManager.Get("WEEKQUEST_GAME_RETIRE_CONFIRM_CANCEL"),
                            HoldBackKey,
                            isBackButtonPositive: true
                        )
                    );
            }
        if (Data.IsGiveup)
        {
            LoadingManager.SetSimpleLoading(true, false, true, false);
            yield return new WeekQuestRetire { post_data = { week_quest_id = Data.WeekQuest.week_quest_id } }.Send(
                QueueType.Sync
            );
            yield return SceneWeekQuest.FetchMap(true, QueueType.Less);
            LoadingManager.SetSimpleLoading(false);
            scene.OnFailure?.Invoke();
            yield break;
        }
        using (new Hold(Off.Taps))
            yield return scene.Resume();
        scene.SetBackButton();
        Go(Sequence.Gamemain);
    }

    void Resume()
    {
        HoldBackKey();
        Data.IsPause = false;
    }

    void GiveUp()
    {
        HoldBackKey();
        Data.IsGiveup = true;
    }

    /// <summary>Once a question is answered, the key does nothing until the next one or the play.</summary>
    void HoldBackKey() => scene.TakesBackKey = false;

    IEnumerator Await(ModalCommon? dialog)
    {
        scene.TakesBackKey = true;
        yield return null;
        yield return Wait.While(() => dialog.Exists());
    }
}

/// <summary>Shows the end screen while the server is told, and goes on at a tap.</summary>
sealed class SequenceGameover : MinigameStep
{
    /// <summary>Seconds for the postcard to open, or for the cat to come over.</summary>
    const float WonStay = 2.5f,
        LostStay = .9f;

    public override IEnumerator Execute()
    {
        scene.RemoveBackButton();
        scene.SetSpellCount();
        scene.PlayEnd();
        var end = new WeekQuestEnd
        {
            post_data = { week_quest_id = Data.WeekQuest.week_quest_id, success_count = Data.CurrentChallengeCount },
        };
        var call = scene.StartRoutine(CallApi(end));
        yield return Wait.Seconds(Data.CurrentChallengeCount > 0 ? WonStay : LostStay);
        yield return scene.WaitForTap();
        LoadingManager.SetSimpleLoading(true, false, true, false);
        yield return call;
        LoadingManager.SetSimpleLoading(false);
        if (end.Status == Status.Success)
            scene.OnSuccess?.Invoke(end.response_data);
        else
            scene.OnFailure?.Invoke();
    }

    /// <summary>The map is fetched again after a refusal, and after a resumed order, whose day may be over.</summary>
    static IEnumerator CallApi(WeekQuestEnd end)
    {
        yield return end.Send(QueueType.Sync);
        if (end.Status != Status.Success || SceneWeekQuest.ResumeWeekQuestId != 0)
            yield return SceneWeekQuest.FetchMap(true, QueueType.Sync);
    }
}

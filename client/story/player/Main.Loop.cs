/*
 * Plays a script from its first row to its end report. PlayScript announces the start to the
 * server, lets PlayRows run the rows, then chooses between GiveUp, BreakOff and EndScript. A row
 * waits in WaitUntilReady for its assets, then runs through ExecuteCommand in a coroutine of its
 * own, and bCommandExecuting tells the loop when it is done. The start answer may arrive while
 * rows already play, so HasQuestFailed is read again before each row and after the last.
 * goEndDirection holds the closed curtain, which CoverScreen and the opening movie share.
 */
namespace KITRA.Adv;

using KITRA.App;
using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.Network.Api;
using KITRA.Tutorial;
using VemraUtil;
using VemraUtil.Scene;
using Hub = KITRA.Util.Ad.Event.Manager;

public sealed partial class Main
{
    /// <summary>After so many rows a frame passes, so that a script that jumps in circles can still be left.</summary>
    const int RowsPerFrame = 200;

    bool bCommandExecuting,
        bFinishedScenarioStart;
    Node? goEndDirection;

    bool HasQuestFailed =>
        PlaySetting.IsFromQuest && SceneQuest.ApiManager.LastQuestStartStatus is not (Status.Success or Status.None);

    public IEnumerator PlayScript(bool bMainScript)
    {
        if (script == null)
        {
            Hub.CrashlyticsLogException(
                new InvalidOperationException("[KITRA.Adv.Main.PlayScript] script == null. scenarioCode=" + scenarioCode)
            );
            yield return GiveUp();
            yield break;
        }
        script.Init();
        SetScenarioLanguage();
        Direction.Manager.Prepare(script);
        LoadingManager.SetSimpleLoading(true, bProgress: true);
        yield return SendStart(bMainScript);
        SelectManager.currentScript = script;
        script.Progress = 0;
        loader?.IsDownloadStartable = true;
        if (UI.Fade.Color.A > 0)
            yield return UI.Fade.In(.5f);

        var rows = PlayRows(script);
        yield return rows;
        // A handler that throws does not show here, as a row runs in its own coroutine; this is a
        // failure of the loop itself.
        if (rows.Failure() != null)
        {
            yield return GiveUp();
            yield break;
        }
        // A skipped play still goes on to the event, but one with IsFinishRequest set does not.
        if (
            PlaySetting.IsOnWayToEvent
            && bMainScript
            && !PlaySetting.IsFinishRequest
            && script.commands.FindLast(row => row.commandName == "go_scene") is { } wayOn
        )
        {
            yield return ScenarioEndDirection();
            yield return ExecuteCommand(wayOn, false, false);
        }
        // A late answer can still turn the quest into a failure, so it is awaited before the
        // choice below.
        if (!HasQuestFailed && !PlaySetting.IsChat)
            yield return Wait.While(IsWaitingForStart);
        if (HasQuestFailed)
            yield return BreakOff();
        else
            yield return EndScript(script, bMainScript);
    }

    IEnumerator SendStart(bool bMainScript)
    {
        void OnAnswer()
        {
            // A sub-script shares ChapterData with its caller, so setting the parameters up again
            // would undo what earlier rows have set. The flag comes last, so that rows waiting for
            // it find the parameters in place.
            if (bMainScript)
                InitParameters();
            bFinishedScenarioStart = true;
        }
        // This has to come before OnAnswer can run, or it would wipe out the answer.
        bFinishedScenarioStart = false;
        if (Manager.ScenarioIdOf(scenarioCode) == null)
        {
            Log.Error($"story \"{scenarioCode}\" is not in the master data: it plays without the server");
            OnAnswer();
        }
        yield return Manager.ScenarioStartApi(scenarioCode, OnAnswer, PlaySetting.IsFromQuest, PlaySetting.prevChatScenarioCode);
    }

    // A call that was dropped never answers.
    bool IsWaitingForStart() => !bFinishedScenarioStart && NetworkManager.ExistQueue<Network.Api.ScenarioStart>();

    IEnumerator PlayRows(ScriptData script)
    {
        for (var turn = 1; script.CurrentCommand is { } row && !IsEnding && !HasQuestFailed; turn++)
        {
            if (PlaySetting.IsPause)
            {
                yield return null;
                continue;
            }
            yield return WaitUntilReady(script, row);
            // Cleared before the call, so it runs once and a successor that it sets is kept.
            var willFirstCommand = PlaySetting.WillFirstCommand;
            PlaySetting.WillFirstCommand = null;
            willFirstCommand?.Invoke();
            if (row.id >= 1)
            {
                Hub.CrashlyticsLog($"[Adv.Main.ScriptLoop] cmd={row}");
                var running = AdvCoroutineManager.StartCoroutineByInstance(ExecuteCommand(row, false, false));
                // A row that is done within its first step has cleared the flag by now and costs
                // no frame. One still running makes the loop below yield, so the count for
                // RowsPerFrame starts over.
                if (bCommandExecuting)
                    turn = 1;
                // A sub-script ends by itself, after it has reported its own end.
                while (bCommandExecuting && (!IsEnding || row.commandName == "exec_script"))
                    yield return null;
                // When the play is ending, the loop above is left with the handler still running;
                // this stops it.
                running.Stop();
            }
            // This adds one to whatever the handler left, so a handler that moves Progress has to
            // allow for it. Rows with an id below 1 are passed over here too.
            script.Progress++;
            if (turn % RowsPerFrame == 0)
                yield return null;
        }
    }

    /// <summary>Holds a row behind the loading overlay until its assets and, if it needs it, the server's answer are there.</summary>
    IEnumerator WaitUntilReady(ScriptData script, Command row)
    {
        // The stored number is the first row that has to wait: with 40, rows 0 to 39 pass and row
        // 40 is held. A script without an entry is not held.
        if (loader != null && loader.CheckedProgress.TryGetValue(script.Name, out var ready) && script.Progress >= ready)
        {
            void Show(int rows) =>
                Manager.ShowProgress(
                    LocalizeManager.Format("LOADING_TEXT_ADV_LOADASSET", loader.CurrentLoadCommandId),
                    Math.Clamp(rows, 0, AssetLoader.BufferRows),
                    AssetLoader.BufferRows
                );
            yield return loader.WaitDownload(script, Show);
        }
        if (ScriptData.IsApiWaitCommand(row) && IsWaitingForStart())
        {
            Manager.ShowProgress(LocalizeManager.Get("LOADING_TEXT_ADV_SCENARIOSTART"), 0, 1);
            yield return Wait.While(IsWaitingForStart);
        }
        HideOverlay();
    }

    void HideOverlay()
    {
        if (!PlaySetting.IsRestoreScene)
            LoadingManager.SetSimpleLoading(false);
    }

    /// <summary>Tells the player that the story cannot be played. Its end is not reported.</summary>
    public IEnumerator GiveUp()
    {
        IsBrokenOff = true;
        HideOverlay();
        yield return Rescue.TellOfClosing();
    }

    /// <summary>Tells the player that the quest part could not start. The story's end is not reported.</summary>
    IEnumerator BreakOff()
    {
        // A sub-script that broke off passes IsBrokenOff to this player, which then comes here
        // too; the dialog is shown once.
        if (IsBrokenOff)
            yield break;
        IsBrokenOff = true;
        HideOverlay();
        var dialog = ModalManager.Open1Button(
            Size.S,
            "",
            LocalizeManager.Get("ADV_NETWORK_TEXT00"),
            LocalizeManager.Get("ADV_NETWORK_BUTTON00"),
            null
        );
        yield return Wait.While(() => dialog.Exists());
        EventSystemInstance.Enabled = false;
        yield return LoadingManager.SetScreenCaptureLoading();
    }

    IEnumerator EndScript(ScriptData script, bool bMainScript)
    {
        // The scene loader hosts the call, so that it completes although the story's scene is left.
        var endCall = PlaySetting.IsChat
            ? null
            : SceneManager.StartCoroutineByInstance(
                PlaySetting.IsHungUp
                    ? Manager.ScenarioBreakApi(scenarioCode, new() { progress = script.Progress })
                    : Manager.ScenarioEndApi(scenarioCode, EndRecord(script, bMainScript))
            );
        // The end call is already running while the curtain closes, and is awaited last. A
        // sub-script reports its end but leaves the screen alone.
        if (bMainScript)
        {
            SetReportKeys("", "");
            // A story that goes on to an event has closed the curtain already.
            if (!PlaySetting.IsChatOrPhone && !goEndDirection.Exists())
                yield return CoverScreen();
            if (TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.Adv_1_4) && PlaySetting.movie is { } movie)
                yield return PlayOpeningMovie(movie);
        }
        if (endCall != null)
            yield return endCall;
    }

    ScenarioEndRequest EndRecord(ScriptData script, bool bMainScript)
    {
        var post = new ScenarioEndRequest { progress = script.Progress, is_skip = IsSkipping ? 1 : 0 };
        if (PlaySetting.chatData is { } chat)
        {
            post.scenario_value = [ScenarioValueFactory.ScenarioEndChatData(chat)];
            post.last_message = chat.GetLastMessage();
        }
        // A skipped play reports no parameters or selections, only progress, the skip mark and any
        // chat data.
        if (IsSkipping)
            return post;
        if (bMainScript && PlaySetting.IsParameter)
            post.parameter =
            [
                .. ChapterData.parameter.Datas.Select(entry => new ScenarioEndRequest.Parameter
                {
                    parameter_id = entry.parameterId,
                    value = entry.num,
                }),
            ];
        post.select = [.. SelectManager.SelectedId.Select(id => new ScenarioEndRequest.Select { select_id = id })];
        return post;
    }

    /// <summary>Closes the curtain, and keeps its picture until the next scene is there.</summary>
    public IEnumerator CoverScreen(Node? shown = null)
    {
        // Input stays off when this ends; the opening movie turns it on again for itself.
        EventSystemInstance.Enabled = false;
        yield return ScenarioEndDirection(shown);
        yield return LoadingManager.SetScreenCaptureLoading(isDimmed: !goEndDirection.Exists());
    }

    /// <summary>Closes the curtain, in front of the story or of what is shown over it, and leaves it closed.</summary>
    public IEnumerator ScenarioEndDirection(Node? shown = null)
    {
        if (
            goEndDirection.Exists()
            || SwitchCover.Create(PlaySetting.bgSwitchPrefab, shown ?? PlaySetting.transUIRoot) is not { } cover
        )
            yield break;
        yield return cover.WaitClosed();
        // Set only once the curtain is closed; from then on further calls return at once, until
        // the node is destroyed.
        goEndDirection = cover.Node;
    }

    IEnumerator PlayOpeningMovie(FullScreenViewMediaController movie)
    {
        yield return Wait.While(() => SceneTitle.OpeningMovieManager.IsDownloading);
        EventSystemInstance.Enabled = true;
        LoadingManager.SetSimpleLoading(false);
        // The old curtain has to go once the movie shows, or ScenarioEndDirection would find it
        // and close no new one over the movie.
        movie.DidOpen = () => goEndDirection?.Destroy();
        // An iterator runs nothing until it is stepped, so this only prepares the closing.
        movie.WillClose = CloseOpeningMovie();
        yield return PlayMovie(SceneTitle.OpeningMovieManager.Url, SceneTitle.OpeningMovieManager.FilePath, canSkip: true);
        movie.DidOpen = null;
        movie.WillClose = null;
    }

    public IEnumerator CloseOpeningMovie() => CoverScreen(PlaySetting.movie?.Node);
}

namespace KITRA.SceneChat.Sequence;

using KITRA.Adv;
using KITRA.App;
using KITRA.Chat.Top;
using KITRA.Common.Loading;
using KITRA.Network.Api;
using KITRA.Util.Sequence;
using VemraUtil.Scene;

/// <summary>Which chat plays, in which room.</summary>
public abstract class OptionPlay : SequenceOptionBase
{
    public string scenarioCode = "";
    public ItemViewController? topItemVC;
    public bool bRestoreScene;
}

/// <summary>What reading a chat and replaying one share: the play, the history list over it, and the ways out.</summary>
public abstract class SequencePlay : SequenceBase<SceneChat>
{
    /// <summary>The longest that closing the game waits for the server.</summary>
    const double QuitSeconds = 2;

    protected PlaySetting? advSetting;
    bool isBusy,
        isViewingHistory;

    /// <summary>The script has run to its end, or could not be played.</summary>
    public bool HasEnded => advSetting is { IsFinished: true };

    protected OptionPlay Played => (OptionPlay)option;

    /// <summary>The code of the room's own chat, to which a replay returns.</summary>
    protected abstract string MainScenarioCode { get; }

    protected abstract IEnumerator TalkBack();

    /// <summary>Tells the server how far the play has come.</summary>
    protected abstract IEnumerator Report(bool bHistory);

    protected PlaySetting CreateSetting()
    {
        scene.state.roomId = Played.topItemVC?.TimelineData.id ?? 0;
        scene.advMenu.IsDisableSkip = true;
        return new()
        {
            scenarioCode = Played.scenarioCode,
            snsRoomObj = scene.roomObj,
            menuManager = scene.advMenu,
            IsChat = true,
            IsRestoreScene = Played.bRestoreScene,
        };
    }

    /// <summary>Opens the ways out and plays. They wait for the play's end, so none opens before it has begun.</summary>
    protected IEnumerator Play(PlaySetting setting)
    {
        advSetting = setting;
        scene.CurrentPlaySetting = setting;
        scene.header.OnHome = () => Leave(ReturnHome);
        scene.header.OnHistory = ViewHistory;
        scene.header.SetScreenBackAction(GoBack);
        scene.header.SetWaysOutEnabled(!SceneChat.IsGuided);
        SetTouchEnable(true);
        yield return Adv.Manager.Play(setting);
        SetTouchEnable(true);
        scene.CurrentPlaySetting = null;
        if (setting.Player is not { IsBrokenOff: true })
            yield break;
        if (SceneChat.IsGuided)
            Rescue.StartOver();
        else
            GoBack();
    }

    protected void GoBack() => Leave(TalkBack);

    void Leave(Func<IEnumerator> way)
    {
        if (isBusy || SceneChat.IsGuided)
            return;
        isBusy = true;
        SceneManager.StartCoroutineByInstance(way());
    }

    /// <summary>Stops the play, so that its record no longer changes, and reports it.</summary>
    protected IEnumerator FinishAndReport(bool bHistory)
    {
        LoadingManager.SetSimpleLoading(true);
        advSetting?.IsFinishRequest = true;
        yield return Wait.While(() => advSetting is { IsFinished: false });
        // A play that was still loading has hidden the overlay.
        LoadingManager.SetSimpleLoading(true);
        scene.roomObj.TalkVC?.InputForm?.SendOnEffect(false);
        scene.advMenu.Node.Active = false;
        yield return Report(bHistory);
    }

    /// <summary>The game closes in the open room. No frame follows, so the call goes out at once and is waited for here.</summary>
    public void ReportAtQuit()
    {
        // A record still empty may belong to a chat that is being restored, and must not replace the server's.
        if (isBusy || SceneChat.IsGuided || advSetting is not { chatData.IsFirstMessage: false })
            return;
        SceneManager.StartCoroutineByInstance(Report(false));
        Background.Publish(QuitSeconds);
    }

    IEnumerator ReturnHome()
    {
        yield return FinishAndReport(false);
        scene.SetReturnHome();
    }

    public void ViewHistory()
    {
        if (isBusy || isViewingHistory || SceneChat.IsGuided)
            return;
        advSetting?.IsPause = true;
        SceneManager.StartCoroutineByInstance(ChooseFromHistory());
    }

    protected IEnumerator ChooseFromHistory()
    {
        isViewingHistory = true;
        var form = scene.roomObj.TalkVC?.InputForm;
        var wasSendLit = form?.SendOnEffect(false) ?? false;
        var picked = "";
        yield return scene.OpenHistory(scene.state.roomId, code => picked = code);
        if (!scene.Exists() || isBusy)
            yield break;
        scene.header.ReturnTalkFromHistory(null);
        if (picked == "")
        {
            advSetting?.IsPause = false;
            yield return scene.CloseHistory();
            form?.SendOnEffect(wasSendLit);
            scene.header.SetScreenBackAction(GoBack);
            isViewingHistory = false;
            yield break;
        }
        isBusy = true;
        yield return FinishAndReport(true);
        NextSeq(
            (int)Sequence.History,
            new OptionHistory
            {
                scenarioCode = picked,
                mainScenarioCode = MainScenarioCode,
                topItemVC = Played.topItemVC,
            }
        );
    }

    protected ScenarioEndRequest.Select[] TakenReplies() =>
        [.. advSetting?.chatData?.selectedId.Select(id => new ScenarioEndRequest.Select { select_id = id }) ?? []];

    public override void Exit()
    {
        scene.header.OnHome = null;
        scene.header.OnHistory = null;
        scene.header.SetScreenBackAction(null);
        scene.roomObj.WillOpen = null;
        scene.roomObj.TalkVC?.TalkHistory = null;
        scene.roomObj.TalkVC?.DidRestore = null;
    }
}

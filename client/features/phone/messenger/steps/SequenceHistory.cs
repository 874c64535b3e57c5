namespace KITRA.SceneChat.Sequence;

using KITRA.Network.Api;
using KITRA.Network.Response;
using VemraUtil.Scene;

/// <summary>A past chat.</summary>
public sealed class OptionHistory : OptionPlay
{
    /// <summary>The room's own chat, which plays again afterwards.</summary>
    public string mainScenarioCode = "";
}

/// <summary>Replays a past chat in the open room.</summary>
public sealed class SequenceHistory : SequencePlay
{
    protected override string MainScenarioCode => ((OptionHistory)option).mainScenarioCode;

    public override IEnumerator Execute()
    {
        var hasBegun = false;
        Adv.Manager.ShowProgress(LocalizeManager.Get("LOADING_TEXT_ADV_LOADSCRIPT"), 0, 2);
        scene
            .roomObj
            .TalkVC
            ?.DidRestore = () =>
            {
                hasBegun = true;
                SceneManager.StartCoroutineByInstance(scene.CloseHistory());
            };
        yield return Play(CreateSetting());
        // A script that could not be loaded must not leave the list and its touch block up.
        if (!hasBegun)
            yield return scene.CloseHistory();
    }

    protected override IEnumerator TalkBack()
    {
        yield return FinishAndReport(false);
        NextSeq(
            (int)Sequence.Talk,
            new OptionTalk
            {
                scenarioCode = MainScenarioCode,
                topItemVC = Played.topItemVC,
                bFromHistory = true,
            }
        );
    }

    protected override IEnumerator Report(bool bHistory)
    {
        // "Mark all read" may have passed over it.
        Played
            .topItemVC?.TimelineData.chat?.FirstOrDefault(chat => Chat.GetScenarioCode(chat.id) == Played.scenarioCode)
            ?.is_skip = 0;
        return Adv.Manager.ScenarioEndApi(Played.scenarioCode, new ScenarioEndRequest { is_memory = 1, select = TakenReplies() });
    }
}

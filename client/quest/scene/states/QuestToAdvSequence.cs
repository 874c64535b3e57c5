namespace KITRA.SceneQuest.Sequence;

using KITRA.Common.Loading;
using KITRA.SceneQuest.Coma;
using KITRA.SceneQuest.UI;
using VemraUtil;
using VemraUtil.Scene;
using static KITRA.SceneQuest.SceneQuest;
using Analytics = KITRA.Util.Ad.Event.Manager;

/// <summary>Leaves for the story whose lantern was tapped. The server hears of it while the story loads.</summary>
public sealed class QuestToAdvSequence(SceneQuest scene) : QuestSequence(scene)
{
    bool isFailedToAdv;

    public override IEnumerator Enter()
    {
        var partID = Option.nowPlayPartID;
        var part = QuestSystem.GetPartMasterData(partID);
        isFailedToAdv = part is not { scenario.Length: > 0 };
        if (isFailedToAdv)
        {
            var text = part == null ? "Not Found partData PartID:" : "Not Found partData.scenario PartID:";
            NextOpenRequireModalSetting.CreateNextOpenRequireModal(text + partID);
            yield break;
        }
        EventSystemInstance.Enabled = false;
        yield return LoadingManager.SetScreenCaptureLoading(false);
        SceneManager.StartCoroutineByInstance(
            ApiManager.QuestStartPart(partID, 0, 0, bAsync: true, isDrawLoading: false, isBattle: false)
        );
        Analytics.StartQuest(partID);
        isFailedToAdv = !PartLaunch.PlayStory(partID);
    }

    public override void Update()
    {
        if (!isFailedToAdv)
            return;
        LoadingManager.SetSimpleLoading(false);
        ComaDataManager.IsPushScenarioStartButton = false;
        Option.InitPlayScenaroInfo();
        mainScene.NextSequence(QuestState.MAIN);
    }
}

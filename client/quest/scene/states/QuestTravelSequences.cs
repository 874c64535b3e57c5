namespace KITRA.SceneQuest.Sequence;

using KITRA.Common.Loading;
using KITRA.SceneHome.UI.NoticeWid;
using KITRA.SceneQuest.UI;

/// <summary>Builds another chapter's map behind the banner, or behind the turning page when its type changes too.</summary>
public sealed class QuestChapterChangeSequence(SceneQuest scene) : QuestSequence(scene)
{
    public override IEnumerator Enter()
    {
        var ui = QuestUI.Instance!;
        var turnsPage = QuestSystem.IsChangeChapterNumAndMapType;
        NoticeWidManager.SetEnableNoticeToastImmediate(false, false);
        yield return turnsPage ? ui.PlayAnim_MapChangeIn() : ui.PlayAnim_ChapterChangeIn();
        yield return ui.EventMenuClose();
        yield return QuestSystem.QuestChapterChangeSequenceEnter();
        yield return turnsPage ? ui.PlayAnim_MapChangeOut() : ui.PlayAnim_ChapterChangeOut();
        LoadingManager.SetSimpleLoading(false);
    }

    public override void Update() => mainScene.NextSequence(QuestState.EXTEND_LINE);

    public override IEnumerator Exit()
    {
        QuestSystem.IsPushChapterChangeButton = false;
        QuestSystem.IsChangeChapterNumAndMapType = false;
        yield break;
    }
}

/// <summary>Turns the page between a chapter's main and secret map. Input stays off until the main state can serve a tap.</summary>
public sealed class QuestMapChangeSequence(SceneQuest scene) : QuestSequence(scene)
{
    public override IEnumerator Enter()
    {
        var ui = QuestUI.Instance!;
        NoticeWidManager.SetEnableNoticeToastImmediate(false, false);
        yield return ui.PlayAnim_MapChangeIn();
        yield return QuestSystem.QuestMapChangeSequenceEnter();
        yield return ui.EventMenuClose();
        yield return ui.PlayAnim_MapChangeOut();
    }

    public override void Update() => mainScene.NextSequence(QuestState.EXTEND_LINE);

    public override IEnumerator Exit()
    {
        QuestSystem.IsExeMapChange = false;
        yield break;
    }
}

/// <summary>Keeps the list of chapters open until the player has chosen or closed it.</summary>
public sealed class QuestChapterSelectSequence(SceneQuest scene) : QuestSequence(scene)
{
    public override IEnumerator Enter() => QuestSystem.QuestChapterSelectSequenceEnter();

    public override void Update()
    {
        if (QuestSystem.TravelRequest is { } state)
            mainScene.NextSequence(state);
        else if (QuestSystem.IsPermitLoadMainSequence)
            mainScene.NextSequence(QuestState.MAIN);
    }

    public override IEnumerator Exit()
    {
        yield return ChapterSelectModalUISetting.CloseModal();
        QuestSystem.QuestChapterSelectSequenceExit();
    }
}

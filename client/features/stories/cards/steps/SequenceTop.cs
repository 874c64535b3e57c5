/*
 * Binds the shelves' cards to the details step and then ends at once; the shelves stay until a
 * tapped card calls NextSeq. The tab is noted at the tap, because it can change while the details
 * are open.
 */
namespace KITRA.SceneCardStory.Sequence;

using KITRA.Util.Sequence;

/// <summary>The shelves are shown.</summary>
sealed class SequenceTop : SequenceBase<SceneCardStory>
{
    public override IEnumerator Execute()
    {
        scene.OnSortChange = scene.topVC.ChangeSort;
        scene.tabWindow.OnSelectCard = card =>
            NextSeq((int)Sequence.Detail, new OptionDetail { cardData = card, tab = scene.topVC.CurrentSelectTabIndex });
        if (SceneCardStory.IsInLesson)
            scene.header.SetTopTutorial();
        else
            scene.header.SetTop();
        SetTouchEnable(true);
        yield break;
    }

    public override void Exit()
    {
        scene.tabWindow.OnSelectCard = null;
        if (manager.CurrentSequence != (int)Sequence.Invalid)
            SetTouchEnable(false);
    }
}

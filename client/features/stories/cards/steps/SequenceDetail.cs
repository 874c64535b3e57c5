/*
 * Opens the card's details over the shelves and waits until the header, the back action or OnTop
 * calls Close. Choosing a story or a hashtag leaves by another way, and both take the option
 * along, so that the details can be opened again where they were. After Close the details are shut
 * before the shelves' step begins.
 */
namespace KITRA.SceneCardStory.Sequence;

using global::UI;
using KITRA.Tutorial;
using KITRA.Util.Sequence;

/// <summary>The stories of a card lie over the shelves.</summary>
sealed class SequenceDetail : SequenceBase<SceneCardStory>
{
    const float FadeSeconds = .5f;

    bool bCloseDetail;

    void Close() => bCloseDetail = true;

    public override IEnumerator Execute()
    {
        var detail = option as OptionDetail ?? new();
        var top = scene.topVC;
        scene.OnSortChange = top.ChangeSort;
        scene.header.SetDetail(Close);
        if (TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.End))
            BackButtonManager.SetBackAction(Close);
        // Without a card nothing is opened, and the step only binds its callbacks.
        if (detail.cardData != null)
            yield return top.OpenDetail(detail.cardData, detail.tab, detail.verticalNormalizedPosition);

        top.OnTop = Close;
        top.OnSelectStory = (card, index, position) =>
        {
            // Stored in the option before it is handed on, since the way back reads the scroll
            // position from there.
            detail.verticalNormalizedPosition = position;
            scene.SelectStory(card, index, new((int)Sequence.Detail, detail));
        };
        top.OnHashtag = (tag, position) =>
        {
            detail.verticalNormalizedPosition = position;
            NextSeq((int)Sequence.Hashtag, new OptionHashtag(tag, detail));
        };
        SetTouchEnable(true);
        Fade.In(FadeSeconds);
        yield return Wait.Until(() => bCloseDetail);

        SetTouchEnable(false);
        scene.header.SetTop();
        yield return top.CloseDetail();
        NextSeq((int)Sequence.Top);
    }

    public override void Exit() => BackButtonManager.DelItemBackAction(Close);
}

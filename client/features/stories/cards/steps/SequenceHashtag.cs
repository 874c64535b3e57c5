/*
 * Shows the search over the details and waits for Close, which comes from the back action or from
 * the view. The step then returns to the details with their own option, or to the shelves if
 * leadsToTop was set. The search option is kept up to date while the player moves about, so that a
 * story can lead back to the same tag, card and position.
 */
namespace KITRA.SceneCardStory.Sequence;

using KITRA.SceneCardStory.Hashtag;
using KITRA.Tutorial;
using KITRA.Util.Sequence;

/// <summary>The search by hashtag takes the place of shelves and details.</summary>
sealed class SequenceHashtag : SequenceBase<SceneCardStory>
{
    bool isClosed,
        leadsToTop;

    void Close() => isClosed = true;

    public override IEnumerator Execute()
    {
        var search = (OptionHashtag)option;
        var top = scene.topVC;
        var view = scene.hashtagVC;
        var isResumed = search.selectDetailCardData != null;
        view.Node.Active = true;
        // After a story the search can start with no details below it. They are opened without
        // waiting, as the search covers them.
        if (!top.IsOpenDetail && search.optionDetail.cardData is { } below)
            scene.StartRoutine(top.OpenDetail(below, search.optionDetail.tab, search.optionDetail.verticalNormalizedPosition));
        if (TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.End))
            BackButtonManager.SetBackAction(Close);
        Bind(view, search);
        view.Init(search.tag, scene.header, search.selectDetailCardData, search.verticalNormalizedPosition);

        top.SetStillUpdatable(false);
        top.AnmInOut.Out(null, isResumed);
        using (new Hold(Off.Input))
            yield return view.AnmInOut.In(null, isResumed);
        SetTouchEnable(true);
        yield return Wait.Until(() => isClosed);

        if (leadsToTop)
        {
            // The details close while the search still lies over them, so only the shelves appear
            // when it leaves.
            scene.header.SetTop();
            scene.StartRoutine(top.CloseDetail());
        }
        using (new Hold(Off.Input))
            yield return EndHashtag();
        // Undoes the stop made before the search came in, but only if the details are what the
        // player returns to.
        top.SetStillUpdatable(!leadsToTop);
        NextSeq((int)(leadsToTop ? Sequence.Top : Sequence.Detail), leadsToTop ? null : search.optionDetail);
    }

    void Bind(HashtagViewController view, OptionHashtag search)
    {
        scene.OnSortChange = scene.topVC.ChangeSort;
        // Both lists follow a new order while the search is open; EndHashtag takes this handler
        // off again.
        scene.OnSortChange += view.ChangeSort;
        view.OnSort = scene.OnSort;
        view.OnBack = Close;
        view.DidSelectDetail = card => search.selectDetailCardData = card;
        view.OnSelectStory = (card, index, position, tag) =>
        {
            search.verticalNormalizedPosition = position;
            search.tag = tag;
            scene.SelectStory(card, index, new((int)Sequence.Hashtag, search));
        };
        view.OnTop = () =>
        {
            scene.topVC.SelectRecommend();
            // Must be set before Close, because Execute reads it as soon as its wait ends.
            leadsToTop = true;
            Close();
        };
    }

    IEnumerator EndHashtag()
    {
        scene.OnSortChange -= scene.hashtagVC.ChangeSort;
        scene.hashtagVC.AnmInOut.Out();
        yield return scene.topVC.AnmInOut.In();
        scene.hashtagVC.Leave();
    }

    public override void Exit() => BackButtonManager.DelItemBackAction(Close);
}

namespace KITRA.SceneCardStory;

using KITRA.Common;
using KITRA.Common.Header;
using KITRA.Common.Loading;
using KITRA.Network.Api;
using KITRA.SceneCardStory.Data;
using KITRA.SceneCardStory.Hashtag;
using KITRA.SceneCardStory.Modal;
using KITRA.SceneCardStory.Top;
using KITRA.SceneHome;
using VemraUtil;
using Launcher = KITRA.Launcher.Launcher;

/// <summary>The stories app: a library of the short stories that come with cards.</summary>
public sealed partial class SceneCardStory : AppSceneBase
{
    sealed class SceneState : RestoreSceneStateBase
    {
        public ResumeData.Data resumeData = new();
    }

    /// <summary>Sorts anew whatever lists are shown.</summary>
    [Runtime]
    public Action? OnSortChange;

    public required TopViewController topVC;
    public required HashtagViewController hashtagVC;
    public required HeaderViewController header;
    public required SortModal sortModal;
    public required UnlockInfoModal unlockInfoModal;
    public required KITRA.Common.Bonds.BondsList bondsList;
    public required Camera cameraShare;
    public required Header.Key key,
        keyModal;
    public required HeaderCommon modalHeader;
    public required Node goCardStoryRoot;

    readonly SceneState state = new();
    readonly StillManager stillManager = new();
    readonly Sequence.SequenceManager sequenceManager = new();

    public TabWindow tabWindow => topVC.tabWindow;

    public override string LocalizeLabel => "HOME_APP_CARDSTORY";
    public override SceneId SceneID => SceneId.SceneCardStory;
    public override string BgmPath => "bgm005";
    public override RestoreSceneStateBase RestoreState => state;

    protected override void OnCreate()
    {
        base.OnCreate();
        key.SetBuyListener(OpenKeyShop, false);
        keyModal.SetBuyListener(OpenKeyShop, false);
    }

    protected override void OnDestroy()
    {
        // Steps run on the scene loader and would outlive the app.
        sequenceManager.Execute((int)Sequence.Sequence.Invalid, null);
        stillManager.Dispose();
        base.OnDestroy();
    }

    static void OpenKeyShop() => SceneShop.SceneShop.PlayShopScene(ItemType.CardStory);

    public override IEnumerator Prepare()
    {
        if (!LoadingManager.IsProgress)
        {
            LoadingManager.SetSimpleLoading(true, false, true, true);
            LoadingManager.SetProgressMax(2);
            LoadingManager.SetProgressCurrent(0);
        }
        LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_CS_GETCARDSTORY"));
        EventSystemInstance.Enabled = false;
        yield return FetchCatalogue();
        TargetAccessManager.Send(SceneType.CardStory, 0);
        LoadingManager.AddProgressCount();
        LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_CS_UI"));

        CardStoryData.Init(ResponseCache.CharacterGetCardStory?.card_story);
        // In another order the place to come back to would hold another card.
        if (ResumeData.data == null)
        {
            CardOrder.CurrentSortType = CardOrder.SortType.Recommend;
            CardOrder.CurrentFilterType = CardOrder.FilterType.All;
            CardOrder.ShapeSeed = App.Luck.Range(0, 1_000_000);
            CardOrder.Leading =
            [
                .. CardStoryData
                    .All()
                    .Where(card =>
                        card.IsHalfRead
                        || card.IsOpenable1()
                        || card.NextStory > 0 && card.IsAffordable(card.NextStory, CardStoryData.Keys)
                    )
                    .OrderByDescending(card => card.IsHalfRead)
                    .ThenBy(card => card.NextStory)
                    .Select(card => card.responseCard.card_id),
            ];
        }
        if (CardStoryData.GetCardData(Opening.Id) is { } first)
            ResumeData.data = new()
            {
                sequenceData = new((int)Sequence.Sequence.Detail, new Sequence.OptionDetail { cardData = first }),
            };
        topVC.detailViewOrig.bondsList = bondsList;
        hashtagVC.detailVC.bondsList = bondsList;
        topVC.Prepare(ResumeData.data, cameraShare, stillManager);
        topVC.OnSort = OnSort;
        hashtagVC.Prepare(cameraShare, stillManager);
        header.SetPhone();
        header.OnHome = SetReturnHome;
        header.OnPrevApp = SetReturnPrevApp;
        header.SetTop();
        Launcher.Enable = true;
        sequenceManager.Start(this);
        LoadingManager.AddProgressCount();
        ResumeData.data = null;
        yield return PictureRequest.Arrival(Node);
    }

    static IEnumerator FetchCatalogue()
    {
        var isCached = ResponseCache.CharacterGetCardStory != null;
        if (!NetworkManager.ExistQueue<CharacterGetCardStory>())
            yield return CardStoryData.RequestCharacterGetCardStory(isCached ? QueueType.Less : QueueType.SyncQueue);
        else if (!isCached)
            yield return Wait.While(NetworkManager.ExistQueue<CharacterGetCardStory>);
    }

    public override IEnumerator Intro() => IsInLesson ? PlayLesson() : base.Intro();

    public override IEnumerator Release()
    {
        Launcher.Enable = false;
        Adv.AdvCoroutineManager.DestroySingleton();
        stillManager.Dispose();
        Assets.ReleaseUnreferenced();
        yield return null;
    }

    public override IEnumerator Interrput()
    {
        var isOnShelf = sequenceManager.CurrentSequence == (int)Sequence.Sequence.Top;
        state.resumeData = PlaceOf(isOnShelf ? null : new(sequenceManager.CurrentSequence, sequenceManager.CurrentSeqOption));
        goCardStoryRoot.Active = false;
        yield break;
    }

    public override IEnumerator Resume()
    {
        goCardStoryRoot.Active = true;
        UpdateCosts();
        unlockInfoModal.UpdateCards();
        header.SetPhone();
        TargetAccessManager.Send(SceneType.CardStory, 0);
        return UpdateHowToGet();
    }

    public override IEnumerator Restore(RestoreSceneStateBase? option)
    {
        if (option is SceneState kept)
            ResumeData.data = kept.resumeData;
        return Prepare();
    }

    ResumeData.Data PlaceOf(ResumeData.SequenceData? step) =>
        new()
        {
            selectedTab = topVC.CurrentSelectTabIndex,
            sequenceData = step,
            scrollPos = topVC.tabScrollPos,
        };

    public void OnSort()
    {
        if (!sortModal.Node.Active)
            StartRoutine(OpenSortFilterModal());
    }

    IEnumerator OpenSortFilterModal()
    {
        sortModal.OnChange = OnSortChange;
        return sortModal.Open();
    }
}

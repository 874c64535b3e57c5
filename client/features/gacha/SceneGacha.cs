namespace KITRA.SceneGacha;

using KITRA.CardCutin;
using KITRA.CardCutin.Loader;
using KITRA.Common.Loading;
using KITRA.Gacha;
using KITRA.Gacha.Direction;
using KITRA.Gacha.Loader;
using KITRA.Gacha.Result;
using KITRA.Gacha.UI;
using KITRA.Modal;
using KITRA.Modal.Pickup;
using KITRA.Network.Api;
using KITRA.SceneGacha.Sequence;
using KITRA.SceneHome;
using KITRA.SceneHome.UI;
using KITRA.Tutorial;
using AppealCard = KITRA.Network.Response.AppealCard;
using Dialogs = KITRA.Gacha.Modal.Manager;
using Launcher = KITRA.Launcher.Launcher;

/// <summary>The gacha app. In the game a gacha is called a fortune board, a draw a letter, and a box gacha a drawer.</summary>
public sealed partial class SceneGacha : AppSceneBase
{
    public required GachaHeaderViewController header;
    public required GachaTop gachaTop;
    public required DirectionTop directionTop;
    public required ResultList resultList;
    public required GachaResult resultTop;
    public required CardCutinView cardCutinView;

    Action? restorePhoneFrame;
    SequenceManager? sequence;

    public bool IsIntroFinished { get; private set; }
    public override string LocalizeLabel => "HOME_APP_GACHA";
    public override SceneId SceneID => SceneId.SceneGacha;
    public override string BgmPath => "bgm006";

    public override IEnumerator Prepare()
    {
        IsDirectioning = false;
        restorePhoneFrame = PhoneFrame.Switch();
        header.onHome = SetReturnHome;
        header.onPrevApp = SetReturnPrevApp;
        header.SetApSupplyCallback(gachaTop.GachaView.UpdateView);
        header.SetVirtualSupplyCallback(gachaTop.GachaView.UpdateView);
        header.Init();

        LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_GACHA_API"));
        yield return Wait.While(NetworkManager.ExistQueue<GachaGetList>);
        if (IsNeedApi())
            yield return new GachaGetList().Send(QueueType.Sync);
        yield return RequestEventIconIfNeed();
        LoadingManager.AddProgressCount();

        LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_GACHA_IMAGE"));
        var boards = GachaTop.Playable();
        var first = boards.FirstOrDefault(board => board.GachaId == InitGachaId) ?? boards.FirstOrDefault();
        if (first == null)
        {
            SetReturnPrevApp();
            yield break;
        }
        GachaLoader.RequestLoadImages(boards, first.GachaId);
        yield return Wait.While(() => GachaLoader.IsLoadingByGachaId(first.GachaId));
        LoadingManager.AddProgressCount();

        sequence = new SequenceManager();
        sequence.Start(this);
        yield return Wait.Until(() => gachaTop.IsFirstUpdate && gachaTop.GachaView.HasPicture);
    }

    /// <summary>
    /// Whether the stored list is missing, lacks a board that the caller expects, or is from before an event or a
    /// birthday ended: the next event's board takes the place of the last one.
    /// </summary>
    public bool IsNeedApi() =>
        ResponseCache.GachaGetList is not { } stored
        || option.InitCheckGachaIdList.Exists(id => stored.Get(id) == null)
        || InitGachaId > 0 && GachaDataManager.Get(InitGachaId, false) == null
        || GachaDataManager.gachaes.Any(board => board is { IsDisplay: true, Data.IsEnd: true })
        || UserBirthdayEventDataManager.EventID > 0 && !UserBirthdayEventDataManager.IsOpenUserBirthdayEvent;

    /// <summary>The tabs of event boards show home's icons, which may be older than the list.</summary>
    static IEnumerator RequestEventIconIfNeed()
    {
        if (
            GachaTop
                .Playable()
                .Any(x => x.MasterData!.Is(GachaType.Event) && !x.Data!.IsEventBirthday && GachaTab.IconOf(x) == null)
        )
            yield return SceneHome.CallGetHomeDataApi();
    }

    public override IEnumerator AfterPrepare()
    {
        if (TutorialManager.IsQuestFinished)
            Launcher.Enable = true;
        // The lesson begins when the cover has gone: the board would be bright until then.
        if (sequence is { HasTutorial: true })
            Lesson.Light();
        yield break;
    }

    public override IEnumerator Intro()
    {
        IsIntroFinished = true;
        yield break;
    }

    public override IEnumerator Interrput()
    {
        SetCovered(true);
        yield break;
    }

    public override IEnumerator Resume()
    {
        SetCovered(false);
        gachaTop.GachaView.UpdateView();
        yield break;
    }

    void SetCovered(bool isCovered)
    {
        header.Node.Active = !isCovered;
        SetActive(Singletons.Find<Dialogs>(), !isCovered);
    }

    protected override void OnDestroy()
    {
        sequence?.Stop();
        CardCutinController.Cleanup();
        GachaLoader.Cleanup();
        Dialogs.DestroySingleton();
        GachaLoader.DestroySingleton();
        CardCutinLoader.DestroySingleton();
        CardCutinController.DestroySingleton();
        GachaCoroutineManager.DestroySingleton();
        restorePhoneFrame?.Invoke();
        option.Reset();
        Call_NextSequence = null;
        base.OnDestroy();
    }

    public void OpenPickupModal(AppealCard appealCard, bool bRevival) =>
        ModalManager.OpenPickup(appealCard, ModalPickup.From.Gacha, bRevival);

    /// <summary>Shows the board's best cards: at once, or with isTop as soon as the page has come to rest.</summary>
    public void OpenCharaGachaModal(GachaDataManager.GachaData gachaData, bool isTop)
    {
        if (isTop)
            StartRoutine(CreateModalWait(gachaData));
        else
            ModalManager.OpenCharaGacha(gachaData);
    }

    IEnumerator CreateModalWait(GachaDataManager.GachaData gachaData)
    {
        var page = gachaTop.GachaView;
        static bool IsDialogOpen() => Dialogs.IsAnyOpen || ModalManager.IsOpen<Canvas>();
        // At once then, before the player reaches for something on the page. What told of the new board may still be leaving.
        yield return Wait.Until(() =>
            IsIntroFinished
            && sequence?.CurrentSequence != (int)Sequence.Sequence.Setting
            && !page.bookAnim.IsPlaying
            && !IsDialogOpen()
        );
        // The player may have gone on meanwhile; the page's button still opens it.
        var isAtRest =
            sequence?.CurrentSequence == (int)Sequence.Sequence.Main && header.IsActive && !IsReturnHome && !IsReturnPrevApp;
        if (isAtRest && page.IsWaitingOn(gachaData))
            ModalManager.OpenCharaGacha(gachaData);
    }
}

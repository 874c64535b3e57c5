namespace KITRA.SceneHome.Sequence;

using global::Common.Modal;
using KITRA.Modal;
using KITRA.SceneHome.App;
using KITRA.SceneHome.UI;
using KITRA.SceneHome.UI.NoticeWid;
using KITRA.SceneQuest.UI.Event;
using KITRA.Tutorial;
using KITRA.Util.Ad.Placement;
using VemraUtil.Scene;

/// <summary>The player is at home. On each entry it shows, in a fixed order, whatever is due; an item that leads elsewhere ends it.</summary>
public sealed partial class MainSequence : HomeSequenceBase
{
    bool isReleaseChapter;

    /// <summary>An item has taken the player to another screen.</summary>
    bool hasLeft;

    /// <summary>Home takes taps, perhaps only those that a guide waits for.</summary>
    public bool IsFinished { get; private set; }

    /// <summary>All items have had their turn.</summary>
    public bool HasOfferedAll { get; private set; }

    static bool IsEventDialogOpen => EventTopModalSetting.IsOpenEventTopModal || ModalAnniversary.IsOpen;

    /// <summary>Sales and the birthday wait until the guides of a new chapter are over.</summary>
    bool IsGuidePending =>
        isReleaseChapter
        && !(At(TutorialType.HomeExtension, TutorialStep.End) && At(TutorialType.ReleaseChapter, TutorialStep.End));

    static bool At(TutorialType type, TutorialStep step) => TutorialManager.IsTutorial(type, step);

    public override void Exit() => scene.StopCallPhoneLoop();

    public override IEnumerator Execute()
    {
        AppLovinManager.RequestAdsIfNeed();
        SetPhoneRenderType(PhoneUIManager.RenderType.TypeUI);
        HomeSystem.OnPlaySkinShip = () => Next(SequenceType.SKINSHIP);
        AppSceneManager.OnPlayAppScene = () => Next(SequenceType.APP_SCREEN);
        var prevOpenEventTop = EventTopModalSetting.IsOpenEventTopModal;
        SetTouchEnable(IsEventDialogOpen);
        HomeSystem.PlayHomeBgm();
        if (SceneHome.IsHomeTutorial(false))
        {
            Next(SequenceType.TUTORIAL);
            yield break;
        }
        yield return Wait.While(static () => IsEventDialogOpen);
        if (scene.IsLeft || SceneManager.IsLoading)
            yield break;
        if (prevOpenEventTop)
            HomeSystem.StopLeavePlayReactionProc();

        if (GetChapterGuide() is { } guide)
        {
            NoticeWidManager.Enable = false;
            scene.Sharpen();
            yield return guide;
            SetTouchEnable(true);
            IsFinished = true;
            yield break;
        }
        foreach (var item in StartItems())
        {
            yield return item;
            if (hasLeft)
                yield break;
            yield return Wait.While(static () => IsEventDialogOpen);
        }
        HasOfferedAll = true;
        scene.StartCallPhoneLoop();
        IsFinished = true;
    }

    /// <summary>Lazy, so that each condition is tested when the items before it have ended.</summary>
    IEnumerable<IEnumerator> StartItems()
    {
        // A popup may open the anniversary, which lies over home: home goes on when it has closed.
        void Leave() => hasLeft = !ModalAnniversary.IsOpen;

        yield return PlayMessageTutorial();
        yield return PlayLoginBonus(Leave);
        SetTouchEnable(true);
        foreach (var dialog in StartDialogs(Leave))
            yield return dialog;
        yield return TellOfNewPage();
        yield return HomeSystem.HomeStartSetup();
    }

    /// <summary>The blur stays between them, and from the login bonus to the first.</summary>
    IEnumerable<IEnumerator> StartDialogs(Action leave)
    {
        using var series = new DialogSeries(scene.IsBlurred);
        // Where the player goes, dialogs close as well, and none of home's follows them.
        leave += series.Dispose;
        scene.Sharpen();
        if (!IsGuidePending)
            yield return PlayUserBirthDay(leave);
        if (hasLeft)
            yield break;
        yield return PlayDeeplinkPopup(leave);
        if (QuestClearDataManager.IsClearChapter1_Tutorial23_24())
        {
            yield return PlayZuderirirPopup(leave);
            yield return PlayPromotion(started => hasLeft = started);
        }
        if (!IsGuidePending)
            yield return PlayTimeSale(leave);
        if (QuestClearDataManager.IsClearChapter1_Tutorial23_24())
            yield return PlayPopup(leave);
    }
}

/*
 * Refreshes home and winds it down when the screen goes to something else. Initialize stores what
 * the arrival brings and then runs UpdateHomeInfo, which can also run alone for a later refresh.
 * UpdateHomeInfo builds the background and icons, loads the character, decides whether that person
 * is out, and last restores event views or opens an anniversary. The decision is kept in option,
 * which the phone waves, the suggestion icon and the start reactions all read. LeaveSceneHome puts
 * the views away and stops the character's routines.
 */
namespace KITRA.SceneHome;

using KITRA.Common;
using KITRA.Launcher;
using KITRA.Network.Response;
using KITRA.SceneHome.UI;
using KITRA.SceneHome.UI.EventList;
using KITRA.SceneHome.UI.MenuIcon;
using KITRA.SceneQuest.UI.Event;
using KITRA.Tutorial;
using Sound;
using CharacterManager = KITRA.SceneHome.Character.CharacterManager;

/// <summary>Home's logic: refreshes the screen on every arrival and directs the character. It goes with the scene.</summary>
public sealed partial class HomeSystem : BehaviourSingleton<HomeSystem>
{
    const float CameraModalDepthNormal = 40,
        CameraModalDepthLauncher = 10;

    /// <summary>Plays when the dress-up set names no music.</summary>
    const string DefaultBgm = "home";

    Action? _PlaySkinShip;

    /// <summary>Hands the screen to a visit.</summary>
    public static Action? OnPlaySkinShip
    {
        get => Live?._PlaySkinShip;
        set => Instance._PlaySkinShip = value;
    }

    /// <summary>
    /// Looked up on each read, so it follows a change of user or set. It is null without a user,
    /// and callers must allow for that.
    /// </summary>
    internal static DressupSetManager.DressupSetData? CurrentSet =>
        UserManager.GetCurrentUser() is { } user ? DressupSetManager.GetData(user.set_character_id) : null;

    /// <summary>For questions from other scenes, which must not create the logic.</summary>
    static HomeSystem? Live => Singletons.Find<HomeSystem>();

    protected override void OnDestroy()
    {
        // The flag is static and outlives this object. Left true by a call that was cut off, it
        // would keep the idle line from starting on the next visit.
        IsPlayPhoneNow = false;
        base.OnDestroy();
    }

    public static IEnumerator Initialize(Arrival arrival)
    {
        var system = Instance;
        system.option.Reset();
        // Makes StartReactionProc announce the due calls as missed instead of letting them ring.
        system.hasMissedCalls = arrival.IsFromTitle;
        system.viewEventStatus.Reset();
        // The way back from an event's map leads past its page to the anniversary.
        if (arrival.EventId == 0 || arrival.AnniversaryId > 0)
            AnniversaryEventId = arrival.AnniversaryId;
        // Must follow the Reset above, which sets the id to 0, and precede the refresh, which
        // opens the page. With event 7 and anniversary 0, an anniversary stored earlier survives
        // and is shown after page 7 closes.
        system.viewEventStatus.openEventID = arrival.EventId;
        yield return UpdateHomeInfo(isFirst: true);
    }

    /// <param name="isFirst">The scene is new, and has no icons yet.</param>
    public static IEnumerator UpdateHomeInfo(bool isFirst = false)
    {
        var system = Instance;
        HomeUI.SetAvtiveUI(HomeUI.UINumber.SUGGESTION, false);
        yield return Launcher.Initialize();
        // Assigned, not added, so a repeated refresh replaces the handlers instead of stacking
        // them.
        Launcher.OnOpenLauncher = () => SetModalCameraDepth(CameraModalDepthLauncher);
        Launcher.OnCloseLauncher = () => SetModalCameraDepth(CameraModalDepthNormal);
        // The badge requests switch it on when they end, which may have happened already.
        MenuIconBase.IsEnableAutoUpdatePlayable = SceneHome.AreBadgesFetched;
        Launcher.Enable = false;
        HomeUI.SetAvtiveUI(HomeUI.UINumber.MESSAGEBOX, false);
        HomeUI.UpdateVirtualCurrency();
        HomeUI.UpdateBillingCurrency();

        // Without a set, as after refused home data, any room will do until the next refresh; the apps are the way on.
        var set = CurrentSet;
        var isTutorial = SceneHome.IsHomeTutorial(false);
        // A plain still is its own background. A movie still or a model uses the set's ImageID;
        // without a set, the first home image in the master data is taken, or 0 if there is none.
        HomeUI.CreateBackGroundObject(
            StillOf(set) is { collection_type: (int)CollectionType.Still } still
                ? still.collection_id
                : set?.ImageID ?? ResponseCache.MetaGetData?.master_home_image.list?.FirstOrDefault()?.collection_id ?? 0
        );
        if (isFirst)
            yield return AppMenuManager.CreateAppMenus();
        // Needs the icons, so it comes after their creation.
        if (
            isTutorial
            && SceneHome.GetTutorialStateByHome() != TutorialStep.Home1
            && AppMenuManager.GetIcon(HomeIcon.Phone) is { } phone
        )
            phone.IsUpdatePlayableInfo = false;
        AppMenuManager.ResetBadge();
        UpdateAppIconBadge(0);
        HomeUI.UpdatePlayerInfo();
        // Clears the absence left from an earlier refresh. It has to come before
        // PrepareNotCharaSituation, which may show it again.
        HomeUI.CloseCharaNoneUI();

        if (set != null && !isTutorial)
        {
            SceneHome.RememberForPreload(set);
            yield return LoadCharacterProc();
            // Switched on before the next decision, because PrepareNotCharaSituation switches the
            // character off again if they are out.
            CharacterManager.ActiveCharacter = true;
            HomeUI.SetMessageBoxName(CharacterManager.CharacterName);
            system.PrepareNotCharaSituation();
        }
        yield return HomeUI.WaitForBackGround();
        // Both this and the suggestion icon read option.IsNotCharaSituation, so they wait until it
        // has been decided.
        system._UpdatePhoneWaves();
        UpdateSuggestionIcon();
        yield return system._ViewEventSetting();
        // An anniversary handed to a page was already taken, so 0 arrives here and nothing opens.
        // While a page is open, one still stored stays stored.
        if (!EventTopModalSetting.IsOpenEventTopModal)
            OpenAnniversary(TakeAnniversary());
    }

    static void SetModalCameraDepth(float depth)
    {
        if (SceneHome.CameraModal is { } camera)
            camera.Depth = depth;
    }

    /// <summary>
    /// Gives the row for plain and movie stills alike, so callers must check collection_type. Null
    /// means a model: there is no set, its MovieStillID is not above 0, or no row is found.
    /// </summary>
    static MasterCollection.List? StillOf(DressupSetManager.DressupSetData? set) =>
        set is { MovieStillID: > 0 and var id } ? ResponseCache.GetMasterCollection(id) : null;

    static IEnumerator LoadCharacterProc()
    {
        if (CurrentSet is not { } set)
            yield break;
        var still = StillOf(set);
        if (still == null)
            yield return CharacterManager.LoadCharacter(set.CharacterID, true);
        else if (still.collection_type == (int)CollectionType.Still)
            yield return CharacterManager.SetStill(set.CharacterID);
        else
        {
            var row = ResponseCache.MetaGetData?.master_movie_still.list?.FirstOrDefault(x =>
                x.collection_id == still.collection_id
            );
            yield return CharacterManager.LoadCharaStill(
                still.GetCardCode(),
                row?.movie_still_type ?? 0,
                set.CharacterID,
                still.collection_code
            );
        }
        HomeUI.SetUiByCharaType(still != null);
    }

    void _UpdatePhoneWaves() => PhoneUIManager.Instance?.PhoneWaves?.UpdateState(option.IsNotCharaSituation);

    /// <summary>Counts one app's badge anew, or all with 0.</summary>
    public static void UpdateAppIconBadge(HomeIcon order)
    {
        EventListUI.Instance?.UpdateView();
        AppMenuManager.UpdateView(order);
    }

    /// <summary>
    /// Comparing with true lets a missing home system count as "not out".
    /// </summary>
    public static void UpdateSuggestionIcon() =>
        HomeUI.SetAvtiveUI(
            HomeUI.UINumber.SUGGESTION,
            SuggestionSaveDataManager.StartSuggestionID != 0
                && Live?.option.IsNotCharaSituation != true
                && !SceneHome.IsHomeTutorial(false)
        );

    public static void PlayHomeBgm() =>
        _PlayBgm(DressupSetManager.GetBgmPathByHomeChara() is { Length: > 0 } path ? path : DefaultBgm);

    static void _PlayBgm(string bgmPath) =>
        Sound.Manager.PlayBGM(bgmPath, BgmFadeType.CrossFade, 0, true, LoadTagGenerator.TagNameHome);

    /// <summary>Home hands the screen to an app or a visit.</summary>
    public static IEnumerator LeaveSceneHome()
    {
        var system = Instance;
        system.PutEventViewsAway();
        // A normal icon return ends by starting the idle line, so idling can only be stopped for
        // good after this wait. A gag that has not got that far is cut short next.
        yield return Wait.While(() => system.appReInstallActionProc is { IsRunning: true });
        system.StopUnInstallAppProc();
        StopLeavePlayReactionProc();
        StopStartReactionProc();
        MenuIconBase.IsEnableAutoUpdatePlayable = false;
    }
}

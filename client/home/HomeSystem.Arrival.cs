namespace KITRA.SceneHome;

using KITRA.Common.Loading;
using KITRA.Network.Api;
using KITRA.SceneHome.UI;
using KITRA.SceneHome.UI.NoticeWid;
using VemraUtil;
using VemraUtil.Scene;
using Call = KITRA.Data.CallCollectionManager.CallCollectionData;
using CharacterManager = KITRA.SceneHome.Character.CharacterManager;

// What the character does when the player arrives: greets, is away for a moment, or calls.
public sealed partial class HomeSystem
{
    const int notCharaSituationPercent = 10;
    const float notCharaSituationWaitTime = 2,
        notCharaSituationFadeTime = .5f;

    /// <summary>Between leaving the room and ringing.</summary>
    const float GoingOutSeconds = .8f;

    readonly HomeStartEventOption option = new();

    /// <summary>Calls that came while the game was closed are still to be told.</summary>
    bool hasMissedCalls;
    Routine? startReactionProc;

    /// <summary>A call is on the screen.</summary>
    public static bool IsPlayPhoneNow { get; private set; }

    /// <summary>The scene's incoming-call loop is working through its calls.</summary>
    public static bool IsPlayPhoneLoopNow { get; set; }

    public static bool IsStartReactionProcExecute => Live?.startReactionProc is { IsRunning: true };

    internal static bool IsGreetingOrCalling => IsStartReactionProcExecute || IsPlayPhoneNow || IsPlayPhoneLoopNow;

    /// <summary>What the start reactions have to do.</summary>
    public sealed class HomeStartEventOption
    {
        public bool IsNotCharaSituation;

        /// <summary>The player was at home all along, so nobody welcomes them back.</summary>
        public bool HasStayed;
        public List<Call> eventDatas = [];

        public void Reset()
        {
            IsNotCharaSituation = false;
            HasStayed = false;
            eventDatas = [];
        }
    }

    /// <summary>The phone calls whose time has come and that nobody has dealt with; null for none.</summary>
    internal static List<Call>? GetDueCalls()
    {
        // Asked every frame, so the common answer makes no list.
        if (!CallCollectionManager.HasDueCall())
            return null;
        return CallCollectionManager.GetReleasedCallCollections(true, false, true)!.FindAll(call => call.PhoneData != null);
    }

    /// <summary>A still shows its person whatever happens; a model can leave the room.</summary>
    static bool IsModel => !CharacterManager.IsStill && !CharacterManager.IsMovieStill;

    /// <summary>Whether one of these calls is the home person's.</summary>
    static bool IsPersonCalling(List<Call> calls) =>
        calls.Exists(call => call.PhoneData!.character_id == CurrentSet?.CharacterID);

    /// <summary>The person at home has one of these calls to make, and the player still hears or reads what they say.</summary>
    internal static bool IsCallerSpeaking(List<Call> calls) =>
        IsPersonCalling(calls) && (CharacterManager.IsPlayingReaction() || HomeUI.IsMessageBeingRead);

    /// <summary>Nobody rings while standing before the player: the person at home goes out to call.</summary>
    internal static IEnumerator GoOutToCall(List<Call> calls)
    {
        if (Live is not { } system || !IsModel || !IsPersonCalling(calls))
            yield break;
        using var still = new Hold(Off.Input);
        system.option.IsNotCharaSituation = true;
        system.option.HasStayed = true;
        StopLeavePlayReactionProc();
        HomeUI.CloseMessages();
        UpdateSuggestionIcon();
        yield return CharacterManager.PlayLeaveCharacterProc(notCharaSituationFadeTime);
        HomeUI.OpenCharaNoneUI();
        system._UpdatePhoneWaves();
        yield return Wait.Seconds(GoingOutSeconds);
    }

    /// <summary>Whoever went out to call comes back.</summary>
    internal static void ComeBackFromCall()
    {
        if (Live is { option.IsNotCharaSituation: true } system)
            system._PlayStartReactions();
    }

    void PrepareNotCharaSituation()
    {
        option.Reset();
        if (!SceneHome.IsHomeTutorial(true))
            option.eventDatas = GetDueCalls() ?? [];
        // Whoever was just visited has been with the player all along.
        option.HasStayed = SceneHome.Visited == CurrentSet?.CharacterID;
        var isOut =
            IsPersonCalling(option.eventDatas)
            || !SceneHome.IsFirstArrival && !option.HasStayed && ProbabilityCalc.DetectFromPercent(notCharaSituationPercent);
        option.IsNotCharaSituation = isOut && IsModel || SceneHome.IsPlayUserBirthDayEvent();
        if (!option.IsNotCharaSituation)
            return;
        CharacterManager.ActiveCharacter = false;
        HomeUI.SetAvtiveUI(HomeUI.UINumber.MESSAGEBOX, false);
        HomeUI.OpenCharaNoneUI();
    }

    /// <summary>Ends at once; the reactions go on by themselves.</summary>
    public static IEnumerator HomeStartSetup()
    {
        if (PhoneUIManager.Instance is { } frame)
            frame.CurrentCanvasType = PhoneUIManager.CanvasType.HideNoticeAndModal;
        Instance._PlayStartReactions();
        yield break;
    }

    void _PlayStartReactions()
    {
        StopStartReactionProc();
        startReactionProc = StartRoutine(StartReactionProc());
    }

    public static void StopStartReactionProc() => Live?.startReactionProc?.Stop();

    IEnumerator StartReactionProc()
    {
        CharacterManager.EnableButton = false;
        if (option.eventDatas.Count > 0 || option.IsNotCharaSituation)
            StopLeavePlayReactionProc();
        if (option.eventDatas.Count > 0)
        {
            AppMenuManager.IsEnableAppButton = false;
            yield return hasMissedCalls ? AnnounceMissedCalls(option.eventDatas) : PlayCalls(option.eventDatas);
        }
        // Cleared before input is on, because opening an app stops this routine.
        hasMissedCalls = false;
        EventSystemInstance.Enabled = true;
        AppMenuManager.IsEnableAppButton = true;
        NoticeWidManager.EnableNoticeToast = !ViewEventList;
        // Before the wait, during which dialogs may push their own actions.
        if (!BackButtonManager.backActions.Contains(SceneManager.quitAppli))
            BackButtonManager.SetBottomAction(SceneManager.quitAppli);

        var wasAway = option.IsNotCharaSituation;
        if (wasAway)
        {
            yield return Wait.While(static () => IsPlayPhoneLoopNow);
            yield return Wait.Seconds(notCharaSituationWaitTime);
            HomeUI.CloseCharaNoneUI();
            yield return CharacterManager.PlayAppearCharacterProc(notCharaSituationFadeTime);
        }
        if (!IsPlayPhoneNow && !option.HasStayed)
            CharacterManager.PlayStartAnimation(wasAway);
        option.Reset();
        if (wasAway)
        {
            _UpdatePhoneWaves();
            UpdateSuggestionIcon();
        }

        CharacterManager.EnableButton = true;
        if (!ViewEventTopView)
            StartLeavePlayReactionProc();
    }

    /// <summary>Calls that came while the game was closed do not ring: the player finds them in the phone.</summary>
    static IEnumerator AnnounceMissedCalls(List<Call> calls)
    {
        using var still = new Hold(Off.Taps);
        LoadingManager.SetSimpleLoading(true);
        var entries = EntriesOf(calls);
        var api = new CharacterSelectCollection { post_data = { collection = entries }, HandledStatuses = [AppStatus.Ignore] };
        yield return api.Send(false);
        if (api.Status != Status.Success)
        {
            // They are still due, so the phone rings for them instead.
            LoadingManager.SetSimpleLoading(false);
            yield break;
        }
        foreach (var call in calls)
            CallCollectionManager.Unlock(call.CollectionID);
        if (IsNeedGetPhone(entries))
        {
            yield return new CharacterGetPhone().Send(false);
            UpdateAppIconBadge(HomeIcon.Phone);
        }
        LoadingManager.SetSimpleLoading(false);
        NoticeWidManager.AddNotice(ToastType.Phone, calls[^1].CollectionID, 0);
    }

    static IEnumerator PlayCalls(List<Call> calls)
    {
        foreach (var call in calls)
        {
            yield return SelectCall(call, calls);
            yield return ExecuteHomeStartEvent(call);
        }
    }

    /// <summary>Tells the server that a call rings, and fetches the history if it lacks one of the due calls.</summary>
    internal static IEnumerator SelectCall(Call call, List<Call> due)
    {
        using var still = new Hold(Off.Taps);
        LoadingManager.SetSimpleLoading(true);
        yield return new CharacterSelectCollection { post_data = { collection_id = call.CollectionID } }.Send(false);
        if (IsNeedGetPhone(EntriesOf(due)))
            yield return new CharacterGetPhone().Send(false);
        LoadingManager.SetSimpleLoading(false);
    }

    static CharacterSelectCollectionRequest.Collection[] EntriesOf(List<Call> calls) =>
        [.. calls.Select(call => new CharacterSelectCollectionRequest.Collection { id = call.CollectionID })];

    public static bool IsNeedGetPhone(IEnumerable<CharacterSelectCollectionRequest.Collection> collections) =>
        PhoneDataManager.Phone?.history_list is not { } history
        || collections.Any(entry => history.All(row => row.id != entry.id));

    public static IEnumerator ExecuteHomeStartEvent(Call data)
    {
        CallCollectionManager.Unlock(data.CollectionID);
        if (data.PhoneData is not { } phone)
            yield break;
        IsPlayPhoneNow = true;
        StopLeavePlayReactionProc();
        Sound.Manager.StopVoice();
        try
        {
            yield return HomeUI.PhoneCall(phone);
        }
        finally
        {
            IsPlayPhoneNow = false;
        }
        StartLeavePlayReactionProc();
    }
}

namespace KITRA.ScenePhone;

using KITRA.Common.Loading;
using KITRA.Common.Tab;
using KITRA.Network.Api;
using KITRA.Phone;
using KITRA.Phone.FriendList;
using KITRA.SceneHome;
using KITRA.SceneHome.App;
using KITRA.Util.Sequence;
using Launcher = KITRA.Launcher.Launcher;
using Splash = KITRA.SplashScreen.SplashScreenManager.TextureType;

/// <summary>Where the phone stood when another app covered it.</summary>
public sealed class SceneState : RestoreSceneStateBase
{
    public int seq;
    public SequenceOptionBase? sequenceOption;
    public int lastSelectedTabIndex;
}

/// <summary>The phone opens on this tab; with an id alone, that call, a collection, stands first in its history.</summary>
public sealed record PhoneOpening(PhoneTab Tab) : AppOpening;

/// <summary>The phone app: call history, phone book and the friend pages.</summary>
public sealed class ScenePhone : AppSceneBase
{
    public required TopViewController topVC;
    public required CallListViewController callListVC;
    public required HeaderViewController header;
    public required PhoneCallViewController phoneVC;
    public required TabViewController tabVC;
    public required Node goPhoneRoot;

    internal readonly SceneState state = new();
    readonly Sequence.SequenceManager steps = new();

    public override bool CanBeClosed => !Sequence.SequenceTop.IsGuided;

    public bool IsPlayingAdv { get; private set; }
    public bool IsIntroFinished { get; private set; }

    public override string LocalizeLabel => "HOME_APP_PHONE";
    public override SceneId SceneID => SceneId.ScenePhone;
    public override string BgmPath => DressupSetManager.GetBgmPathByHomeChara();
    public override RestoreSceneStateBase RestoreState => state;

    public static void PlayStartFriendList() => PlayStart(PhoneTab.FriendList);

    public static void PlayStartFriendSearch() => PlayStart(PhoneTab.FriendSearch);

    static void PlayStart(PhoneTab tab) =>
        AppSceneManager.LoadAppScene(SceneId.ScenePhone, Splash.NONE, opening: new PhoneOpening(tab));

    public static bool IsHaveCollection(int collectionId) =>
        PhoneDataManager.Phone?.list?.SelectMany(caller => caller.phone).FirstOrDefault(call => call.id == collectionId)
            is { is_get: not 0 };

    protected override void OnCreate()
    {
        base.OnCreate();
        FriendListSetting.OnUpdateHeaderFriendNum = (count, limit) => header.SetFriendList(count, limit);
        Friend.Utility.TransModalParent = goPhoneRoot;
        topVC.friendListVC.OnFind = () =>
        {
            tabVC.SetSelect((int)PhoneTab.FriendSearch, true);
            topVC.friendSearchVC.toggle.toggleSearch.IsOn = true;
        };
        tabVC.OnSelect = index =>
        {
            state.lastSelectedTabIndex = index;
            topVC.ShowPage((PhoneTab)index);
            header.ShowFriendCount((PhoneTab)index is PhoneTab.FriendList or PhoneTab.FriendSearch);
        };
    }

    protected override void OnDestroy()
    {
        steps.StopStep();
        FriendListSetting.Dispose();
        base.OnDestroy();
    }

    public override IEnumerator Prepare() => Init((int)Sequence.Sequence.Top, null);

    public override IEnumerator Restore(RestoreSceneStateBase? option)
    {
        var saved = option as SceneState ?? new();
        yield return Init(saved.seq, saved.sequenceOption);
        tabVC.SetSelect(saved.lastSelectedTabIndex, false);
    }

    IEnumerator Init(int seq, SequenceOptionBase? option)
    {
        LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_PHONE_API"));
        yield return FetchIfNeeded();
        TargetAccessManager.Send(SceneType.Phone, 0);
        LoadingManager.AddProgressCount();
        LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_PHONE_UI"));
        topVC.Prepare(Opening.Id);
        Launcher.Enable = true;
        steps.Start(this, seq, option);
        if (Opening is PhoneOpening first)
            tabVC.SetSelect((int)first.Tab, true);
        LoadingManager.AddProgressCount();
    }

    static IEnumerator FetchIfNeeded()
    {
        if (!PhoneDataManager.IsNeedApi())
            yield break;
        if (NetworkManager.ExistQueue<CharacterGetPhone>())
            yield return Wait.While(NetworkManager.ExistQueue<CharacterGetPhone>);
        else
            yield return new CharacterGetPhone().Send(async: false);
    }

    public override IEnumerator Intro()
    {
        IsIntroFinished = true;
        yield break;
    }

    public override IEnumerator Release()
    {
        steps.StopStep();
        Launcher.Enable = false;
        Adv.AdvCoroutineManager.DestroySingleton();
        yield break;
    }

    public override IEnumerator Interrput()
    {
        goPhoneRoot.Active = false;
        yield break;
    }

    public override IEnumerator Resume()
    {
        if (callListVC is { Node.Active: true })
        {
            yield return FetchIfNeeded();
            callListVC.Init();
            header.ShowUnlocked(callListVC.UnlockCount, callListVC.ItemCount);
            Collections.CloseHowToGetReward(IsHaveCollection);
        }
        goPhoneRoot.Active = true;
    }

    void ShowHeard()
    {
        topVC.UpdateHistoryBadge();
        callListVC.UpdateTitles();
    }

    /// <summary>Calls a person on the app's own screen, and ends when the call has.</summary>
    public IEnumerator PlayCall(int charaNo, string scenarioCode)
    {
        var menu = header.MakeAdvMenu();
        IsPlayingAdv = true;
        using (new Hold(Off.Overlays))
            yield return PhoneManager.StartCallFromPhone(charaNo, scenarioCode, phoneVC, menu, ShowHeard);
        IsPlayingAdv = false;
        menu?.Node.Destroy();
    }
}

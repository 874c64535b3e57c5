namespace KITRA.Adv;

using KITRA.Common;
using KITRA.SceneTouch.UI;
using KITRA.Util.Still;
using Sound;
using Sounds = Sound.Manager;

/// <summary>The options of one play and the views it uses. Every view may be missing.</summary>
public sealed class PlaySetting
{
    const float MusicFadeSeconds = .5f;

    public string scenarioCode = "";
    public string prevChatScenarioCode = "";

    /// <summary>Loaded when a play in the story scene ends; Invalid loads none.</summary>
    public SceneId nextScene = SceneId.Invalid;

    public BgManager? bgManager;
    public Node? transCharaRoot,
        transDirectionRoot,
        transUIRoot;
    public MenuManager? menuManager;
    public TouchMessageBoxUI? messageBox;
    public CharacterManager? charaManager;
    public Direction.ScreenFilter? screenFilter;
    public Camera? cameraBg,
        cameraChara;
    public Node? widItemPrefab,
        widBgPrefab;
    public Node?[] charaAuraPrefabs = [];
    public Node? bgSwitchPrefab;
    public Chat.Room.Room? snsRoomObj;
    public Node? snsRoomPrefab;
    public TitleView? titleView;
    public FullScreenViewMediaController? movie;
    public StillObjL? moveStill;
    public ImageStillObjL? imageStill;
    public Phone.PhoneCallViewController? phoneObj;
    public Data.ChatData.Data? chatData;

    /// <summary>Ends the play before its next row.</summary>
    public bool IsFinishRequest;

    /// <summary>Everything of the play has ended.</summary>
    public bool IsFinished;
    public bool IsPhoneSkip;

    /// <summary>The player hung up a call of their own, so its story was not heard to the end.</summary>
    public bool IsHungUp;

    /// <summary>Runs once, just before the first row.</summary>
    public Action? WillFirstCommand;
    public bool IsFromQuest,
        IsChat,
        IsChatEnd,
        IsPhone;

    /// <summary>The player knows the quest part's story, and can skip it with one tap.</summary>
    public bool IsReplay;

    /// <summary>The play rebuilds an earlier state and leaves the loading overlay to its caller.</summary>
    public bool IsRestoreScene;

    /// <summary>The story parameters are reported at the end.</summary>
    public bool IsParameter;
    public string JobCode = "";

    /// <summary>The player was going to the event that this story opens, so it leads there however it ends.</summary>
    public bool IsOnWayToEvent;
    public Node? transChatHisotyBoxButton;
    public bool bRevival;

    /// <summary>The name of the loaded still: card code, underscore, image number.</summary>
    public string currentStillCardCode = "";

    readonly List<Node> disabledObjects = [];
    string music = "";
    double pausedAt,
        secondsPaused;

    /// <summary>While set, no row starts and timed waits stand still.</summary>
    public bool IsPause
    {
        get;
        set
        {
            if (value && !field)
                pausedAt = Clock.Time;
            else if (field && !value)
                secondsPaused += Clock.Time - pausedAt;
            field = value;
        }
    }

    /// <summary>A clock that stands still while the play is paused.</summary>
    public double Time => (IsPause ? pausedAt : Clock.Time) - secondsPaused;

    /// <summary>The player of the main script, once the play has begun.</summary>
    public Main? Player { get; internal set; }

    /// <summary>Chats and calls play inside another scene, whose music and screen they leave alone.</summary>
    public bool IsChatOrPhone => IsChat || IsPhone;

    /// <summary>Holds the story while the shop lies over it.</summary>
    public void Suspend()
    {
        IsPause = true;
        DisableParticles();
        music = Sounds.CurrentBgmSource is { IsPlaying: true } ? Sounds.CurrentBgmId : "";
    }

    /// <summary>Goes on after the shop, which has left its own music playing.</summary>
    public void Resume()
    {
        IsPause = false;
        RevertParticles();
        if (music == "")
            Sounds.StopBGM(MusicFadeSeconds, true);
        else
            Sounds.PlayBGM(music, BgmFadeType.CrossFade, MusicFadeSeconds, true, "");
    }

    /// <summary>Hides the scene's particles while an app lies over it.</summary>
    public void DisableParticles()
    {
        disabledObjects.Clear();
        if (!menuManager.Exists())
            return;
        var root = menuManager.Node;
        while (root.Parent != null)
            root = root.Parent;
        disabledObjects.AddRange(root.GetAll<Particles>(hidden: false).Select(particles => particles.Node));
        disabledObjects.ForEach(node => node.Active = false);
    }

    public void RevertParticles()
    {
        disabledObjects.ForEach(node => BehaviourBase.SetActive(node, true));
        disabledObjects.Clear();
    }
}

namespace KITRA.Chat.Room;

using KITRA.Adv;
using KITRA.Adv.Data;
using KITRA.Chat.Room.History;
using KITRA.Common;
using VemraUtil.Animation;

/// <summary>The screen on which a chat plays, in the messenger or in the middle of a story.</summary>
public sealed class Room : UIBase
{
    const float FadeSeconds = .25f;

    public required Node viewerTemplate;

    /// <summary>The town, which the list of rooms has too. Rises with the reply form.</summary>
    public required Node wallpaper;

    /// <summary>In a story, where the pages have it too: the next tap goes on.</summary>
    public required Node goOnMark;
    public required Group group;
    public required AnimationInOut anmInOut,
        anmHistoryInOut;

    /// <summary>The room's own place, out of focus.</summary>
    public required RawPicture imageBg;
    public required HeaderForAdv headerForAdv;
    public required TalkViewController talkVC;
    public required HistoryListViewController historyVC;

    /// <summary>Seconds for which each member has had something to read, by character id.</summary>
    readonly Dictionary<int, float> unreadSeconds = [];
    HeaderViewController? chatHeader;
    Sns snsData = new();
    bool bIn;
    Routine? coReadedLoop,
        overlayHold;

    public Action<Sns>? WillOpen { get; set; }
    public Action? DidOpen { get; set; }
    public Action? WillClose { get; set; }
    public TalkViewController? TalkVC => talkVC;
    public HistoryListViewController? HistoryVC => historyVC;
    public AnimationInOut? AnmInOutHistory => anmHistoryInOut;
    public bool IsOpen { get; private set; }

    public Action? OnShop
    {
        set => headerForAdv.OnShop = value;
    }

    public Action? OnReturnAdv
    {
        set => headerForAdv.OnReturnAdv = value;
    }

    protected override void OnCreate() => group.BlocksTouches = false;

    // An app above hides the room, which ends its routines.
    protected override void OnEnable()
    {
        if (bIn)
            HoldOverlays();
    }

    /// <summary>Launcher and notices would lie over the bubbles.</summary>
    void HoldOverlays() => overlayHold = StartRoutine(Hold.Lasting(Off.Overlays));

    protected override void OnLateFrame()
    {
        if (talkVC.InputForm is { } form)
            wallpaper.Shift = imageBg.Node.Shift = form.Node.Shift;
    }

    public void SetHeader(HeaderViewController header) => chatHeader = header;

    /// <param name="bSceneChat">In the messenger, which has a header of its own.</param>
    public void Init(Sns snsData, bool bSceneChat)
    {
        this.snsData = snsData;
        unreadSeconds.Clear();
        ShowPlace(snsData.bgImage);
        headerForAdv.Node.Active = !bSceneChat;
        if (!bSceneChat)
            headerForAdv.Init(snsData);
        talkVC.Init(snsData, () => Instantiate(viewerTemplate)?.Get<FullScreenViewMediaController>());
        talkVC.WillFullScreen += () => chatHeader?.Out();
        talkVC.DidFullScreen += () => chatHeader?.In();
    }

    /// <summary>Fades in over the town; the next chat of the same room finds it there.</summary>
    void ShowPlace(string path)
    {
        if (path == "")
        {
            PictureRequest.Begin(imageBg);
            return;
        }
        if (imageBg.Texture == null)
            imageBg.Alpha = 0;
        PictureRequest.LoadInPlace(path, imageBg, onEnded: () => Tween.Fade(imageBg.Node, 1, FadeSeconds));
    }

    public IEnumerator Open()
    {
        Tween.Fade(talkVC.canvasGroup.Node, 1, FadeSeconds);
        if (IsOpen)
            yield break;
        IsOpen = true;
        WillOpen?.Invoke(snsData);
        coReadedLoop = AdvCoroutineManager.StartCoroutineByInstance(ReadedLoop());
        yield return In();
        DidOpen?.Invoke();
    }

    /// <summary>Slides in, unless it is in already.</summary>
    public IEnumerator In()
    {
        if (bIn)
            yield break;
        bIn = true;
        HoldOverlays();
        group.BlocksTouches = true;
        yield return anmInOut.In();
    }

    /// <summary>Also takes away a room that slid in but whose chat never began.</summary>
    public IEnumerator Close()
    {
        if (!bIn)
            yield break;
        IsOpen = false;
        bIn = false;
        overlayHold?.Stop();
        coReadedLoop?.Stop();
        talkVC.SetReadedAll();
        WillClose?.Invoke();
        var sinking = talkVC.InputForm?.Sink();
        yield return anmInOut.Out();
        yield return sinking;
        group.BlocksTouches = false;
        PictureRequest.Begin(imageBg);
        talkVC.Clear();
    }

    /// <summary>In a story: ends when the player asks to leave the chat, or when it goes on by itself.</summary>
    public IEnumerator WaitBack(Func<bool> goesOn)
    {
        var isAsked = false;
        Action ask = () => isAsked = true;
        headerForAdv.SetBackForAdv(ask);
        talkVC.SetBackForAdv(ask);
        BackButtonManager.SetBackAction(ask);
        goOnMark.Active = true;
        try
        {
            yield return Wait.Until(() => isAsked || goesOn());
        }
        finally
        {
            BackButtonManager.DelItemBackAction(ask);
            goOnMark.Active = false;
        }
        if (isAsked)
            SePlayer.PlaySE(SeId.Cancel, false);
    }

    /// <summary>Each member reads the newest entries after a delay of their own.</summary>
    IEnumerator ReadedLoop()
    {
        while (this.Exists())
        {
            foreach (var user in snsData.users)
                if (user.charaId != snsData.rightCharaId)
                    CountReadTime(user);
            yield return null;
        }
    }

    void CountReadTime(Sns.User user)
    {
        var seconds = user.lastReaded < talkVC.CurrentId ? unreadSeconds.GetValueOrDefault(user.charaId) + Clock.Delta : 0;
        if (seconds > ReadDelay(user.readSpeed))
        {
            seconds = 0;
            user.lastReaded = talkVC.CurrentId;
            talkVC.SetReaded(user.charaId);
        }
        unreadSeconds[user.charaId] = seconds;
    }

    static float ReadDelay(SnsReadSpeedType speed) =>
        speed switch
        {
            SnsReadSpeedType.Fast => 3,
            SnsReadSpeedType.Normal => 5,
            SnsReadSpeedType.Slow => 7,
            _ => float.PositiveInfinity,
        };
}

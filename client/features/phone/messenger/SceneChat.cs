namespace KITRA.SceneChat;

using KITRA.Chat;
using KITRA.Chat.Room;
using KITRA.Chat.Top;
using KITRA.Modal;
using KITRA.SceneChat.Sequence;
using KITRA.SceneHome;
using KITRA.SceneHome.App;
using KITRA.Tutorial;
using KITRA.Util.Sequence;
using VemraUtil.Scene;
using Launcher = KITRA.Launcher.Launcher;

/// <summary>Where the messenger stood when another app covered it.</summary>
public sealed class SceneState : RestoreSceneStateBase
{
    public int seq;
    public SequenceOptionBase? sequenceOption;
    public int roomId;
}

/// <summary>The messenger app: a list of rooms, each of which plays one chat at a time.</summary>
public sealed partial class SceneChat : AppSceneBase
{
    public required TopViewController topObj;
    public required Room roomObj;
    public required HeaderViewController header;
    public required Adv.MenuManager advMenu;
    public required Node goChatRoot;

    /// <summary>List and room share it.</summary>
    public required Node wallpaper;

    internal readonly SceneState state = new();
    readonly SequenceManager steps = new();
    bool bAdvPauseOld;

    /// <summary>The chat to open at entry, or 0.</summary>
    public int PlayStartCollectionId => Opening.Id;

    /// <summary>Null between plays.</summary>
    public Adv.PlaySetting? CurrentPlaySetting { get; set; }

    public override string LocalizeLabel => "HOME_APP_CHAT";
    public override SceneId SceneID => SceneId.SceneChat;
    public override string BgmPath => DressupSetManager.GetBgmPathByHomeChara();
    public override RestoreSceneStateBase RestoreState => state;

    /// <summary>Opens the messenger in the room of a chat.</summary>
    public static void PlayChat(int collectionId) =>
        AppSceneManager.LoadAppScene(SceneId.SceneChat, null, opening: new(collectionId));

    public static bool IsHaveCollection(int collectionId) =>
        ChatDataManager.Chat?.history_list?.SelectMany(room => room.chat).FirstOrDefault(chat => chat.id == collectionId)
            is { is_get: not 0 };

    protected override void OnDestroy()
    {
        steps.StopStep();
        base.OnDestroy();
        Adv.AdvCoroutineManager.DestroySingleton();
    }

    protected override void OnQuit() => (steps.CurrentSeqObj as SequencePlay)?.ReportAtQuit();

    public override IEnumerator Prepare()
    {
        yield return BuildList();
        if (TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.HomeChat) || PeekLessonRoom != null)
            Opening = new();
        steps.Start(this);
        yield return WaitForRoom();
    }

    public override IEnumerator Restore(RestoreSceneStateBase? option)
    {
        if (option is not SceneState saved)
        {
            yield return Prepare();
            yield break;
        }
        yield return BuildList();
        if (saved.sequenceOption is OptionPlay play)
        {
            play.topItemVC = topObj.GetItemByRoomId(saved.roomId);
            play.bRestoreScene = true;
        }
        // A replay needs the room that the talk step opens, so the room's own chat comes back under the history list.
        if (saved.sequenceOption is OptionHistory replay)
            steps.Start(
                this,
                (int)Sequence.Sequence.Talk,
                new OptionTalk
                {
                    scenarioCode = replay.mainScenarioCode,
                    topItemVC = replay.topItemVC,
                    bRestoreScene = true,
                }
            );
        else
            steps.Start(this, saved.seq, saved.sequenceOption);
        yield return WaitForRoom();
        CurrentPlaySetting?.IsRestoreScene = false;
        if (roomObj.IsOpen && steps.CurrentSeqObj is SequencePlay step && roomObj.HistoryVC is { } history)
        {
            step.ViewHistory();
            yield return Wait.Until(() => history.IsOpened || !history.IsActive);
        }
    }

    IEnumerator BuildList()
    {
        yield return CharacterGetChat();
        topObj.Prepare();
        roomObj.SetHeader(header);
        roomObj.wallpaper = wallpaper;
        Launcher.Enable = true;
    }

    IEnumerator WaitForRoom()
    {
        var isOpen = false;
        roomObj.DidOpen = () => isOpen = true;
        yield return Wait.While(() => !isOpen && this.Exists() && steps.CurrentSeqObj is SequencePlay { HasEnded: false });
    }

    public override IEnumerator InterrputBeforePrepare()
    {
        bAdvPauseOld = CurrentPlaySetting is { IsPause: true };
        CurrentPlaySetting?.IsPause = true;
        yield break;
    }

    public override IEnumerator Interrput()
    {
        foreach (var dialog in Enumerable.Reverse(ModalManager.ObjectList).ToArray())
            SetActive(dialog, false);
        goChatRoot.Active = false;
        yield break;
    }

    public override IEnumerator Resume()
    {
        if (roomObj.HistoryVC is { Node.Active: true } history)
        {
            yield return FetchIfNeeded();
            history.UpdateList();
            Phone.Collections.CloseHowToGetReward(IsHaveCollection);
        }
        CurrentPlaySetting?.IsPause = bAdvPauseOld;
        goChatRoot.Active = true;
        SceneManager.SetCamera();
        foreach (var dialog in ModalManager.ObjectList.ToArray())
            SetActive(dialog, true);
    }

    /// <summary>Shows the room's past chats until one is picked or the player goes back. It stays in view until <see cref="CloseHistory"/>.</summary>
    public IEnumerator OpenHistory(int roomId, Action<string>? onSelect)
    {
        if (roomObj.HistoryVC is not { } list)
            yield break;
        var picked = 0;
        void RequestClose()
        {
            list.IsCloseReq = true;
            header.SetScreenBackAction(null);
        }
        advMenu.BeforeShare();
        list.modalParent = goChatRoot;
        header.SetHistory(roomId, RequestClose);
        list.OnClickHistoryItem = collectionId =>
        {
            picked = collectionId;
            RequestClose();
        };
        yield return list.Open(roomId, roomObj.AnmInOutHistory);
        if (picked != 0 && Network.Response.Chat.GetScenarioCode(picked) is { } code)
            onSelect?.Invoke(code);
        advMenu.AfterShare();
    }

    public IEnumerator CloseHistory()
    {
        using (new Hold(Off.Input))
            yield return roomObj.HistoryVC?.Close(roomObj.AnmInOutHistory);
    }
}

/*
 * Builds a chat's list entry by entry, for a running script as well as for a restore. The adding
 * calls for messages and media go through Add, which may show typing first, then gets an entry
 * from AddItem and fills it; stage directions and separators skip the typing. Insert places every
 * entry and keeps the items list in step with the nodes on screen. Init must come before the first
 * entry, since it supplies the members and empties the list.
 */
namespace KITRA.Chat.Room;

using KITRA.Adv;
using KITRA.Adv.Data;
using KITRA.Common;
using Save = KITRA.Network.Response.ScenarioSave.List;

/// <summary>Where an entry of a chat stands.</summary>
public enum TalkSide
{
    Left,
    Right,
    StageDirection,
}

/// <summary>The entries of a chat. Every adding call ends only when its entry is shown, which paces the script.</summary>
public sealed partial class TalkViewController : UIBase
{
    const float TypingPause = .5f,
        MediaTypingSeconds = 1;

    public required InputForm inputForm;
    public required TalkItem leftTemplate,
        rightTemplate,
        directionTemplate;
    public required TalkItemBase separatorTemplate;
    public required UIEventTrigger eventTrigger;
    public required Node goWritingOutside;
    /// <summary>
    /// Its node is also the window against which prices are measured, besides fading the list.
    /// </summary>
    public required Group canvasGroup;

    /// <summary>Top first.</summary>
    readonly List<TalkItemBase> items = [];
    /// <summary>
    /// Swapped for an older chat's while that chat is restored above, then put back. Sides and read
    /// marks follow whichever is set when an entry is made.
    /// </summary>
    Sns snsData = new();
    Func<FullScreenViewMediaController?>? createMoveRoot;

    public Action? WillFullScreen { get; set; }
    public Action? DidFullScreen { get; set; }

    /// <summary>The player has tapped the list; whoever waits for a tap clears it.</summary>
    public bool IsClick { get; set; }
    public Adv.Main? Main { private get; set; }
    public InputForm? InputForm => inputForm;

    /// <summary>The number of entries; the next one has this id plus one.</summary>
    public int CurrentId => items.Count;

    /// <summary>
    /// False as well when there is no Main or no menu.
    /// </summary>
    bool IsAuto => Main?.PlaySetting.menuManager is { CurrentAutoPlayType: not Adv.AutoPlayType.Off };

    public void Init(Sns snsData, Func<FullScreenViewMediaController?> createMoveRoot)
    {
        this.snsData = snsData;
        this.createMoveRoot = createMoveRoot;
        // Handlers are dropped here, so they have to be set after Init.
        WillFullScreen = null;
        DidFullScreen = null;
        DestroyAll();
        ResetForm();
        // Also undoes SetBackForAdv, whose action would otherwise stay bound to the tap.
        BindList(eventTrigger, () => IsClick = true);
    }

    /// <summary>Empties and hides the list, which the room fades in again for the next chat.</summary>
    public void Clear()
    {
        canvasGroup.Alpha = 0;
        DestroyAll();
        ResetForm();
    }

    /// <summary>From now on a tap on the list leaves the room.</summary>
    public void SetBackForAdv(Action action) => BindList(eventTrigger, action);

    void DestroyAll()
    {
        items.ForEach(item => item.Node.Destroy());
        // CurrentId falls back to 0 with this, and the per-frame passes over the entries no longer
        // meet destroyed nodes.
        items.Clear();
        goWritingOutside.Active = false;
        scrollRect.StopMovement();
        scrollRect.VerticalPosition = 0;
    }

    /// <summary>
    /// Anyone who is not the right-hand member stands on the left, unknown ids included.
    /// </summary>
    public TalkSide GetSide(int charaId) => charaId == snsData.rightCharaId ? TalkSide.Right : TalkSide.Left;

    public IEnumerator AddMessage(
        int id,
        int charaId,
        string name,
        string message,
        bool bReaded,
        bool bRestore,
        bool bFirstMessage
    )
    {
        IEnumerator Fill(TalkItem item)
        {
            item.SetMessage(message, bRestore);
            // The new entry is already in the list by now, so it is marked along with the earlier
            // ones.
            if (bReaded)
                SetReadedAll();
            yield break;
        }
        // A text that takes 3 seconds to read is typed for 3 / 2 + .5 = 2 seconds.
        return Add(id, charaId, name, ReadingPace.SecondsFor(message) / 2 + TypingPause, bRestore, bFirstMessage, Fill);
    }

    public IEnumerator AddImage(
        int id,
        int charaId,
        string name,
        string image,
        int purchaseCost,
        Save.Photo? photoData,
        bool bRestore,
        bool bFirstMessage
    ) =>
        Add(id, charaId, name, MediaTypingSeconds, bRestore, bFirstMessage, item =>
            item.SetImage(image, purchaseCost, OpenFullScreen, photoData, bRestore)
        );

    public IEnumerator AddMovie(
        int id,
        int charaId,
        string name,
        string image,
        int purchaseCost,
        string thumbnailImage,
        Save.Movie? movieData,
        bool bRestore,
        bool bFirstMessage
    ) =>
        Add(id, charaId, name, MediaTypingSeconds, bRestore, bFirstMessage, item =>
            item.SetMovie(image, purchaseCost, thumbnailImage, OpenFullScreen, movieData, bRestore)
        );

    public IEnumerator AddStamp(int id, int charaId, string name, string image, bool bRestore, bool bFirstMessage) =>
        Add(id, charaId, name, MediaTypingSeconds, bRestore, bFirstMessage, item => item.SetStamp(image, bRestore));

    public IEnumerator AddStageDirection(int id, string text, bool bRestore)
    {
        AddItem(TalkSide.StageDirection, id, 0, "", bRestore)?.SetStageDirection(text, bRestore);
        if (!bRestore)
            yield return AutoScroll();
    }

    /// <summary>
    /// The two flags are separate: bRestore picks the top or the bottom of the list, bImmediate
    /// only leaves out the scrolling.
    /// </summary>
    public IEnumerator AddSeparator(int id, bool bImmediate, bool bRestore)
    {
        AddSeparatorItem(id, bRestore);
        if (!bImmediate)
            yield return AutoScroll();
    }

    IEnumerator Add(
        int id,
        int charaId,
        string name,
        float typingSeconds,
        bool bRestore,
        bool bFirstMessage,
        Func<TalkItem, IEnumerator> fill
    )
    {
        // Only a new entry from the left is typed; the first message, the right side and restored
        // entries appear at once.
        if (!bRestore && !bFirstMessage && GetSide(charaId) == TalkSide.Left)
            yield return AddWriting(id, charaId, name, typingSeconds);
        // Checked after the typing wait, because the script may have been aborted meanwhile.
        // Without a Main nothing is added either.
        if (Main is not { IsCommandAbort: false } || AddItem(GetSide(charaId), id, charaId, name, bRestore) is not { } item)
            yield break;
        yield return fill(item);
        // A new entry scrolls the list only if its end was in view. A restored one is marked as
        // read by all members instead, and the restore sets the position itself.
        if (!bRestore)
            yield return AutoScroll();
        else
            foreach (var user in snsData.users)
                item.SetReaded(user.charaId);
    }

    /// <summary>Shows somebody typing in the entry that will become their message.</summary>
    IEnumerator AddWriting(int id, int charaId, string name, float time)
    {
        // Whoever starts typing has read what stands above, so this comes before the exit for auto
        // play.
        SetReaded(charaId);
        if (IsAuto)
            yield break;
        AddItem(TalkSide.Left, id, charaId, name, false)?.SetWriting();
        yield return AutoScroll();
        // Shown only while the player is scrolled up and cannot see the typing entry; OnLateFrame
        // hides it early if they come back down.
        goWritingOutside.Active = IsWaitSelect();
        yield return Main?.WaitForSecondsForChatWriting(time);
        goWritingOutside.Active = false;
    }

    TalkItem? AddItem(TalkSide side, int id, int charaId, string name, bool bRestore)
    {
        // Turns the typing entry into the message: AddWriting inserts id 5 as typing, and the next
        // call with id 5 gets that same entry back instead of a second one.
        if (!bRestore && items.FindLast(item => item.Id == id) is TalkItem { IsWriting: true } typing)
            return typing;
        var template = side switch
        {
            TalkSide.Left => leftTemplate,
            TalkSide.Right => rightTemplate,
            _ => directionTemplate,
        };
        var entry = Insert(template, bRestore);
        entry?.Init(side, id, charaId, snsData, name);
        return entry;
    }

    void AddSeparatorItem(int id, bool bRestore) => Insert(separatorTemplate, bRestore)?.Init(id);

    /// <summary>Restored entries go above all others, new ones below.</summary>
    T? Insert<T>(T? template, bool bRestore)
        where T : TalkItemBase
    {
        // Callers take null as nothing to fill, and Add ends there.
        if (Instantiate(template, scrollRect.Content) is not { } item)
            return null;
        if (bRestore)
            item.Node.SetFirst();
        // Must match the node order, as the last item is taken for the lowest entry when
        // scrolling. Restoring therefore runs newest first: C, B, A, each put on top, ends as A,
        // B, C.
        items.Insert(bRestore ? 0 : items.Count, item);
        return item;
    }

    public void SetReaded(int charaId)
    {
        foreach (var item in items)
            item.SetReaded(charaId);
    }

    public void SetReadedAll()
    {
        foreach (var user in snsData.users)
            SetReaded(user.charaId);
    }
}

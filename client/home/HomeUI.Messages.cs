/*
 * Shows the character's lines in home's message box and tracks whether they have been read.
 * Callers queue text with SetMessageBoxText and then call DrawMessage, which replaces the running
 * routine with one that fades the box in, types, and waits out the reading time. Taps from several
 * sources meet in NoteTap and are handed to the box once through TakeTap. Without an instance, the
 * static methods do nothing and the questions answer false.
 */
namespace KITRA.SceneHome.UI;

using KITRA.SceneHome.Character;
using KITRA.SceneTouch.UI;

// The bubble in which the character speaks.
public sealed partial class HomeUI
{
    const int messageLineMax = 3;

    /// <summary>How long a line stands after it has been read, as a story's page does.</summary>
    const float SecondsAfterReading = 1;

    public required TouchMessageBoxUI messageBox;
    public required UIEventTrigger eventTrigger;

    Routine? messageProc,
        closeMessageProc;
    bool isTapScreen,
        isPlayMessaging;
    /// <summary>
    /// The Clock.Time up to which the latest line counts as unread.
    /// </summary>
    double readAt;

    public static bool IsPlayMessaging => instance?.isPlayMessaging ?? false;

    /// <summary>The player has not yet had the time to read what the character says.</summary>
    public static bool IsMessageBeingRead => Clock.Time < instance?.readAt;

    /// <summary>
    /// Asks the parent, because the box itself is switched off between lines.
    /// </summary>
    public static bool CanShowMessage => instance?.messageBox.Node.Parent is { ActiveInTree: true };

    void InitializeMessageBox()
    {
        SetEventTriggerOnClick(eventTrigger, NoteTap);
        CharacterManager.ButtonSubAction = NoteTap;
        if (!messageBox.Exists())
            return;
        // Shown once, so that the box has read its colours and size before a frame type is set.
        messageBox.Node.Active = true;
        messageBox.AutoMessageReset = false;
        messageBox.Initialize();
        messageBox.IsPlayMessageSound = false;
        messageBox.MessageLineCount = messageLineMax;
        messageBox.IsTouch = TakeTap;
        messageBox.buttonMessageAction = NoteTap;
        messageBox.Node.Active = false;
    }

    void NoteTap()
    {
        // One tap is held at a time, and only while a line is in progress, so a tap on a silent
        // bubble cannot skip the next line.
        if (isTapScreen || !messageBox.Exists() || !messageBox.IsMessaging && !isPlayMessaging)
            return;
        isTapScreen = true;
        TapSound.Ensure(SeId.Select);
    }

    bool TakeTap()
    {
        // Reading clears the tap, so each one is used once.
        var wasTapped = isTapScreen;
        isTapScreen = false;
        return wasTapped;
    }

    void SetMessageFrame(bool isMovieStill) => messageBox.SetHomeFrameType(isMovieStill);

    public static void SetMessageBoxText(string[] msgs) => instance?.messageBox.DrawMessages = msgs;

    public static void SetMessageBoxName(string name)
    {
        if (instance?.messageBox is not { } box)
            return;
        box.DrawName = name;
        // Uses the character loaded at this moment, so the name is set after loading.
        box.SetPlateOf(CharacterManager.CharacterId);
    }

    public static void ResetMessages() => instance?.messageBox.ResetDrawMessages();

    public static void CloseMessages()
    {
        if (instance is { messageBox: { Node.Active: true } box } view)
            view.closeMessageProc = view.StartRoutine(CloseMessageProc(box));
    }

    static IEnumerator CloseMessageProc(TouchMessageBoxUI box)
    {
        yield return box.FadeOutMessageBox(1);
        SetActive(box, false);
    }

    /// <summary>Types the queued lines; a line that is still being typed gives way.</summary>
    public static void DrawMessage(bool autoPage, Action? msgStartAction, Action? msgEndAction)
    {
        if (instance is not { messageBox: { } box } view)
            return;
        view.messageProc?.Stop();
        // A fade-out still running would end by switching the box off under the new line.
        view.closeMessageProc?.Stop();
        view.messageProc = view.StartRoutine(view.DrawMessageProc(box, autoPage, msgStartAction, msgEndAction));
    }

    IEnumerator DrawMessageProc(TouchMessageBoxUI box, bool autoPage, Action? onStart, Action? onEnd)
    {
        box.EnterProc = () =>
        {
            isPlayMessaging = true;
            onStart?.Invoke();
        };
        box.ExitProc = () =>
        {
            isPlayMessaging = false;
            onEnd?.Invoke();
        };
        // A routine stopped midway may not have reached ExitProc, so its state is cleared here; an
        // old tap would otherwise act on the new line.
        isTapScreen = false;
        isPlayMessaging = false;
        box.IsMessaging = false;
        // Counted from before typing starts. At time 50, with 3 seconds of reading, the line
        // counts as read from 54 on.
        readAt = Clock.Time + KITRA.Adv.ReadingPace.SecondsFor(string.Concat(box.DrawMessages)) + SecondsAfterReading;
        box.ResetMessage();
        SetActive(box, true);
        // Not waited for, so typing begins one frame later while the box is still fading in.
        box.StartRoutine(box.FadeInMessageBox(1));
        yield return null;
        yield return box.DrawMessageProc(autoPage, null, true, true);
        // The pose is released only when both the reading time and the reaction are over. A newer
        // line stops this routine first and takes over that duty.
        yield return Wait.While(static () => IsMessageBeingRead || CharacterManager.IsPlayingReaction());
        CharacterManager.StandAtEase();
    }
}

namespace KITRA.SceneChat;

using KITRA.Chat.Top;
using KITRA.Tutorial;

// The guided first visit, and the first look into a room without the player.
public sealed partial class SceneChat
{
    public const string TutorialChat = "ch082001";
    const int TutorialRoomId = 8;
    const float LookSeconds = 1;

    /// <summary>The player has picked a room.</summary>
    public bool IsSelectChat { get; set; }

    /// <summary>The lesson has come to the point at which its room may be picked.</summary>
    public bool IsTutorialSelectable { get; private set; }

    /// <summary>The prologue leads through the messenger: no way out is open.</summary>
    public static bool IsGuided => TutorialManager.IsTutorialLess(TutorialType.Prologue, TutorialStep.InChat);

    public override bool CanBeClosed => !IsGuided;

    public static bool IsFirstLesson =>
        TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.HomeChat)
        || TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.InChat);

    ItemViewController? PeekLessonRoom =>
        TutorialManager.IsTutorial(TutorialType.PeekChat, TutorialStep.Start) ? topObj.GetNozokiObj() : null;

    public override IEnumerator Intro()
    {
        if (roomObj.IsOpen)
            yield break;
        if (IsFirstLesson && topObj.GetItemByScenarioCode(TutorialChat) is { } firstRoom)
            yield return TeachFirstChat(firstRoom);
        else if (PeekLessonRoom is { } peekRoom)
            yield return TeachPeeking(peekRoom);
    }

    IEnumerator TeachFirstChat(ItemViewController room)
    {
        using var lesson = BeginLesson();
        yield return PointAt(room);
        TutorialManager.SetTutorialStep(TutorialType.Prologue, TutorialStep.InChat, true);
    }

    IEnumerator TeachPeeking(ItemViewController room)
    {
        using var lesson = BeginLesson();
        using (new Hold(Off.Taps))
        {
            TutorialManager.PointAtRow(room.transTutorialMask);
            yield return Say("TUTORIAL_MESSAGE_23_23_1");
            TutorialManager.RemoveAll();
            TutorialManager.CreateFilter(room.TransNozoki);
            yield return Wait.Seconds(LookSeconds);
            yield return Say("TUTORIAL_MESSAGE_23_23_5");
        }
        yield return PointAt(room);
        TutorialManager.SetTutorialStep(TutorialType.PeekChat, TutorialStep.End, true);
    }

    /// <summary>Below the rooms that it speaks of, which come first in the list.</summary>
    static IEnumerator Say(string textKey)
    {
        var message = TutorialManager.CreateMessage(null);
        message?.SetPos(Message.Position.Bottom);
        yield return message?.Open(LocalizeManager.Get(textKey));
        yield return message?.WaitTap();
        yield return message?.Close();
    }

    /// <summary>Until the player has picked a room, nothing leads out of the lesson.</summary>
    Hold BeginLesson()
    {
        IsSelectChat = false;
        return new Hold(Off.BackKey | Off.Notices);
    }

    /// <summary>Points at a room until the player has picked one.</summary>
    IEnumerator PointAt(ItemViewController room)
    {
        TutorialManager.PointAtRow(room.transTutorialMask);
        yield return null;
        IsTutorialSelectable = true;
        yield return Wait.Until(() => IsSelectChat || !this.Exists());
        TutorialManager.RemoveAll();
    }
}

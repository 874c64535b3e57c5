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
        // The words stand below the rooms that they speak of, which come first in the list.
        Lesson.PointAtRow(room.transTutorialMask);
        yield return Lesson.Say(Message.Position.Bottom, "TUTORIAL_MESSAGE_23_23_1");
        Lesson.Light(room.TransNozoki);
        using (new Hold(Off.Taps))
            yield return Wait.Seconds(LookSeconds);
        yield return Lesson.Say(Message.Position.Bottom, "TUTORIAL_MESSAGE_23_23_5");
        yield return PointAt(room);
        TutorialManager.SetTutorialStep(TutorialType.PeekChat, TutorialStep.End, true);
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
        Lesson.PointAtRow(room.transTutorialMask);
        yield return null;
        IsTutorialSelectable = true;
        yield return Wait.Until(() => IsSelectChat || !this.Exists());
        TutorialManager.RemoveAll();
    }
}

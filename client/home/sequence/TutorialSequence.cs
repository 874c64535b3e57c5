namespace KITRA.SceneHome.Sequence;

using KITRA.App;
using KITRA.SceneHome.UI;
using KITRA.Tutorial;

/// <summary>Teaches one app on each visit during the opening. The pressed icon opens its app, whose return leads on.</summary>
public sealed class TutorialSequence : HomeSequenceBase
{
    /// <summary>The lesson waits for the press on its icon.</summary>
    public bool IsFinished { get; private set; }

    public override IEnumerator Execute()
    {
        var lesson = SceneHome.GetTutorialStateByHome() switch
        {
            TutorialStep.Home1 => Home1TutorialCommands(),
            TutorialStep.HomeChat => HomeChatTutorialCommands(),
            TutorialStep.Home2 => Home2TutorialCommands(),
            TutorialStep.Home3 => Home3TutorialCommands(),
            TutorialStep.CardStory => RurerEdevTutorialCommands(),
            _ => null,
        };
        // Without its arrow a newcomer would not find on.
        if (lesson != null)
            yield return Rescue.NeedItself(lesson);
        SetTouchEnable(true);
        IsFinished = true;
    }

    public static IEnumerator Home1TutorialCommands() => Teach("TUTORIAL_MESSAGE_23_07_*", HomeIcon.Phone, ArrowDir.BottomLeft);

    public static IEnumerator HomeChatTutorialCommands() =>
        Teach("TUTORIAL_MESSAGE_HOME_CHAT_*", HomeIcon.Chat, ArrowDir.BottomLeft);

    public static IEnumerator Home2TutorialCommands() => Teach("TUTORIAL_MESSAGE_23_11_*", HomeIcon.Gacha, ArrowDir.BottomRight);

    public static IEnumerator Home3TutorialCommands() =>
        Teach("TUTORIAL_MESSAGE_23_14_1", HomeIcon.Quest, ArrowDir.BottomRight, () =>
            TutorialManager.SetTutorialStep(TutorialType.Prologue, TutorialStep.Quest1, true)
        );

    public static IEnumerator RurerEdevTutorialCommands()
    {
        var row = ResponseCache.MetaGetData?.master_home_icon.list?.FirstOrDefault(icon => icon.AppType == HomeIcon.Cardstory);
        if (row is { page: > 1 })
            yield return HomeGuide.TurnToPage(row.page - 1, true);
        yield return Teach("TUTORIAL_MESSAGE_23_19_*", HomeIcon.Cardstory, ArrowDir.BottomRight);
    }

    static IEnumerator Teach(string textKeys, HomeIcon app, ArrowDir direction, Action? onPressed = null)
    {
        if (!HomeGuide.PointAt(app, direction, onPressed))
            yield break;
        SetTouchEnable(true);
        yield return Lesson.Ask(Message.Position.Left, textKeys);
    }
}

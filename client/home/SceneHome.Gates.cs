namespace KITRA.SceneHome;

using KITRA.App;
using KITRA.Tutorial;

// Which of the things that home shows on arrival are due.
public sealed partial class SceneHome
{
    /// <summary>The birthday greeting is not repeated sooner.</summary>
    const int BirthdayPauseDays = 10;

    /// <summary>The guided opening runs; with <paramref name="contains_intro"/> also while its closing message is still to come.</summary>
    public static bool IsHomeTutorial(bool contains_intro) =>
        TutorialManager.IsTutorialLess(TutorialType.Prologue, TutorialStep.TeamEdit2)
        || contains_intro && TutorialManager.IsTutorial(TutorialType.Home, TutorialStep.Start);

    /// <summary>A server setting has a date, and the date has come.</summary>
    internal static bool HasPassed(ServerSettingType setting) =>
        ServerSettingManager.GetDateTime(setting, out var time) && GameTimer.Now >= time;

    public static bool IsFinishedReleaseChapterTutorial() =>
        !HasPassed(ServerSettingType.ChapterReleaseDatetime)
        || TutorialManager.IsTutorial(TutorialType.ReleaseChapter, TutorialStep.End);

    public static bool isPlayPromotion() =>
        !IsHomeTutorial(false) && TutorialManager.IsLastPartCleared && PromotionTalkManager.IsUnViewPromotionTalk();

    public static bool IsPlayUserBirthDayEvent() =>
        !IsHomeTutorial(false)
        && TutorialManager.IsLastPartCleared
        && UserBirthdayEventDataManager.Get() is { id: > 0, is_view: not 1 }
        && (GameTimer.Now - UserBirthdayEventDataManager.LastViewDate).TotalDays >= BirthdayPauseDays;

    /// <summary>The step of the prologue whose lesson home gives; End when there is none.</summary>
    public static TutorialStep GetTutorialStateByHome()
    {
        static bool At(TutorialStep step) => TutorialManager.IsTutorial(TutorialType.Prologue, step);

        if (At(TutorialStep.Home1) || At(TutorialStep.Adv1_2))
            return TutorialStep.Home1;
        if (At(TutorialStep.HomeChat) || At(TutorialStep.InChat))
            return TutorialStep.HomeChat;
        if (At(TutorialStep.Home2))
            return TutorialStep.Home2;
        if (At(TutorialStep.Home3) || At(TutorialStep.Quest1) || At(TutorialStep.TeamEdit1))
            return TutorialStep.Home3;
        return At(TutorialStep.CardStory) ? TutorialStep.CardStory : TutorialStep.End;
    }
}

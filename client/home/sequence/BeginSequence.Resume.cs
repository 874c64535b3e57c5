namespace KITRA.SceneHome.Sequence;

using global::Common.Modal;
using KITRA.Modal;
using KITRA.Network.Api;
using KITRA.Network.Response;
using KITRA.SceneContacts;
using KITRA.SceneHome.UI;
using KITRA.SceneQuest;
using KITRA.Tutorial;

// The offer to go on with a play during which the game was quit.
public sealed partial class BeginSequence
{
    const int InProgress = 1;
    const string TutorialSceneKey = "HOME_REPLAY_SAVE_PART_TUTORIAL";

    /// <summary>Makes at most one offer: a quest part before a visit before a weekly quest.</summary>
    public static IEnumerator CheckSaveData(
        Action? restartAdv23_18Act,
        Action? restartPartAct,
        Action? deletePartAct,
        Action? restartSuggestionAct,
        Action? deleteSuggestionAct,
        Action? restartWeekQuestAct
    )
    {
        if (ResponseCache.InfoGetHomeData is not { } home)
            yield break;
        var part = home.part_save;
        var visit = home.suggestion_save;
        if (TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.Adv_1_4) && part.suggestion_status != InProgress)
            yield return ResumeTutorial(TutorialSceneKey, restartAdv23_18Act);
        else if (QuestPartSaveSystem.IsInterrupted(part))
        {
            var mayDecline =
                AppMenuManager.IsFinishedCompulsoryTutorial()
                && TutorialManager.IsTutorial(TutorialType.ReleaseChapter, TutorialStep.End);
            yield return mayDecline
                ? Offer(
                    ConfirmationAccessUI.GetPartName(part.id, out _),
                    FoundIn(part, "HOME_FOUND_QUEST_SAVE_DATA"),
                    WarningOf(part),
                    restartPartAct,
                    deletePartAct,
                    CallPartRetireApi(part.id)
                )
                : ResumeTutorial(FoundIn(part, TutorialSceneKey), restartPartAct);
        }
        else if (
            visit.suggestion_status == InProgress
            && MasterSuggestionDataManager.GetDataFromSuggestionID(visit.id) is { } host
        )
            yield return Offer(
                ResponseCache.MetaGetData?.GetCharacterFromId(host.CharacterID)?.title,
                "HOME_FOUND_SKINSHIP_SAVE_DATA",
                LocalizeManager.Get("HOME_WARNING_DELETE_SKINSHIP_SAVE_DATA"),
                restartSuggestionAct,
                deleteSuggestionAct,
                CallSuggestionRetireApi(visit.id)
            );
        else if (home.week_quest_save.week_quest_id != 0)
            yield return Offer(
                ConfirmationAccessUI.WeekQuestName(home.week_quest_save.week_quest_id),
                "HOME_FOUND_WEEKQUEST_SAVE_DATA",
                LocalizeManager.Get("HOME_WARNING_DELETE_WEEKQUEST_SAVE_DATA"),
                restartWeekQuestAct,
                null,
                CallWeekQuestRetireApi(home)
            );
    }

    static IEnumerator ResumeTutorial(string foundKey, Action? resume)
    {
        var dialog = ModalManager.Open1Button(
            Size.L,
            LocalizeManager.Get("HOME_MODAL_REPLAY_FROM_SAVE_TUTORIAL"),
            LocalizeManager.Get(foundKey),
            LocalizeManager.Get("HOME_REPLAY_SAVE_PART_TUTORIAL_BUTTON"),
            null
        );
        yield return Wait.While(() => dialog.Exists());
        resume?.Invoke();
    }

    /// <summary>
    /// The text that says with what the part goes on. What follows a duel counts as begun from the duel's end, so nothing is
    /// said of where the player left: that may have been the duel's result.
    /// </summary>
    static string FoundIn(PartSave part, string sceneKey) =>
        QuestPartSaveSystem.BootStatusOf(part) switch
        {
            PartSave.PartBootStatus.BATTLE => "HOME_FOUND_DUEL_SAVE_DATA",
            PartSave.PartBootStatus.TOUCH => "HOME_FOUND_VISIT_AFTER_DUEL",
            PartSave.PartBootStatus.SCENARIO_2 => "HOME_FOUND_SCENE_AFTER_DUEL",
            _ => sceneKey,
        };

    /// <summary>A duel is paid for before the scene that opens it. Once won, it has given all it gives.</summary>
    static string WarningOf(PartSave part)
    {
        if (part.IsBattleWon())
        {
            var isVisitLeft = QuestPartSaveSystem.BootStatusOf(part) == PartSave.PartBootStatus.TOUCH;
            var loss = isVisitLeft ? "HOME_WARNING_DELETE_SKINSHIP_SAVE_DATA" : "HOME_WARNING_DELETE_CLOSING_SCENE";
            return LocalizeManager.Get("HOME_WARNING_DELETE_WIN_STAYS") + "\n" + LocalizeManager.Get(loss);
        }
        var warning = LocalizeManager.Get("HOME_WARNING_DELETE_QUEST_SAVE_DATA");
        var isPaid = part.battle_status == (int)PartSave.BattleStatus.IN_PROGRESS;
        return isPaid ? warning + "\n" + LocalizeManager.Get("HOME_WARNING_DELETE_PAID_DUEL") : warning;
    }

    /// <summary>Asks until the player resumes the play or confirms that it is discarded.</summary>
    /// <param name="name">What was left: a scene, a student, a place.</param>
    static IEnumerator Offer(string? name, string foundKey, string warning, Action? resume, Action? delete, IEnumerator retire)
    {
        using var series = new DialogSeries();
        while (true)
        {
            var isYes = false;
            yield return Ask(
                "HOME_MODAL_REPLAY_FROM_SAVE_DATA",
                $"<color=lamp>{name}</color>\n{LocalizeManager.Get(foundKey)}",
                "HOME_MODAL_BUTTON_NOT_REPLAY",
                "HOME_MODAL_BUTTON_REPLAY",
                () => isYes = true
            );
            if (isYes)
            {
                resume?.Invoke();
                yield break;
            }
            yield return Ask(
                "HOME_MODAL_DELETE_SAVE_DATA",
                warning,
                "HOME_MODAL_BUTTON_NOT_DELETE",
                "HOME_MODAL_BUTTON_DELETE",
                () => isYes = true,
                endsSomething: true
            );
            if (isYes)
            {
                delete?.Invoke();
                yield return retire;
                yield break;
            }
        }
    }

    static IEnumerator Ask(string title, string text, string no, string yes, Action onYes, bool endsSomething = false)
    {
        var dialog = ModalManager.Open2Button(
            Size.L,
            LocalizeManager.Get(title),
            text,
            LocalizeManager.Get(no),
            null,
            LocalizeManager.Get(yes),
            onYes
        );
        if (endsSomething)
            dialog?.LightNo();
        // The frame also keeps the caller's loop from spinning when no dialog could be made.
        yield return null;
        yield return Wait.While(() => dialog.Exists());
    }

    public static IEnumerator CallPartRetireApi(int part_id)
    {
        SceneQuest.Option.isNowResumeByBattleClear = false;
        yield return new QuestRetirePart { post_data = { part_id = part_id } }.Send(false);
    }

    public static IEnumerator CallSuggestionRetireApi(int suggestion_id)
    {
        yield return new SuggestionRetire { post_data = { suggestion_id = suggestion_id } }.Send(false);
    }

    static IEnumerator CallWeekQuestRetireApi(InfoGetHomeData.ResponseData home)
    {
        yield return new WeekQuestRetire { post_data = { week_quest_id = home.week_quest_save.week_quest_id } }.Send(false);
        home.week_quest_save.week_quest_id = 0;
    }
}

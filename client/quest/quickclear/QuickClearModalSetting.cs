namespace KITRA.SceneQuest.UI;

using KITRA.Tutorial;

/// <summary>Opens, owns and closes the quick clear dialog. Without one, every call does nothing.</summary>
public sealed class QuickClearModalSetting : BehaviourSingleton<QuickClearModalSetting>
{
    QuickClearModalUI? quickClearModalUI;

    static QuickClearModalUI? Dialog =>
        Singletons.Find<QuickClearModalSetting>()?.quickClearModalUI is { } dialog && dialog.Exists() ? dialog : null;

    /// <summary>Ends once the dialog has come in.</summary>
    public static IEnumerator CreateQuickClearModal(int partID)
    {
        if (!IsExistInstance || Dialog != null)
            yield break;
        var setting = Instance;
        setting.quickClearModalUI = Templates.Load<QuickClearModalUI>("Quest/QuickClear", setting.Node);
        if (Dialog is not { } dialog)
            yield break;
        QuestUI.Instance?.SetAlphaAdModalButtonUI(false);
        dialog.Initialize(partID);
        yield return dialog.StartRoutine(dialog.In());
        if (PrepareTutorials.IsSkipLesson)
            dialog.Tutorial27_3_0();
    }

    public static bool IsExistQuickClearModal() => Dialog != null;

    public static void CloseQuickClearModal()
    {
        QuestSoundSystem.PlaySE(SeId.Select);
        QuestUI.Instance?.SetActiveAllAdModalButtonUI(false);
        QuestUI.Instance?.SetNowHaveKeyItemNum();
        Dialog?.Close(static () => StartCoroutineByInstance(Tutorial23_14()));
    }

    /// <summary>Closes the dialog and opens battle preparation for the same part.</summary>
    public static void CloseQuickClearModal_NotAction()
    {
        if (Dialog is not { } dialog)
            return;
        // Between the two the map would flash up.
        BattlePrepareModalSetting.CoverMap(true);
        dialog.Close(() => StartCoroutineByInstance(BattlePrepareModalSetting.CreateBattlePrepareModal(dialog.PartID)));
    }

    public static void SetActiveQuickClearModalUI(bool active) => Dialog?.SetShown(active);

    public static void UpdateDropItemHaveCount() => Dialog?.UpdateDropItemHaveCount();

    public static void SetClearButtonInfo() => Dialog?.SetClearButtonInfo();

    public static void SetActiveAdModalButtonUI() => Dialog?.SetActiveAdModalButtonUI();

    /// <summary>The pages about home, for a player who has finished the guided road without seeing them.</summary>
    static IEnumerator Tutorial23_14()
    {
        if (TutorialManager.IsTutorial(TutorialType.ReleaseChapter, TutorialStep.End))
            yield return TutorialManager.IntroduceOnce(TutorialType.Home);
    }
}

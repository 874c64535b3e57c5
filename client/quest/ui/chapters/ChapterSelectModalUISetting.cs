namespace KITRA.SceneQuest.UI;

/// <summary>Opens and closes the list of chapters.</summary>
public sealed class ChapterSelectModalUISetting : BehaviourSingleton<ChapterSelectModalUISetting>
{
    public string chapterSelectModalPrefab = "";
    ChapterSelectModalUI? chapterSelectModalUI;

    public static IEnumerator CreateChapterSelectModal()
    {
        var setting = Instance;
        setting.chapterSelectModalUI = Templates.Load<ChapterSelectModalUI>(setting.chapterSelectModalPrefab, setting.Node);
        if (setting.chapterSelectModalUI is not { } dialog)
        {
            QuestSystem.IsPermitLoadMainSequence = true;
            yield break;
        }
        dialog.Initialize();
        yield return dialog.In();
    }

    public static IEnumerator CloseModal()
    {
        if (Instance.chapterSelectModalUI is { } dialog && dialog.Exists())
            yield return dialog.Out();
        Instance.chapterSelectModalUI = null;
    }
}

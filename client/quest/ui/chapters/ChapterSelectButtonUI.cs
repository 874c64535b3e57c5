namespace KITRA.SceneQuest.UI;

/// <summary>The button on the map that opens the list of chapters.</summary>
public sealed class ChapterSelectButtonUI : UIBase
{
    public required Button chapterSelectButton;

    public void Initialize() => SetButtonListener(chapterSelectButton, OnButton);

    static void OnButton()
    {
        QuestSoundSystem.PlaySE(SeId.Select);
        QuestSystem.IsPushChapterSelectButton = true;
    }
}

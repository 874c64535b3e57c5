namespace KITRA.SceneQuest.UI;

/// <summary>The button on the map that opens the list of chapters.</summary>
public sealed class ChapterSelectButtonUI : UIBase
{
    public required Button chapterSelectButton;

    /// <summary>Says that the next scene of the story is in another chapter.</summary>
    public required Node nextSceneHint;

    public void Initialize() => SetButtonListener(chapterSelectButton, OnButton);

    public void SetMap(MapId map) => nextSceneHint.Active = MapChoice.GoesOnElsewhere(map);

    static void OnButton()
    {
        QuestSoundSystem.PlaySE(SeId.Select);
        QuestSystem.IsPushChapterSelectButton = true;
    }
}

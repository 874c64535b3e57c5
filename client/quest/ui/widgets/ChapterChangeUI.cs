namespace KITRA.SceneQuest.UI;

/// <summary>Dusk falls and a banner names the chapter while its map is built.</summary>
public sealed class ChapterChangeUI : UIBase
{
    public required ClipPlayer anim;
    public required Text chapterNumber;
    public required Text chapterTitle;

    public IEnumerator PlayChapterChangeIn(MapId target)
    {
        chapterNumber.Value = QuestUI.OverlineOf(target);
        SetText(chapterTitle, target.MasterChapter?.chapter_name);
        Node.Active = true;
        QuestSoundSystem.PlaySE(SeId.CurtainClose);
        yield return anim.Play("Chapter_Change_In");
    }

    public IEnumerator PlayChapterChangeOut()
    {
        yield return anim.Play("Chapter_Change_Out");
        Node.Active = false;
    }
}

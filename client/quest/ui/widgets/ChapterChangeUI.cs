namespace KITRA.SceneQuest.UI;

using System.Collections;
using Engine;
using KITRA.Util.Sound;

/// <summary>Dusk falls and a banner names the chapter while its map is built.</summary>
public sealed class ChapterChangeUI : UIBase
{
    public ClipPlayer? anim;
    public Text? chapterNumber;
    public Text? chapterTitle;

    public IEnumerator PlayChapterChangeIn(MapId target)
    {
        SetText(chapterNumber, QuestUI.OverlineOf(target));
        SetText(chapterTitle, target.MasterChapter?.chapter_name);
        Node.Active = true;
        QuestSoundSystem.PlaySE(SeId.CurtainClose);
        yield return anim?.Play("Chapter_Change_In") ?? Routine.Empty;
    }

    public IEnumerator PlayChapterChangeOut()
    {
        yield return anim?.Play("Chapter_Change_Out") ?? Routine.Empty;
        Node.Active = false;
    }
}

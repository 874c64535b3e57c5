namespace KITRA.SceneQuest.UI;

using Engine;
using KITRA.Data;
using KITRA.SceneQuest.Coma;
using KITRA.Util.Sound;
using VemraUtil;

/// <summary>One map in the list of chapters: the one that is shown, an open one, or a locked one.</summary>
public sealed class ChapterButtonUI : UIBase
{
    const float SecondsBetweenRows = .04f;
    const int MostRowsInTurn = 8;

    public ClipPlayer? anim;
    public Button? button_Active;
    public RawPicture? view;
    public Text? chapterNumber;
    public Text? button_Active_Text;

    /// <summary>What marks the map that is shown.</summary>
    public Node? button_NowSelect;
    public Node? openMark;
    public Node? lock_Mark;

    /// <summary>Lies over a locked row and takes its taps.</summary>
    public Button? lock_Base;
    public Node? stars;
    public Text? nowGetResultNum;
    public CampaignControl? campaignControl;

    MapId map;

    public bool IsOpen => map.IsOpen;

    bool IsShownMap => map == ComaDataManager.Map;

    public void Initialize(MapId map)
    {
        this.map = map;
        var name = $"Lesson {map.Chapter}";
        Node.Name = name;
        SetText(chapterNumber, QuestUI.OverlineOf(map));
        SetText(button_Active_Text, map.MasterChapter?.chapter_name is { Length: > 0 } title ? title : name);
        var canGet = MasterQuestDataManager.GetCanGetStar(map.QuestCode, map.Chapter, map.Mode);
        SetText(nowGetResultNum, $"{map.Stars:#,0}<size=18><color=mist>/{canGet:#,0}</color></size>");
        SetButtonListener(button_Active, OnButton);
        SetButtonListener(lock_Base, () =>
        {
            SePlayer.PlaySE(SeId.Cancel, false);
            anim?.Play("Shake");
        });
        campaignControl?.Initialize(map.QuestCode, map.Chapter, map.Mode, isDisplayLimitTime: false);
        SetActiveLockObjs(!IsShownMap && !map.IsOpen);
        GeneralImageManager.Load(
            $"QuestMap/{map.AssetName}",
            ShowView,
            GeneralImageManager.LoadType.LoadOrDownload,
            "",
            true,
            null
        );
    }

    /// <summary>Comes in after the rows above it.</summary>
    public void Rise(int order)
    {
        if (anim?["Rise"] is not { } clip)
            return;
        // The clip begins with a wait, of which earlier rows skip more.
        anim.Stop();
        clip.Time = SecondsBetweenRows * Math.Max(0, MostRowsInTurn - order);
        anim.Play("Rise");
    }

    void SetActiveLockObjs(bool isLocked)
    {
        SetActive(lock_Base, isLocked);
        SetActive(lock_Mark, isLocked);
        SetActive(stars, !isLocked);
        SetActive(campaignControl, !isLocked);
        SetActive(button_NowSelect, IsShownMap);
        SetActive(openMark, !isLocked && !IsShownMap);
    }

    void ShowView(Texture? picture)
    {
        SetTexture(view, picture);
        SetActive(view, picture != null);
    }

    void OnButton()
    {
        QuestSoundSystem.PlaySE(SeId.DecideSmall);
        if (IsShownMap)
            QuestSystem.IsPermitLoadMainSequence = true;
        else
            QuestSystem.RequestTravel(map);
    }
}

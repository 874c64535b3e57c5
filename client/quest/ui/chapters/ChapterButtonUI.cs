namespace KITRA.SceneQuest.UI;

using KITRA.SceneQuest.Coma;
using VemraUtil;
using MapType = KITRA.Network.Response.MasterQuest.MapType;

/// <summary>One map in the list of chapters: the marked one, an open one, or a locked one.</summary>
public sealed class ChapterButtonUI : UIBase
{
    const float SecondsBetweenRows = .04f;
    const int MostRowsInTurn = 8;

    public required ClipPlayer anim;
    public required Button button_Active;
    public required RawPicture view;
    public required Text chapterNumber;
    public required Text button_Active_Text;

    /// <summary>The golden frame and the pin.</summary>
    public required Node markedFace;
    public required Node openMark;
    public required Node lock_Mark;

    /// <summary>Lies over a locked row and takes its taps.</summary>
    public required Button lock_Base;
    public required Node stars;

    /// <summary>What opens a locked map.</summary>
    public required Text textNeed;
    public required Text nowGetResultNum;
    public required CampaignControl campaignControl;

    MapId map;

    public bool IsOpen => map.IsOpen;

    /// <summary>The story goes on there; where it doesn't, this is the map that is shown.</summary>
    public bool IsMarked => map == (MapWithNextScene ?? ComaDataManager.Map);

    MapId? MapWithNextScene =>
        map switch
        {
            { IsMain: false } => null,
            { Type: MapType.SECRET } => MapChoice.WithNextSecretScene(),
            _ => MapChoice.WithNextScene(),
        };

    bool IsShownMap => map == ComaDataManager.Map;

    public void Initialize(MapId map)
    {
        this.map = map;
        var name = $"Lesson {map.Chapter}";
        Node.Name = name;
        chapterNumber.Value = QuestUI.OverlineOf(map);
        button_Active_Text.Value = map.MasterChapter?.chapter_name is { Length: > 0 } title ? title : name;
        var canGet = MasterQuestDataManager.GetCanGetStar(map.QuestCode, map.Chapter, map.Mode);
        nowGetResultNum.Value = $"{map.Stars:#,0}<size=18><color=mist>/{canGet:#,0}</color></size>";
        SetButtonListener(button_Active, OnButton);
        SetButtonListener(lock_Base, () =>
        {
            SePlayer.PlaySE(SeId.Cancel, false);
            anim.Play("Shake");
        });
        campaignControl.Initialize(map.QuestCode, map.Chapter, map.Mode, isDisplayLimitTime: false);
        SetActiveLockObjs(!IsShownMap && !map.IsOpen);
        GeneralImageManager.Load(
            $"QuestMap/{map.AssetName}",
            ShowView,
            GeneralImageManager.LoadType.LoadOrDownload,
            "",
            false,
            null,
            view.Node
        );
    }

    /// <summary>Comes in after the rows above it.</summary>
    public void Rise(int order)
    {
        if (anim["Rise"] is not { } clip)
            return;
        // The clip begins with a wait, of which earlier rows skip more.
        anim.Stop();
        clip.Time = SecondsBetweenRows * Math.Max(0, MostRowsInTurn - order);
        anim.Play("Rise");
    }

    void SetActiveLockObjs(bool isLocked)
    {
        lock_Base.Node.Active = isLocked;
        lock_Mark.Active = isLocked;
        stars.Active = !isLocked;
        campaignControl.Node.Active = !isLocked;
        textNeed.Node.Active = isLocked;
        if (isLocked)
            textNeed.Value = NeedOf(map);
        markedFace.Active = IsMarked;
        openMark.Active = !isLocked && !IsMarked;
    }

    static string NeedOf(MapId map)
    {
        if (map.Type == MapType.SECRET)
            return map.Normal.IsCleared
                ? LocalizeManager.Format("QUEST_CHAPTER_NEED_SECRET", map.Chapter - 1)
                : LocalizeManager.Format("QUEST_CHAPTER_NEED_MAIN", map.Chapter);
        var isNext = map.Previous.IsCleared;
        var hasLevel = MasterQuestDataManager.IsClearRequirement_OpenChapter(map.QuestCode, map.Chapter, null);
        var level = MasterQuestDataManager.GetChapterOpenNeedLevel(map.QuestCode, map.Chapter);
        return isNext ? LocalizeManager.Format("QUEST_CHAPTER_NEED_LEVEL", level)
            : hasLevel ? LocalizeManager.Format("QUEST_CHAPTER_NEED_CHAPTER", map.Chapter - 1)
            : LocalizeManager.Format("QUEST_CHAPTER_NEED_BOTH", map.Chapter - 1, level);
    }

    void ShowView(Texture? picture)
    {
        view.Texture = picture;
        view.Node.Active = picture != null;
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

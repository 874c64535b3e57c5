namespace KITRA.SceneQuest;

using KITRA.SceneQuest.Coma;
using VemraUtil;

// Widgets never switch states: they leave a request here, which the current state reads in its next frame.
public sealed partial class QuestSystem
{
    bool isPermitLoadMainSequence;
    bool isPushChapterSelectButton;
    bool isPushChapterChangeButton;
    bool isChangeChapterNumAndMapType;
    bool isExeMapChange;
    MapId changeTarget;

    /// <summary>The list of chapters was closed without a journey.</summary>
    public static bool IsPermitLoadMainSequence
    {
        get => Instance.isPermitLoadMainSequence;
        set => Instance.isPermitLoadMainSequence = value;
    }

    public static bool IsPushChapterSelectButton
    {
        get => Instance.isPushChapterSelectButton;
        set => Instance.isPushChapterSelectButton = value;
    }

    /// <summary>Another chapter is wanted.</summary>
    public static bool IsPushChapterChangeButton
    {
        get => Instance.isPushChapterChangeButton;
        set => Instance.isPushChapterChangeButton = value;
    }

    /// <summary>That chapter's map is of the other type than the one shown.</summary>
    public static bool IsChangeChapterNumAndMapType
    {
        get => Instance.isChangeChapterNumAndMapType;
        set => Instance.isChangeChapterNumAndMapType = value;
    }

    /// <summary>The shown chapter's other map is wanted.</summary>
    public static bool IsExeMapChange
    {
        get => Instance.isExeMapChange;
        set => Instance.isExeMapChange = value;
    }

    /// <summary>The map that was asked for last.</summary>
    public static MapId ChangeTarget => Instance.changeTarget;

    /// <summary>Asks for another map; input stays off until that is shown. A map that the player does not have changes nothing.</summary>
    public static void RequestTravel(MapId target)
    {
        if (!target.Exists)
            return;
        var shown = ComaDataManager.Map;
        EventSystemInstance.Enabled = false;
        Instance.changeTarget = target;
        IsExeMapChange = target.Normal == shown.Normal;
        IsPushChapterChangeButton = !IsExeMapChange;
        IsChangeChapterNumAndMapType = IsPushChapterChangeButton && target.Type != shown.Type;
    }

    /// <summary>The state that serves the pending request, if any.</summary>
    public static QuestState? TravelRequest =>
        IsExeMapChange ? QuestState.MAP_CHANGE
        : IsPushChapterChangeButton ? QuestState.CHAPTER_CHANGE
        : null;

    static void ClearRequests()
    {
        IsPermitLoadMainSequence = false;
        IsPushChapterSelectButton = false;
        IsPushChapterChangeButton = false;
        IsChangeChapterNumAndMapType = false;
        IsExeMapChange = false;
    }
}

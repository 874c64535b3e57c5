namespace KITRA.SceneQuest.Coma;

using KITRA.SceneQuest.MapInfo;
using KITRA.SceneQuest.UI;
using static KITRA.SceneQuest.SceneQuest;
using MapType = KITRA.Network.Response.MasterQuest.MapType;
using PartType = KITRA.Network.Response.MasterQuest.PartType;

/// <summary>The lanterns on their ropes: one node ("coma") for each part of the chapter, on its main and its secret map.</summary>
public sealed partial class ComaDataManager : BehaviourSingleton<ComaDataManager>
{
    public Node? comaParent_Normal;
    public Node? comaParent_Secret;

    readonly Dictionary<MapType, Dictionary<int, ComaData>> comaDatas = [];
    MapId map = new(NoQuest, 0, 0);

    /// <summary>The wanted event was unknown or over, and the main story is shown in its place.</summary>
    bool isForciblyMainQuest;
    bool isPushScenarioStartButton;

    /// <summary>A node with its place in the graph.</summary>
    public sealed record ComaData(BaseComa comaObj, PartType comaType, int[] prevComaIDList)
    {
        public readonly List<int> nextComaIDList = [];

        /// <summary>The rope to each node that follows.</summary>
        public readonly Dictionary<int, Node> comaLines = [];
    }

    /// <summary>The map that is shown; outside the quest scene one of no quest.</summary>
    public static MapId Map => Singletons.Find<ComaDataManager>()?.map ?? new(NoQuest, 0, 0);
    public static string QuestCode => Map.QuestCode;
    public static int ChapterNum => Map.Chapter;
    public static MapType MapTypeInfo => Map.Type;

    public static bool IsPushScenarioStartButton
    {
        get => Instance.isPushScenarioStartButton;
        set => Instance.isPushScenarioStartButton = value;
    }

    /// <summary>The nodes of the shown map, in the order of their rows.</summary>
    Dictionary<int, ComaData> Shown => comaDatas.GetValueOrDefault(map.Type) ?? [];

    ComaData? Find(int partID) => Shown.GetValueOrDefault(partID);

    Node? ParentOf(MapType type) => type == MapType.SECRET ? comaParent_Secret : comaParent_Normal;

    /// <summary>Whether the part has a lantern in sight that can be entered.</summary>
    public static bool CheckPartOpenRequirement(int partID) =>
        Instance.Find(partID)?.comaObj is PartComa { Node.Active: true } lantern && lantern.IsOpenRequirement();

    /// <summary>Null for a part of another map.</summary>
    public static Node? LanternOf(int partID) => Instance.Find(partID)?.comaObj.Node;

    /// <summary>The lantern that a tutorial points at; null unless it is in sight.</summary>
    public static PartComa? GetTutorialComa(int partID) =>
        Instance.Find(partID)?.comaObj is PartComa { Node.Active: true } lantern ? lantern : null;

    public static void SetPartTapEvent_Tutorial(int partID, Action tapEvent)
    {
        if (GetTutorialComa(partID) is { } lantern)
            lantern.TapEvent_tutorial = tapEvent;
    }

    /// <summary>Chooses the map for this load of the scene and builds it.</summary>
    public static IEnumerator Initialize() => Instance.AllLoadAndSetComaData();

    /// <summary>Builds the chapter that was asked for through the quest system.</summary>
    public static IEnumerator ChapterChange() => Instance._ChapterChange();

    /// <summary>Shows the chapter's other map.</summary>
    public static void ChangeActiveMapType(MapType mapType) => Instance._ChangeActiveMapType(mapType);

    IEnumerator AllLoadAndSetComaData()
    {
        var wanted = MapChoice.Wanted();
        isForciblyMainQuest = !MapChoice.IsAvailable(wanted.QuestCode);
        if (isForciblyMainQuest && EventDataManager.GetByQuestCode(wanted.QuestCode) is { Data: not null } ended)
        {
            Option.RequestEventTop(Option.eventTopModalBootInfo.fromPromo ? Option.eventTopModalBootInfo.eventID : ended.EventId);
            Option.isOpenBattlePrepareModal = false;
        }
        Option.eventTopModalBootInfo.fromPromo = false;
        yield return Build(isForciblyMainQuest || !wanted.Exists ? MapId.First : wanted);
        SetPosLocationMarkFromFirstLoad();
        Option.questBootInfo.isInitialize = false;
        Option.isFromHomeOrLauncher = false;
    }

    IEnumerator _ChapterChange()
    {
        yield return Build(QuestSystem.ChangeTarget);
        SetPosLocationMarkFromChapterChange();
    }

    void _ChangeActiveMapType(MapType mapType)
    {
        map = map with { Type = mapType };
        ShowParent();
        foreach (var coma in Shown.Values)
            (coma.comaObj as PartComa)?.Refresh();
        SetActiveComaFromClearInfo(Shown);
        AllInitComaLine(mapType == MapType.SECRET ? MapType.NORMAL : MapType.SECRET);
        SetLocationMark();
        SetPosLocationMarkFromChapterChange();
        SetMasterAndClearData();
    }

    void ShowParent()
    {
        SetActive(comaParent_Normal, map.Type == MapType.NORMAL);
        SetActive(comaParent_Secret, map.Type == MapType.SECRET);
    }

    static void SetMasterAndClearData()
    {
        QuestUI.Instance?.SetNowModeCanGetResultNum();
        QuestUI.Instance?.SetNowHaveKeyItemNum();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        MapInfo.SaveLastPlayMapInfo(map);
    }
}

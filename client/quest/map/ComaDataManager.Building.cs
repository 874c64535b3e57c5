namespace KITRA.SceneQuest.Coma;

using System.Numerics;
using static KITRA.SceneQuest.SceneQuest;
using MapType = KITRA.Network.Response.MasterQuest.MapType;
using Part = KITRA.Network.Response.MasterQuest.List.Chapter.Mode.Part;
using PartType = KITRA.Network.Response.MasterQuest.PartType;

public sealed partial class ComaDataManager
{
    /// <summary>The rope meets a lantern at its hook, above the node's middle.</summary>
    static readonly Vector2 Hook = new(0, 72);

    public string battle_ComaPrefab = "";
    public string battleBoss_ComaPrefab = "";
    public string scenario_ComaPrefab = "";
    public string chapterBack_ComaPrefab = "";
    public string chapterNext_ComaPrefab = "";
    public string comaLinePrefab = "";
    public Sprite? lineMat_Normal;
    public Sprite? lineMat_Secret;

    readonly ComaIconImageLoader pictures = new();

    IEnumerator Build(MapId next)
    {
        SetActive(comaParent_Normal, false);
        SetActive(comaParent_Secret, false);
        map = next;
        isPushScenarioStartButton = false;
        SetMasterAndClearData();
        yield return pictures.LoadPartTexture(map);
        LoadAndSetComaData(map.Normal);
        LoadAndSetComaData(map.Secret);
        ShowParent();
        SetLocationMark();
    }

    void LoadAndSetComaData(MapId side)
    {
        RemoveAllComaObject(side.Type);
        if (side.MasterMode is not { } rows || ParentOf(side.Type) is not { } parent)
            return;
        var nodes = new Dictionary<int, ComaData>();
        foreach (var row in rows.part)
            if (CreateAndSettingsComa(row, side, parent) is { } coma)
                nodes[row.id] = new(coma, (PartType)row.part_type, [row.prev_id_1, row.prev_id_2, row.prev_id_3]);
        comaDatas[side.Type] = nodes;
        foreach (var (id, coma) in nodes.Reverse())
        foreach (var before in coma.prevComaIDList.Distinct())
            if (nodes.TryGetValue(before, out var previous))
            {
                previous.nextComaIDList.Add(id);
                CreateComaLine(previous, id, coma, side.Type);
            }
        SetActiveComaFromClearInfo(nodes);
    }

    void RemoveAllComaObject(MapType mapType)
    {
        if (!comaDatas.Remove(mapType, out var nodes))
            return;
        foreach (var coma in nodes.Values)
        {
            foreach (var line in coma.comaLines.Values)
                line.Destroy();
            coma.comaObj.Node.Destroy();
        }
    }

    BaseComa? CreateAndSettingsComa(Part row, MapId side, Node parent)
    {
        var kind = (PartType)row.part_type;
        var label = Network.Response.PartCode.Label(row.part_code);
        var (template, name) = kind switch
        {
            PartType.BATTLE_NORMAL => (battle_ComaPrefab, label),
            PartType.BATTLE_BOSS => (battleBoss_ComaPrefab, label),
            PartType.SCENARIO => (scenario_ComaPrefab, label),
            PartType.CHAPTER_NEXT => (chapterNext_ComaPrefab, "next"),
            PartType.CHAPTER_BACK => (chapterBack_ComaPrefab, "back"),
            _ => ("", ""),
        };
        if (template == "" || Templates.Load<BaseComa>(template, parent) is not { } coma)
            return null;
        coma.Node.Name = name;
        coma.Node.AnchoredPosition = new(row.pos_x, -row.pos_y);
        coma.Initialize(kind, row.id, side.Type, pictures.Get(kind, row.image_no));
        pictures.AwaitMissed(kind, row.image_no, side, coma.comaImage);
        coma.setOutLineColor(MasterQuestDataManager.GetOutLineColor(side.QuestCode, row.part_type, row.image_no));
        return coma;
    }

    void CreateComaLine(ComaData from, int nextID, ComaData to, MapType type)
    {
        if (Templates.Load<Picture>(comaLinePrefab, ParentOf(type)) is not { } rope)
            return;
        var way = to.comaObj.Place - from.comaObj.Place;
        rope.Sprite = type == MapType.SECRET ? lineMat_Secret : lineMat_Normal;
        var line = rope.Node;
        line.Name = "Line" + from.comaObj.Node.Name;
        line.AnchoredPosition = from.comaObj.Place + Hook;
        line.Rotation = float.RadiansToDegrees(MathF.Atan2(way.Y, way.X));
        line.SetFirst();
        line.Active = false;
        from.comaLines[nextID] = line;
    }

    static void SetActiveComaFromClearInfo(Dictionary<int, ComaData> nodes)
    {
        foreach (var (id, coma) in nodes)
            coma.comaObj.Node.Active = IsReached(id, coma.prevComaIDList, before =>
                nodes.GetValueOrDefault(before)?.comaType ?? PartType.NONE
            );
    }

    /// <summary>
    /// Whether a node hangs on the map as it is built. One that only the part just cleared for the first time leads to does not:
    /// it appears when the rope reaches it.
    /// </summary>
    public static bool IsReached(int partID, int[] previous, Func<int, PartType> kindOf)
    {
        var played = Option.nowPlayPartID;
        if (previous.All(id => id == NoPart) || (QuestTutorial.IsStarting && partID == played))
            return true;
        return previous.Any(LeadsOn);

        bool LeadsOn(int id)
        {
            if (id == NoPart)
                return false;
            var record = QuestClearDataManager.GetPartClearInfo(id);
            if (id == played)
                return QuestTutorial.IsStarting || (record != null && Option.isClearNowPlayPart);
            return record != null
                && kindOf(id) is var kind and not PartType.NONE
                && (kind == PartType.CHAPTER_BACK || record.is_clear == 1);
        }
    }
}

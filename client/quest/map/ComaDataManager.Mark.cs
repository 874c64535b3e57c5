namespace KITRA.SceneQuest.Coma;

using System.Numerics;
using static KITRA.SceneQuest.SceneQuest;
using MapType = KITRA.Network.Response.MasterQuest.MapType;

// The mark that shows where the player stands; each map has its own.
public sealed partial class ComaDataManager
{
    /// <summary>Units a sixtieth of a second.</summary>
    const float MoveLocationMarkSpeed = 35;

    public string locationMarkPrefab = "";

    readonly Dictionary<MapType, Node> locationMarks = [];
    int locationMarkPartID = NoPart;

    Node? Mark => locationMarks.GetValueOrDefault(map.Type);

    public static void SetPosLocationMark(int partID) => Instance.PlaceMark(partID);

    public static float GetFocusStageWorldPosX() => GetSpecifyFocusStageWorldPosX(Instance.locationMarkPartID);

    public static float GetSpecifyFocusStageWorldPosX(int partID) => Instance.Find(partID)?.comaObj.Node.Position.X ?? 0;

    /// <summary>
    /// After a first clear: on to a lantern that can be entered and is still to be cleared, one that follows if possible, or else
    /// to the first that follows.
    /// </summary>
    public static IEnumerator MoveLocationMarkToNextPart()
    {
        if (!StaysInLesson && Instance.Find(Option.nowPlayPartID)?.nextComaIDList is { Count: > 0 } following)
            yield return Instance.MoveLocationMark(
                following.Concat(Instance.Shown.Keys).FirstOrDefault(Instance.IsNext, following.Min())
            );
    }

    bool IsNext(int partID) => Find(partID)?.comaObj.IsNext == true;

    static bool StaysInLesson => QuestTutorial.IsPrologueOver && !QuestTutorial.IsOver;

    IEnumerator MoveLocationMark(int nextID)
    {
        if (Mark is not { } mark || Find(nextID)?.comaObj.Place is not { } goal)
            yield break;
        var scroll = StartRoutine(QuestSystem.AutoScreenScroll(nextID));
        while (Vector2.Distance(mark.AnchoredPosition, goal) > MoveLocationMarkSpeed * Sixtieths)
        {
            mark.AnchoredPosition += Vector2.Normalize(goal - mark.AnchoredPosition) * MoveLocationMarkSpeed * Sixtieths;
            yield return null;
        }
        mark.AnchoredPosition = goal;
        locationMarkPartID = nextID;
        yield return scroll;
    }

    /// <summary>
    /// The mark stands where the player was last, perhaps at an old duel: the view goes on to the ring, if that lies out of sight.
    /// Whoever was sent to a certain lantern stays there.
    /// </summary>
    public static IEnumerator ShowWhereItGoesOn()
    {
        var next = Instance.Shown.FirstOrDefault(static entry => entry.Value.comaObj.IsNext);
        if (next.Value is { } coma && !IsInSight(coma) && Instance.Find(Option.questBootInfo.bootPartID) == null)
            yield return QuestSystem.AutoScreenScroll(next.Key);
    }

    /// <summary>Makes the shown map's mark if need be, and lifts it above the lanterns.</summary>
    void SetLocationMark()
    {
        if (Mark == null && Templates.Make(locationMarkPrefab, ParentOf(map.Type)) is { } made)
            locationMarks[map.Type] = made;
        Mark?.SetLast();
    }

    bool PlaceMark(int partID)
    {
        if (Find(partID) is not { } coma || Mark is not { } mark)
            return false;
        mark.AnchoredPosition = coma.comaObj.Place;
        locationMarkPartID = partID;
        return true;
    }

    void SetPosLocationMarkFromFirstLoad()
    {
        if (Option.questBootInfo.isBootInfo && PlaceMark(Option.questBootInfo.bootPartID))
            return;
        if (isForciblyMainQuest && !Option.questBootInfo.isBootInfo)
            SetPosLocationMark_FirstPart();
        else
            SetPosLocationMarkFromChapterChange();
    }

    /// <summary>
    /// On the lantern played last; once that is cleared, on a new one that follows. After a first clear it is still to set out
    /// for that, when the stars have landed.
    /// </summary>
    void SetPosLocationMarkFromChapterChange()
    {
        var last = QuestClearDataManager.GetLastPlayPartID(map.QuestCode, map.Chapter, map.Mode);
        var isStillToSetOut = last == Option.nowPlayPartID && !Option.isClearNowPlayPart;
        var following = StaysInLesson || isStillToSetOut ? null : Find(last)?.nextComaIDList;
        if (!PlaceMark((following ?? []).Order().Prepend(last).FirstOrDefault(IsNext, last)))
            SetPosLocationMark_FirstPart();
    }

    void SetPosLocationMark_FirstPart() => PlaceMark(Shown.Keys.FirstOrDefault(NoPart));
}

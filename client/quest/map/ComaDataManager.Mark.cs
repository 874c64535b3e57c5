namespace KITRA.SceneQuest.Coma;

using System.Numerics;
using static KITRA.SceneQuest.SceneQuest;
using MapType = KITRA.Network.Response.MasterQuest.MapType;

// The mark that shows where the player stands; each map has its own.
public sealed partial class ComaDataManager
{
    /// <summary>Units a sixtieth of a second.</summary>
    const float MoveLocationMarkSpeed = 35;

    /// <summary>The rest is under the widgets at its sides.</summary>
    const float MostOfTheScreen = .7f;

    public string locationMarkPrefab = "";

    readonly Dictionary<MapType, Node> locationMarks = [];
    int locationMarkPartID = NoPart;

    Node? Mark => locationMarks.GetValueOrDefault(map.Type);

    public static void SetPosLocationMark(int partID) => Instance.PlaceMark(partID);

    public static float GetFocusStageWorldPosX() => GetSpecifyFocusStageWorldPosX(Instance.locationMarkPartID);

    public static float GetSpecifyFocusStageWorldPosX(int partID) => Instance.Find(partID)?.comaObj.Node.Position.X ?? 0;

    /// <summary>
    /// After a first clear: on to what follows. While a lantern there is locked, or was won on the other way, it goes to another
    /// that is still to be cleared.
    /// </summary>
    public static IEnumerator MoveLocationMarkToNextPart()
    {
        if (StaysInLesson || Instance.Find(Option.nowPlayPartID)?.nextComaIDList is not { Count: > 0 } following)
            yield break;
        var isAtEnd = Instance.Find(following[0])?.comaObj is ChapterChangeComa;
        var goals = isAtEnd ? following : following.Concat(Instance.Shown.Keys);
        yield return Instance.MoveLocationMark(goals.FirstOrDefault(Instance.IsNext, following.Min()));
    }

    /// <summary>What else is still to be cleared and fits on the screen with that lantern: the beginning of another way.</summary>
    IEnumerable<int> ChoicesBeside(int partID) =>
        Shown.Keys.Where(id =>
            id != partID
            && IsNext(id)
            && MathF.Abs(Shown[id].comaObj.Place.X - Shown[partID].comaObj.Place.X) < Screen.Width * MostOfTheScreen
        );

    bool IsNext(int partID) => Find(partID)?.comaObj.IsNext == true;

    static bool StaysInLesson => QuestTutorial.IsPrologueOver && !QuestTutorial.IsOver;

    IEnumerator MoveLocationMark(int nextID)
    {
        if (Mark is not { } mark || Find(nextID)?.comaObj.Place is not { } goal)
            yield break;
        var scroll = StartRoutine(QuestSystem.AutoScreenScroll([nextID, .. ChoicesBeside(nextID)]));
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

namespace KITRA.SceneQuest.Coma;

using System.Numerics;
using KITRA.Common;
using KITRA.Tutorial;
using static KITRA.SceneQuest.SceneQuest;
using MapType = KITRA.Network.Response.MasterQuest.MapType;
using PartType = KITRA.Network.Response.MasterQuest.PartType;

// What moves on the map after a play: stars, ropes, new lanterns and broken locks.
public sealed partial class ComaDataManager
{
    // Units a sixtieth of a second: after a first clear, and when a map is entered.
    const float ExtendLineSpeed = 16;
    const float ExtendLineHighSpeed = 87;

    const float PauseBeforeUnlock = .08f;

    /// <summary>The new lantern has dropped by then, and lights up when the mark arrives.</summary>
    const float SecondsUntilMarkSetsOut = .2f;

    public static void SetAllBattleResultStarInfo()
    {
        foreach (var coma in Instance.Shown.Values)
            (coma.comaObj as BattleComa)?.SetBattleResultStar();
    }

    /// <summary>Lights the stars that the part just played has won.</summary>
    public static IEnumerator UpdateBattleResult()
    {
        if (Instance.Find(Option.nowPlayPartID)?.comaObj is BattleComa duel)
            yield return duel.UpdateBattleResult();
    }

    /// <summary>
    /// Strings the ropes that lead on from cleared nodes. Before the result of a play is shown they are there at once,
    /// except the one that this play has earned; otherwise those in sight run out one after the other.
    /// </summary>
    public static IEnumerator LatestExtendLineToNextComa(bool isBattleResultUpdated)
    {
        if (isBattleResultUpdated && QuestTutorial.IsStarting)
            yield break;
        foreach (var (id, coma) in Instance.Shown)
        {
            var isPassed =
                !isBattleResultUpdated && id == Option.nowPlayPartID
                    ? QuestTutorial.IsStarting || Option.isClearNowPlayPart
                    : QuestClearDataManager.GetNowModeClearInfo(id) is { is_clear: 1 };
            if (!isPassed && coma.comaType != PartType.CHAPTER_BACK)
                continue;
            foreach (var next in coma.nextComaIDList)
                if (isBattleResultUpdated && (IsInSight(coma) || IsInSight(Instance.Shown[next])))
                    yield return Instance.ExtendLineToNextComa(coma, next, ExtendLineHighSpeed);
                else
                    Instance.ExtendLineToNextComa_NotAnimation(coma, next);
        }
    }

    /// <summary>How many sixtieths of a second this frame took.</summary>
    static float Sixtieths => Clock.Delta * 60;

    static bool IsInSight(ComaData coma) =>
        MathF.Abs(coma.comaObj.Node.ToScreen(default).X - Screen.Width / 2) < Screen.Width / 2;

    /// <summary>Runs a rope from the part just cleared to each that follows, and lights its lantern.</summary>
    public static IEnumerator NextPartOpen()
    {
        if (!QuestTutorial.IsStarting)
            yield return Instance.OpenSuccessors(ExtendLineSpeed);
    }

    IEnumerator OpenSuccessors(float speed)
    {
        if (Find(Option.nowPlayPartID) is not { } played)
            yield break;
        played.nextComaIDList.Sort();
        foreach (var next in played.nextComaIDList)
        {
            // The lantern lights up in sight, and the mark at the old one does not slide behind the screen's widgets.
            var scroll = StartRoutine(QuestSystem.AutoScreenScroll(Option.nowPlayPartID, next));
            yield return ExtendLineToNextComa(played, next, speed);
            // Where ways meet, it may hang there since the other one was won.
            if (!Shown[next].comaObj.Node.Active)
                yield return ActiveNextPart(Shown[next].comaObj);
            yield return scroll;
        }
    }

    // Whoever plays scene after scene taps the lantern as soon as it is lit: the map takes taps by then.
    static IEnumerator ActiveNextPart(BaseComa coma)
    {
        coma.Node.Active = true;
        var opening = coma.StartRoutine(coma.PlayOpenAnim());
        if (IsDialogDue)
            yield return opening;
        else
            yield return Wait.Seconds(SecondsUntilMarkSetsOut);
    }

    /// <summary>A lesson or an offer comes next, which would hide the new lantern before it is seen in full light.</summary>
    static bool IsDialogDue =>
        !QuestTutorial.IsOver
        || TutorialManager.IsTutorial(TutorialType.Home, TutorialStep.Start)
        || Option.guerillaSales.Length > 0;

    IEnumerator ExtendLineToNextComa(ComaData from, int nextID, float extendLineSpeed)
    {
        if (!from.comaLines.TryGetValue(nextID, out var line))
            yield break;
        line.Active = true;
        QuestSoundSystem.PlaySE(SeId.RopeRuns);
        var length = RopeLength(from, nextID);
        while (length - line.Width > extendLineSpeed * Sixtieths)
        {
            line.Width += extendLineSpeed * Sixtieths;
            yield return null;
        }
        line.Width = length;
    }

    void ExtendLineToNextComa_NotAnimation(ComaData from, int nextID)
    {
        if (!from.comaLines.TryGetValue(nextID, out var line))
            return;
        line.Active = true;
        line.Width = RopeLength(from, nextID);
    }

    float RopeLength(ComaData from, int nextID) => Vector2.Distance(from.comaObj.Place, Shown[nextID].comaObj.Place);

    /// <summary>Takes a map's ropes in, so that they run out anew when it is shown next.</summary>
    void AllInitComaLine(MapType mapType)
    {
        foreach (var coma in (comaDatas.GetValueOrDefault(mapType) ?? []).Values)
        foreach (var line in coma.comaLines.Values)
            line.Width = 0;
    }

    /// <summary>Shows the lantern, and beside it the mark if that is near: it would else slide behind the screen's widgets.</summary>
    IEnumerator ScrollToUnlocked(int partID, Vector2 place)
    {
        var isMarkNear = Mark is { } mark && MathF.Abs(mark.AnchoredPosition.X - place.X) < Screen.Width / 2;
        return isMarkNear ? QuestSystem.AutoScreenScroll(locationMarkPartID, partID) : QuestSystem.AutoScreenScroll(partID);
    }

    /// <summary>Visits each lantern whose lock the new stars have broken.</summary>
    public static IEnumerator PlayAllOpenPart()
    {
        var hasOpened = false;
        foreach (var id in Option.notOpenPartIDs ?? [])
        {
            if (!CheckPartOpenRequirement(id) || Instance.Find(id)?.comaObj is not PartComa lantern)
                continue;
            hasOpened = true;
            yield return Instance.ScrollToUnlocked(id, lantern.Place);
            yield return Wait.Seconds(PauseBeforeUnlock);
            yield return lantern.PlayLockOpenAnim();
        }
        if (hasOpened)
            ToastCommonManager.SetToastCommon(LocalizeManager.Get("QUEST_PART_OPEN_TOAST_TEXT"));
    }
}

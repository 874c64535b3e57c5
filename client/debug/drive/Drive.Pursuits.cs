namespace KITRA.Debug;

using KITRA.SceneBattle;
using KITRA.SceneBattle.UI;

// What random taps would never bring to an end, played with some skill while wandering.
public sealed partial class Drive
{
    const float DanceSeconds = 20;
    const int PagesTurned = 12;

    /// <summary>Goes on with the duel, story, spell game or visit on the screen; null if there is none, or for a random move instead.</summary>
    IEnumerator? Pursue()
    {
        if (wandering.Next(3) == 0 || Modal.ModalManager.ObjectList.Exists(dialog => dialog.Exists() && dialog.Active))
            return null;
        if (BattleUI.Instance != null && !BattleSystem.IsBattleFinish && new Shown().Find("BattlePause") == null)
        {
            Remember($"dance {DanceSeconds}");
            return Dance(DanceSeconds);
        }
        if (Adv.Manager.IsSceneAdv)
        {
            Remember("turns pages");
            return TurnPages();
        }
        if (Scenes.Active.Name == nameof(SceneId.SceneDailyQuest) && GameThatWaits() != null)
        {
            Remember("cast 1");
            return Cast(1, wandering.Next(8) == 0, false);
        }
        return SceneTouch.SceneTouch.Instance is { } visit && visit.Exists() ? StrokeOrGive(visit) : null;
    }

    /// <summary>Touches a random part of the visited person, now and then with a present.</summary>
    IEnumerator? StrokeOrGive(SceneTouch.SceneTouch visit)
    {
        var parts = visit.Node.GetAll<HitArea>(hidden: false);
        if (parts.Count == 0)
            return null;
        var part = parts[wandering.Next(parts.Count)];
        var at = new Shown().Centre(part.Node);
        var presents = new Surface().Targets().FindAll(target => target.Node.Name.StartsWith("Item"));
        if (presents.Count == 0 || wandering.Next(3) > 0)
        {
            Remember($"stroke {part.Tag}");
            return Stroke(at);
        }
        var present = presents[wandering.Next(presents.Count)];
        Remember($"carry {present.Node.Name} {part.Tag}");
        return Drag(present.Point, at, 12, rest: 30);
    }

    /// <summary>Reads on, with any answer.</summary>
    IEnumerator TurnPages()
    {
        for (var page = 0; page < PagesTurned && Adv.Manager.IsSceneAdv; page++)
        {
            var answers = new Surface().Targets().FindAll(target => target.Node.Name.StartsWith("Answer"));
            yield return answers.Count > 0 ? TapAt(answers[wandering.Next(answers.Count)].Point) : Key("space");
            yield return Frames(6);
        }
    }

    /// <summary>From home, the icon chosen least on one of its pages.</summary>
    IEnumerator OpenRarestApp()
    {
        var targets = new Surface().Targets();
        var pages = targets.FindAll(target => target.Node.Name.StartsWith("Page"));
        if (pages.Count > 0 && wandering.Next(2) == 0)
        {
            yield return TapAt(pages[wandering.Next(pages.Count)].Point);
            yield return Frames(45);
            targets = new Surface().Targets();
        }
        var icons = targets.FindAll(target => target.Node.Path.Contains("/Icon_"));
        if (icons.Count == 0)
            yield break;
        var icon = icons.MinBy(target => timesChosen.GetValueOrDefault(KindOf(target.Node)));
        Count(timesChosen, KindOf(icon.Node));
        Remember($"tap {icon.Node.Path}");
        yield return TapAt(icon.Point);
        yield return Frames(30);
    }
}

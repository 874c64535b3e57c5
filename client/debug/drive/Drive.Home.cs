namespace KITRA.Debug;

using System.Text.RegularExpressions;
using KITRA.Common.Loading;
using KITRA.SceneHome.App;
using KITRA.Tutorial;

// Finds the way home from anywhere, by taps and the back key alone.
public sealed partial class Drive
{
    /// <summary>Game seconds: enough for a duel that cannot be given up and a chain of bonuses after it.</summary>
    const float HomePatience = 400;

    const int FramesBetweenMoves = 20;

    /// <summary>Home counts once it has taken taps for so many looks in a row: popups come one after another.</summary>
    const int CalmLooks = 3;

    /// <summary>A tap on a target, or the back key without one.</summary>
    readonly record struct Move(TapTarget? Target)
    {
        public string Name => Target?.Node.Path ?? "escape";
    }

    static bool IsBusy => VemraUtil.Scene.SceneManager.IsLoading || AppSceneManager.IsCovered;

    static bool IsOnGuidedRoad =>
        NetworkManager.PlayerId != 0
        && Scenes.Active.Name is not (nameof(SceneId.SceneTitle) or nameof(SceneId.SceneRoot))
        && TutorialManager.IsTutorialLess(TutorialType.Prologue, TutorialStep.TeamEdit2);

    IEnumerator GoHome()
    {
        var tries = new Dictionary<(int Screen, string Move), int>();
        var last = "nothing";
        var calm = 0;
        for (var end = Clock.RealTime + HomePatience; Clock.RealTime < end; )
        {
            yield return Frames(FramesBetweenMoves);
            var surface = new Surface();
            var targets = InputSystem.Enabled ? surface.Targets() : [];
            if (SceneTouch.SceneTouch.Instance != null && SceneTouch.SceneTouch.IsPlayingProlpgueTutorial())
            {
                yield return GoOnWithVisit(new Shown());
                continue;
            }
            var isReady = !IsBusy && !LoadingManager.IsViewSimple && targets.Count > 0;
            if (isReady && IsOnGuidedRoad)
            {
                // What asks for a tap on the only way on.
                if (TutorialManager.IsMessageOpen)
                {
                    yield return TapAt(EmptyCorner);
                    yield return Frames(FramesBetweenMoves);
                }
                yield break;
            }
            // Notices that came with the arrival play out first, so that they cover nothing later.
            if (isReady && IsAtHome(targets) && SceneHome.UI.NoticeWid.NoticeWidManager.IsToastShown)
                continue;
            calm = isReady && IsAtHome(targets) ? calm + 1 : 0;
            if (calm == CalmLooks)
            {
                // A passage that was cut off must leave nothing behind that blurs the room or keeps bars away.
                if (Hold.Has(Off.Sharpness | Off.Notices))
                    throw new DriveException($"home is not free: {Hold.Holders}");
                yield break;
            }
            // A lesson's message takes a touch anywhere, also while input is off.
            if (!InputSystem.Enabled && TutorialManager.IsMessageOpen)
                yield return TapAt(new(20, 20));
            if (TurnPageForLesson())
                continue;
            if (calm > 0 || !InputSystem.Enabled)
                continue;

            // The move tried least on this screen, so that two screens which lead to each other are left in the end.
            var screen = targets.Aggregate(0, (sum, target) => sum ^ target.Node.Path.GetHashCode());
            var moves = WaysOut(surface, targets);
            if (moves.Count == 0)
                continue;
            var move = moves
                .Index()
                .MinBy(one => tries.GetValueOrDefault((screen, one.Item.Name)) + Reluctance(one.Item, one.Index))
                .Item;
            var tried = tries.GetValueOrDefault((screen, move.Name));
            tries[(screen, move.Name)] = tried + 1;
            last = move.Name;
            if (Shows(surface, "HOME_MODAL_REPLAY_FROM_SAVE_DATA"))
                note = " (discarded what the game offered to resume)";
            // One lesson asks for a long press.
            var seconds = tried % 4 == 3 ? 1 : 0;
            if (move.Target is { } target)
            {
                while (IsTooSoon(target.Point))
                    yield return null;
                yield return TapAt(target.Point, seconds);
            }
            else
                yield return Key("escape");
        }
        throw new DriveException(
            $"no way home from {Scenes.Active.Name}; {(InputSystem.Enabled ? "input is on" : InputIsOff)}, last tried: {last}"
        );
    }

    /// <summary>The lesson on home's second page takes no tap and waits until the page is turned.</summary>
    static bool TurnPageForLesson()
    {
        if (!TutorialManager.IsTutorial(TutorialType.HomeExtension, TutorialStep.Start) || TutorialManager.IsMessageOpen)
            return false;
        var shown = new Shown();
        if (shown.Find("Arrow_Tutorial2") == null || shown.Find("Pages") is not { } pages)
            return false;
        var at = shown.Centre(pages);
        DeviceState.PointerMove(at.X, at.Y);
        DeviceState.Wheel(at.X, at.Y, -1);
        return true;
    }

    /// <summary>Home says that it takes taps, and no dialog keeps them away.</summary>
    static bool IsAtHome(List<TapTarget> targets) =>
        SceneHome.SceneHome.TakesTaps
        && !KITRA.Modal.ModalManager.ObjectList.Exists(dialog =>
            dialog.Exists() && targets.Exists(target => target.Node.IsWithin(dialog))
        );

    /// <summary>What a player would try, the likeliest first.</summary>
    static List<Move> WaysOut(Surface surface, List<TapTarget> targets)
    {
        var escape = new Move(null);
        if (AsksSomethingFinal(surface))
            return [escape];
        var moves = targets.Where(target => !IsOtherLanguage(target.Node)).Select(target => new Move(target)).ToList();
        // At the title the back key only asks whether to quit.
        if (
            !IsBusy
            && (
                Scenes.Active.Name != nameof(SceneId.SceneTitle) || !moves.Exists(move => move.Target!.Value.Node.Name == "Start")
            )
        )
            moves.Add(escape);
        return [.. moves.OrderBy(Rank)];
    }

    /// <summary>The first start asks for a language: the drive keeps the one it was started in.</summary>
    static bool IsOtherLanguage(Node node) => node.Get<Toggle>() is { Value: false } && node.Path.Contains("Modal_Language");

    const int OtherRank = 5;

    static int Rank(Move move) =>
        move.Target?.Node.Name switch
        {
            null => 2,
            var name when HomeButton().IsMatch(name) => 0,
            var name when LeavingButton().IsMatch(name) => 1,
            var name when ConfirmingButton().IsMatch(name) => 3,
            _ when Surface.FillsScreen(move.Target.Value.Node) => 4,
            _ => OtherRank,
        };

    /// <summary>Buttons that may lead deeper are tried only after the ways out have failed several times.</summary>
    static float Reluctance(Move move, int place) => (Rank(move) == OtherRank ? 6 : 0) + place / 1000f;

    /// <summary>Quitting and deleting the account are never answered with yes.</summary>
    static bool AsksSomethingFinal(Surface surface) =>
        Shows(surface, "MODAL_QUIT_TEXT") || surface.Labels.Any(label => FinalDialog().IsMatch(label.Node.Path));

    static bool Shows(Surface surface, string text)
    {
        var shown = LocalizeManager.Get(text);
        return surface.Labels.Any(label => label.Value == shown);
    }

    [GeneratedRegex("^(button|btn)?_?(go|return|to)?home(button)?$|^Start$", RegexOptions.IgnoreCase)]
    private static partial Regex HomeButton();

    [GeneratedRegex("^(button|btn)?_?(skip|retire|giveup|leave|exit)(button)?$", RegexOptions.IgnoreCase)]
    private static partial Regex LeavingButton();

    [GeneratedRegex("positive|ok$|yes|close|back|next|menu", RegexOptions.IgnoreCase)]
    private static partial Regex ConfirmingButton();

    [GeneratedRegex("Modal_?Delete(/|$)")]
    private static partial Regex FinalDialog();
}

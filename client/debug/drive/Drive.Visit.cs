namespace KITRA.Debug;

using System.Numerics;
using KITRA.SceneTouch.Item;
using KITRA.SceneTouch.UI.ItemMenu;
using KITRA.Tutorial;

public sealed partial class Drive
{
    const int MostTaps = 120;
    static readonly Vector2 EmptyCorner = new(8, 8);

    static IEnumerator Visit(int suggestionId)
    {
        SuggestionSaveDataManager.StartSuggestionID = suggestionId;
        SceneHome.HomeSystem.OnPlaySkinShip?.Invoke();
        yield return null;
    }

    /// <summary>Whether a duel brings a new level, an offer or a visit is a matter of luck, so a drive must get past them all.</summary>
    static IEnumerator PlayAnyVisit()
    {
        for (var taps = 0; Scenes.Active.Name is nameof(SceneId.SceneBattle) or nameof(SceneId.SceneTouch); taps++)
        {
            if (taps == MostTaps)
                throw new DriveException($"{Scenes.Active.Name} does not end");
            var shown = new Shown();
            if (SceneTouch.SceneTouch.Instance != null)
                yield return GoOnWithVisit(shown);
            else if (shown.Find("buttonPositive") is { } confirm)
                yield return TapAt(shown.Centre(confirm));
            else
                yield return Key("escape");
            yield return Frames(FramesBetweenMoves);
        }
    }

    /// <summary>The first visit ends only after its lesson's stroke and gift; any other can be left at once.</summary>
    static IEnumerator GoOnWithVisit(Shown shown)
    {
        var isTaught = SceneTouch.SceneTouch.IsPlayingProlpgueTutorial() && !TutorialManager.IsMessageOpen;
        if (
            isTaught
            && shown.Find("Arrow_Tutorial2") != null
            && shown.Find("Face") is { } face
            && TouchItemMenuUI.Instance?.Node.GetAll<TouchItem>(hidden: false) is [var gift, ..]
        )
            return Drag(shown.Centre(gift.Node), shown.Centre(face), 12, rest: 30);
        if (isTaught && shown.Find("Hint") != null && shown.Find("Top") is { } head)
            return Stroke(shown.Centre(head));
        return TapAt((shown.Find("HighFive") ?? shown.Find("LookAway")) is { } action ? shown.Centre(action) : EmptyCorner);
    }

    /// <summary>Rubs sideways from a node's centre and back, as often as told, in one touch.</summary>
    static IEnumerator Stroke(DriveStep s)
    {
        var shown = new Shown();
        return Stroke(shown.Centre(shown.Find(s[0]) ?? throw new DriveException($"{s[0]} is not shown")), (int)s.Number(1, 1));
    }

    static IEnumerator Stroke(Vector2 start, int times = 1)
    {
        const int frames = 24;
        const float reach = 110;
        DeviceState.PointerMove(start.X, start.Y);
        DeviceState.PointerDown(start.X, start.Y);
        for (var i = 1; i <= frames * times; i++)
        {
            yield return null;
            DeviceState.PointerMove(start.X + reach * MathF.Sin(MathF.PI * i / frames), start.Y);
        }
        yield return null;
        DeviceState.PointerUp(start.X, start.Y);
        yield return null;
    }

    /// <summary>Taps a corner that belongs to no control until a node is shown, and looks at that.</summary>
    static IEnumerator Listen(string name)
    {
        for (var taps = 0; new Shown().Find(name) == null; taps++)
        {
            if (taps == MostTaps)
                throw new DriveException($"{name} is not shown");
            yield return TapAt(EmptyCorner);
            yield return Frames(12);
        }
        yield return Wait.Seconds(InputSystem.SecondsToDecide);
    }
}

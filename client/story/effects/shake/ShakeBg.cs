namespace KITRA.Adv.Direction.Object;

using System.Numerics;

/// <summary>Shakes the background; the back view fills the gaps meanwhile.</summary>
public sealed class ShakeBg : Base
{
    public enum ShakeType
    {
        Vertical,
        Horizontal,
        Beat,
        HandShake,
    }

    const int Reach = 50;

    public ShakeType shakeType;

    // The game's luck would depend on how long it trembles.
    readonly Random tremor = new(0);
    Vector3 initialPos;
    Node? goBeatRoot;
    Routine? coShake;

    BgManager? Backgrounds => main.PlaySetting.bgManager;
    Node? Front => Backgrounds?.GetTransform(BgManager.Order.Front);

    protected override void Begin() => initialPos = Backgrounds?.GetPosition(BgManager.Order.Front) ?? default;

    protected override IEnumerator Run()
    {
        if (Front is { } front)
        {
            SetActive(Backgrounds!.GetTransform(BgManager.Order.Back), true);
            // A sharp place would flicker ten times a second.
            SetEnable(main.GetMotionBlur(), true);
            coShake = StartRoutine(shakeType == ShakeType.Beat ? Beat(front) : Swing(front));
        }
        yield return Wait.Seconds(time);
    }

    IEnumerator Swing(Node front)
    {
        var start = new Vector2(initialPos.X, initialPos.Y);
        for (var offset = shakeType == ShakeType.Vertical ? new Vector2(0, Reach) : new Vector2(Reach, 0); ; offset = -offset)
            yield return shakeType == ShakeType.HandShake
                ? Tween.Move(front, start + new Vector2(tremor.Next(-Reach, Reach), tremor.Next(-Reach, Reach)), .1f)
                : Tween.Move(front, start + offset, .02f);
    }

    IEnumerator Beat(Node front)
    {
        var root = Node.Create("BeatRoot", Backgrounds!.Node);
        goBeatRoot = root;
        root.PlaceAfter(front);
        Backgrounds.ChangeParent(BgManager.Order.Front, root, true);
        Tween Pose(float degrees, float scale, float seconds)
        {
            Tween.Turn(root, degrees, seconds);
            return Tween.Scale(root, new(scale), seconds);
        }
        while (true)
        {
            root.Rotation = -2;
            yield return Pose(2.5f, 1.05f, .1f);
            yield return Pose(0, 1, .05f);
            yield return Wait.Seconds(.25f);
            yield return Pose(2.5f, 1.02f, .1f);
            yield return Pose(0, 1, .05f);
            yield return Wait.Seconds(.5f);
        }
    }

    protected override IEnumerator Undo()
    {
        coShake?.Stop();
        if (goBeatRoot != null)
        {
            Tween.Turn(goBeatRoot, 0, 0);
            Tween.Scale(goBeatRoot, Vector2.One, 0);
            Backgrounds?.RevertParent(BgManager.Order.Front);
            goBeatRoot.Destroy();
        }
        if (Front is { } front)
            Tween.Move(front, new(initialPos.X, initialPos.Y), 0);
        SetActive(Backgrounds?.GetTransform(BgManager.Order.Back), false);
        SetEnable(main.GetMotionBlur(), false);
        yield break;
    }
}

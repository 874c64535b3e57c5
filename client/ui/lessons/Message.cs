namespace KITRA.Tutorial;

using VemraUtil.Animation;
using VemraUtil.Scene;

/// <summary>Says one sentence beside what it explains.</summary>
public sealed class Message : UIBase
{
    public enum Position
    {
        Bottom,
        Top,
        Right,
        Left,
        Center,
        TopRight,
    }

    const float FadeSeconds = .2f;

    const string ClipIn = "Tutorial_In_01",
        ClipSpecialIn = "Tutorial_In_02",
        ClipOut = "Wid_Out";

    public required Canvas canvas;

    /// <summary>Where it can stand, by position.</summary>
    public List<Node> transforms = [];
    public required Node transMessageRoot;
    public required AnimationInOut anmInOut;
    public required Text textSentence;
    Graphic[]? raycastTargets;
    bool bOpen;

    /// <summary>While there are words to read, no notice or gained bond comes beside them.</summary>
    Routine? quiet;

    public bool IsOpen => bOpen;

    protected override void OnCreate()
    {
        SceneManager.RegisterCanvas(canvas, true);
        canvas.SetCanvasCamera();
        // Its first two clips both come in.
        anmInOut.SetAnimationName(ClipIn, ClipOut);
        transMessageRoot.Active = false;
    }

    public Position Pos
    {
        set => SetPos(value);
    }

    public void SetPos(Position pos)
    {
        if ((uint)pos >= (uint)transforms.Count || !transMessageRoot.Exists())
            return;
        transMessageRoot.SetParent(transforms[(int)pos]);
        transMessageRoot.LocalPosition = default;
    }

    /// <summary>For a screen that has its own place for lessons.</summary>
    public void StandOn(Node place)
    {
        if (transMessageRoot.Parent is not { } parent)
            return;
        var centre = parent.FromScreen(place.ToScreen(place.Rect.Centre));
        transMessageRoot.LocalPosition = new(centre, 0);
    }

    public IEnumerator Open(string text, bool isSpecial = false)
    {
        quiet ??= StartRoutine(Hold.Lasting(Off.Notices));
        if (isSpecial)
            anmInOut.SetAnimationName(ClipSpecialIn, ClipOut);
        textSentence.Value = text;
        transMessageRoot.Active = true;
        raycastTargets ??= [.. transMessageRoot.GetAll<Graphic>().Where(graphic => graphic.TakesTouches)];
        SetTouchable(true);
        // A tap on what the words ask for would do it before they can be read, and leave them standing.
        if (!bOpen && anmInOut.Exists())
            using (new Hold(Off.Taps))
                yield return anmInOut.In();
        bOpen = true;
        if (isSpecial)
            anmInOut.SetAnimationName(ClipIn, ClipOut);
    }

    /// <summary>A touch anywhere will do, or the keys that turn a story's page.</summary>
    /// <param name="endsAtPress">For words that ask for more than a tap: the finger that takes them away may go on and do it.</param>
    public IEnumerator WaitTap(bool endsAtPress = false)
    {
        // What led here does not count, nor does a touch that began before the words could be read.
        yield return null;
        var isTouched = false;
        yield return Wait.Until(() =>
        {
            isTouched |= Input.IsPressed();
            return isTouched && (endsAtPress || Input.IsReleased()) || Input.IsTapKeyPressed;
        });
        SePlayer.PlaySE(SeId.Tap, false);
    }

    public IEnumerator Close()
    {
        if (!bOpen)
            yield break;
        bOpen = false;
        if (anmInOut.Exists())
            yield return anmInOut.Out();
        SetTouchable(false);
        quiet?.Stop();
        quiet = null;
    }

    /// <summary>Fades out and goes.</summary>
    public void Leave() => Tween.Fade(Node, 0, FadeSeconds).OnFinished(Node.Destroy);

    void SetTouchable(bool flag)
    {
        foreach (var graphic in raycastTargets ?? [])
            SetRaycastTarget(graphic, flag);
    }
}

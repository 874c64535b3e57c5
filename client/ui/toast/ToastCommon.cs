namespace KITRA.Common;

using System.Collections;
using Engine;

/// <summary>Where a toast appears.</summary>
public enum ToastPlace
{
    Bottom,
    TopLeft,
}

/// <summary>Short messages that come and go by themselves.</summary>
public sealed class ToastCommonManager : BehaviourSingleton<ToastCommonManager>
{
    ToastCommon? toastCommon;

    public static bool IsToastNow =>
        Singletons.Find<ToastCommonManager>()?.toastCommon is { } holder && holder.Exists() && !holder.isEnd;

    /// <summary>Removes all toasts at once, for a screen that they would be in the way of.</summary>
    public static void Clear() => Singletons.Find<ToastCommonManager>()?.toastCommon?.Node.Destroy();

    public static ToastCommon? SetToastCommon(string text) => SetToastCommon(text, ToastPlace.Bottom);

    public static ToastCommon? SetToastCommon(string text, ToastPlace place)
    {
        var manager = Instance;
        if (!manager.toastCommon.Exists())
            manager.toastCommon = Templates.Load<ToastCommon>("Modal/Toast_Common", manager.Node);
        if (manager.toastCommon is not { } holder)
            return null;
        holder.Node.RemoveParticlesInChilren();
        holder.Set(text, place);
        return holder;
    }
}

/// <summary>
/// Holds the bars: a new one moves the others on, and none comes sooner than a tenth of a second after the last. At the
/// bottom they stand side by side as long as they fit: a second row covers the buttons of tall dialogs.
/// </summary>
public sealed class ToastCommon : UIBase
{
    const float Spacing = .1f,
        Gap = 12,
        Margin = 24;

    public ToastCommonBar? bar,
        cornerBar;
    public Node? root,
        cornerRoot;
    readonly List<ToastCommonBar> barList = [];
    readonly Queue<(string Text, ToastPlace Place)> waiting = [];
    double oldTime;

    public bool isEnd => barList.Count == 0 && waiting.Count == 0;

    public void Set(string text, ToastPlace place = ToastPlace.Bottom)
    {
        waiting.Enqueue((text, place));
        // One routine at a time: messages appear in the order of their calls.
        if (waiting.Count == 1)
            StartRoutine(ViewBars());
    }

    IEnumerator ViewBars()
    {
        while (waiting.Count > 0)
        {
            while (barList.Count > 0 && Clock.Time <= oldTime + Spacing)
                yield return null;
            oldTime = Clock.Time;
            var (text, place) = waiting.Peek();
            var isInCorner = place == ToastPlace.TopLeft;
            if (Instantiate(isInCorner ? cornerBar : bar, isInCorner ? cornerRoot : root) is { } next)
            {
                next.Set(text);
                var others = barList.FindAll(older => older.Node.Parent == next.Node.Parent);
                if (isInCorner || !JoinRow(next, others))
                    foreach (var older in others)
                        older.Move(isInCorner ? -next.Node.Size.Y : next.Node.Size.Y);
                barList.Add(next);
                SetActive(next, true);
                StartRoutine(Watch(next));
            }
            waiting.Dequeue();
        }
    }

    /// <summary>False if the lowest row has no room for one more.</summary>
    static bool JoinRow(ToastCommonBar next, List<ToastCommonBar> others)
    {
        var row = others.FindAll(older => !older.IsRaised);
        row.Add(next);
        var width = row.Sum(bar => bar.Width + Gap) - Gap;
        if (width > Screen.Width - 2 * Margin)
            return false;
        var left = -width / 2;
        foreach (var bar in row)
        {
            bar.Slide(left + bar.Width / 2, bar == next);
            left += bar.Width + Gap;
        }
        return true;
    }

    IEnumerator Watch(ToastCommonBar shown)
    {
        while (!shown.isEnd)
            yield return null;
        barList.Remove(shown);
        shown.Node.Destroy();
    }
}

/// <summary>One message.</summary>
public sealed class ToastCommonBar : UIBase
{
    const float LineHeight = 32,
        Ends = 64,
        SlideSeconds = .22f;

    public global::UI.EmojiText? toastText;
    public ClipPlayer? moveAnim,
        anim;

    public bool isEnd => !anim.Exists() || !anim.IsPlaying;

    /// <summary>Above the lowest row.</summary>
    public bool IsRaised { get; private set; }
    public float Width => toastText!.PreferredWidth + Ends;

    public void Set(string text)
    {
        if (toastText.Exists())
            toastText.Value = text;
        // The bar holds one line and grows for more.
        var growth = new System.Numerics.Vector2(0, text.Count('\n') * LineHeight);
        Node.Size += growth;
        if (anim.Exists())
            anim.Node.Size += growth;
    }

    public void Slide(float x, bool isAtOnce)
    {
        var way = new System.Numerics.Vector2(x - Node.AnchoredPosition.X, 0);
        if (isAtOnce)
            Node.AnchoredPosition += way;
        else
            Tween.Move(
                Node,
                new System.Numerics.Vector2(Node.LocalPosition.X, Node.LocalPosition.Y) + way,
                SlideSeconds,
                Curve.Out
            );
    }

    /// <summary>One step on, to make room for a newer one of that height. The clip leads there from its old place.</summary>
    public void Move(float height)
    {
        IsRaised = true;
        // A slide that is still running would move the bar back down.
        Tween.Of(Node, TweenKind.Position)?.Stop();
        Node.AnchoredPosition += new System.Numerics.Vector2(0, height);
        if (!moveAnim.Exists())
            return;
        moveAnim.Enabled = true;
        moveAnim.Stop();
        moveAnim.Play();
    }
}

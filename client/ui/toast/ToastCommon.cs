namespace KITRA.Common;

using KITRA.Common.Loading;
using VemraUtil.Scene;

/// <summary>Short messages that come and go by themselves.</summary>
public sealed class ToastCommonManager : BehaviourSingleton<ToastCommonManager>
{
    ToastCommon? toastCommon;

    public static bool IsToastNow =>
        Singletons.Find<ToastCommonManager>()?.toastCommon is { } holder && holder.Exists() && !holder.isEnd;

    /// <summary>Removes the message at once, for a screen that it would be in the way of.</summary>
    public static void Clear() => Singletons.Find<ToastCommonManager>()?.toastCommon?.Node.Destroy();

    public static ToastCommon? SetToastCommon(string text)
    {
        var manager = Instance;
        if (!manager.toastCommon.Exists())
            manager.toastCommon = Templates.Load<ToastCommon>("Modal/Toast_Common", manager.Node);
        if (manager.toastCommon is not { } holder)
            return null;
        holder.Node.RemoveParticlesInChilren();
        holder.Set(text);
        return holder;
    }
}

/// <summary>
/// The messages of a burst stand in one bar, a later one takes their place. They belong to the screen or dialog in which they
/// were said: what opens over them before they could be read sends them away until it has closed.
/// </summary>
public sealed class ToastCommon : UIBase
{
    /// <summary>Seconds within which messages count as one burst.</summary>
    const float BurstSeconds = 1.2f;

    public required ToastCommonBar bar;

    readonly List<(string Text, double Time)> messages = [];

    /// <summary>Where the latest message was said, and how many dialogs lay open there.</summary>
    SceneId screen;
    int dialogsBelow;

    Routine? showing;

    /// <summary>What waits for dialogs to close keeps nobody waiting.</summary>
    public bool isEnd => showing is not { IsRunning: true } || IsCovered;

    bool IsCovered => InFront.Count > dialogsBelow;

    bool MayStand => !IsCovered && BarPlace.IsScreenShown;

    public void Set(string text)
    {
        screen = SceneManager.CurrentSceneId;
        dialogsBelow = InFront.Count;
        messages.RemoveAll(old => old.Text == text || Clock.Time > old.Time + BurstSeconds);
        messages.Add((text, Clock.Time));
        bar.Set(string.Join('\n', messages.Select(message => message.Text)));
        // A bar that has ended in this very moment would take the message with it.
        if (bar.isEnd)
            showing?.Stop();
        if (showing is not { IsRunning: true })
            showing = StartRoutine(Show());
    }

    IEnumerator Show()
    {
        do
        {
            // A call that begins while it stands does not send it away: most are over before it would be gone.
            yield return Wait.Until(() => MayStand && !LoadingManager.IsViewSimple);
            if (screen != SceneManager.CurrentSceneId)
                yield break;
            bar.Come();
            yield return Wait.Until(() => bar.isEnd || !MayStand);
            bar.Leave();
            yield return Wait.Until(() => bar.isEnd);
            SetActive(bar, false);
        } while (!bar.IsRead);
    }
}

/// <summary>The bar of short messages. Its clip is its life.</summary>
public sealed class ToastCommonBar : UIBase
{
    const float StandsFrom = .32f,
        IsReadFrom = 1.4f,
        LeavesFrom = 2.6f,
        Margin = 10,
        LeastHeight = 72;

    public required global::UI.EmojiText toastText;
    public required ClipPlayer anim;

    public bool isEnd => !anim.Exists() || !anim.IsPlaying;

    /// <summary>It has stood for long enough.</summary>
    public bool IsRead { get; private set; }

    /// <summary>A bar that stands begins its stay anew.</summary>
    public void Set(string text)
    {
        toastText.Value = text;
        toastText.Node.Height = toastText.PreferredHeight;
        Node.Height = Math.Max(toastText.Node.Height + Margin * 2, LeastHeight);
        if (anim.Current is { Time: > StandsFrom } life)
            life.Time = StandsFrom;
    }

    public void Come()
    {
        BarPlace.Put(Node);
        SetActive(this, true);
        anim.Play();
    }

    public void Leave()
    {
        IsRead = anim.Current is not { Time: < IsReadFrom };
        if (anim.Current is { Time: < LeavesFrom } life)
            life.Time = LeavesFrom;
    }
}

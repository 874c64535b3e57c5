namespace KITRA.Common;

using System.Numerics;
using global::Common.Modal;
using VemraUtil.Scene;

/// <summary>Short messages that come and go by themselves.</summary>
public sealed class ToastCommonManager : BehaviourSingleton<ToastCommonManager>
{
    ToastCommon? toastCommon;

    public static bool IsToastNow =>
        Singletons.Find<ToastCommonManager>()?.toastCommon is { } holder && holder.Exists() && !holder.isEnd;

    /// <summary>Removes the message at once, for a screen that it would be in the way of.</summary>
    public static void Clear() => Singletons.Find<ToastCommonManager>()?.toastCommon?.Node.Destroy();

    /// <param name="isHint">It answers a tap on something closed, and takes the place of an earlier hint.</param>
    public static ToastCommon? SetToastCommon(string text, bool isHint = false)
    {
        var manager = Instance;
        if (!manager.toastCommon.Exists())
            manager.toastCommon = Templates.Load<ToastCommon>("Modal/Toast_Common", manager.Node);
        if (manager.toastCommon is not { } holder)
            return null;
        holder.Node.RemoveParticlesInChilren();
        holder.Set(text, isHint);
        return holder;
    }
}

/// <summary>Shows one bar at a time: messages of a burst stand in it together, a later one takes its place. It leaves with its screen.</summary>
public sealed class ToastCommon : UIBase
{
    const int MostMessages = 3;

    /// <summary>Seconds within which messages count as one burst.</summary>
    const float BurstSeconds = 1.2f;

    /// <summary>So many seconds after it had to give way, nobody knows any more what a message was about.</summary>
    const float ForgottenAfter = 10;

    public required ToastCommonBar bar;
    public required Node root;

    readonly List<(string Text, double Time, bool IsHint)> messages = [];
    ToastCommonBar? shown;

    /// <summary>The dialog in which the latest message was said, by its number; none on the plain screen.</summary>
    int? itsDialog;

    /// <summary>When a message that nobody could read is given up.</summary>
    double forgottenAt;

    /// <summary>What waits for dialogs to close keeps nobody waiting.</summary>
    public bool isEnd => !shown.Exists() || !shown.IsActive && !IsOnItsScreen;

    /// <summary>A message is read in its dialog or on the plain screen, never on a dialog that has opened since.</summary>
    bool IsOnItsScreen => !IsInDialog || InFront.Openings == itsDialog;

    static bool IsInDialog => FreePlace.IsBelowDialog || InFront.Top != null;

    public void Set(string text, bool isHint)
    {
        itsDialog = IsInDialog ? InFront.Openings : null;
        forgottenAt = double.MaxValue;
        messages.RemoveAll(old => old.Text == text || isHint && old.IsHint || Clock.Time > old.Time + BurstSeconds);
        messages.Add((text, Clock.Time, isHint));
        if (shown.Exists())
        {
            shown.Set(Together());
            if (messages.Count == 1)
                shown.FindPlace();
            shown.Stay();
        }
        else if (Instantiate(bar, root) is { } made)
        {
            shown = made;
            made.Set(Together());
            StartRoutine(Watch(made));
        }
    }

    /// <summary>The message stays for as long as this is called in every frame.</summary>
    public void Linger()
    {
        if (shown.Exists())
            shown.Linger();
    }

    /// <summary>The player has tapped away what the message was about.</summary>
    public void Dismiss()
    {
        if (shown.Exists())
            shown.LeaveQuickly();
    }

    string Together()
    {
        var lines = messages.Select(message => message.Text);
        if (messages.Count > MostMessages)
            lines = lines
                .Take(MostMessages - 1)
                .Append(LocalizeManager.Format("COMMON_TOAST_MORE", messages.Count - MostMessages + 1));
        return string.Join('\n', lines);
    }

    IEnumerator Watch(ToastCommonBar bar)
    {
        do
        {
            // What is said on the way to a screen is read there, beside what a closing dialog gives free.
            SetActive(bar, false);
            // Whoever says something in a dialog may close that in the same step.
            yield return null;
            yield return Wait.Until(() =>
                FreePlace.IsScreenShown && !ModalBlur.IsAnyClosing && IsOnItsScreen || Clock.Time > forgottenAt
            );
            if (Clock.Time > forgottenAt)
                break;
            bar.Begin();
            var screen = SceneManager.CurrentSceneId;
            while (!bar.isEnd)
            {
                bar.GiveWay();
                if (SceneManager.CurrentSceneId != screen)
                    bar.Leave();
                yield return null;
            }
            forgottenAt = Clock.Time + ForgottenAfter;
        } while (bar.HasToReturn);
        bar.Node.Destroy();
    }
}

/// <summary>The bar of short messages. Its clip is its life.</summary>
public sealed class ToastCommonBar : UIBase
{
    const float UsualText = 288,
        WidestText = 376,
        TwoLines = 52,
        StandsFrom = .32f,
        IsReadFrom = 1.4f,
        LeavesFrom = 2.6f;

    /// <summary>What opens beneath the bar comes quickly, and is to be seen alone.</summary>
    const float HasteToGiveWay = 4;

    static readonly Vector2 margins = new(32, 20);

    static readonly Vector2 leastSize = new(248, 72);

    public required global::UI.EmojiText toastText;
    public required ClipPlayer anim;

    FreePlace place;

    public bool isEnd => !anim.Exists() || !anim.IsPlaying;

    /// <summary>It had to give way before anybody could read it.</summary>
    public bool HasToReturn { get; private set; }

    public void Set(string text)
    {
        if (!toastText.Exists())
            return;
        toastText.Value = text;
        var room = toastText.PreferredSize(UsualText);
        // What fills more than a line anyway needs some freedom, or its lines would end inside words.
        if (room.Y > TwoLines || toastText.PreferredWidth > WidestText)
            room = toastText.PreferredSize(WidestText);
        toastText.Node.Size = new(Math.Min(room.X + 1, WidestText), room.Y);
        // Lines of equal length are shorter than the room they were broken for, and would stand left of the middle.
        if (toastText.LineArea is { } lines)
            toastText.Node.Size = toastText.Node.Size with { X = MathF.Ceiling(lines.Right - toastText.Node.Rect.X) + 1 };
        Node.Size = Vector2.Max(toastText.Node.Size + margins, leastSize);
        Stand();
    }

    /// <summary>Comes in where the screen has room.</summary>
    public void Begin()
    {
        HasToReturn = false;
        FindPlace();
        SetActive(this, true);
        anim.Play();
        anim.Current?.Speed = 1;
    }

    /// <summary>Other words may need more room than the last place has.</summary>
    public void FindPlace()
    {
        place = FreePlace.For(Node, Node.Size);
        Stand();
    }

    void Stand() => Node.AnchoredPosition = place.CornerAt(Node.Size.Y);

    /// <summary>Leaves when something has opened beneath it.</summary>
    public void GiveWay()
    {
        if (!place.HasBeenTaken(Node))
            return;
        HasToReturn |= anim.Current is { Time: < IsReadFrom };
        LeaveQuickly();
    }

    public void LeaveQuickly()
    {
        Leave();
        anim.Current?.Speed = HasteToGiveWay;
    }

    /// <summary>Begins its stay anew.</summary>
    public void Stay()
    {
        if (anim.Current is not { Time: > StandsFrom } life)
            return;
        life.Time = StandsFrom;
        life.Speed = 1;
    }

    /// <summary>Has been read, and waits before it leaves.</summary>
    public void Linger()
    {
        if (anim.Current is { Time: > IsReadFrom and < LeavesFrom } life)
            life.Time = IsReadFrom;
    }

    public void Leave()
    {
        if (anim.Current is { Time: < LeavesFrom } life)
            life.Time = LeavesFrom;
    }
}

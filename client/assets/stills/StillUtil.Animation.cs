namespace KITRA.Util.Still;

public static partial class StillUtil
{
    public enum AnimationKind
    {
        Wait,
        A,
        B,
        Lip,
    }

    const int LipTrack = 0,
        AnimTrack = 1;

    static readonly string[] animationNames = ["wait01", "action_A", "action_B", "lip"];

    public static int GetTrack(AnimationKind kind) => kind == AnimationKind.Lip ? LipTrack : AnimTrack;

    static string? NameOf(AnimationKind kind) => (uint)kind < animationNames.Length ? animationNames[(int)kind] : null;

    /// <summary>Null if it does not play: no view, no such clip, or lips that would interrupt an action.</summary>
    public static StillTrack? SetAnimation(AnimatedStill? view, AnimationKind animationKind, bool bLoop) =>
        NameOf(animationKind) is { } name ? SetAnimation(view, GetTrack(animationKind), name, bLoop) : null;

    public static StillTrack? SetAnimation(AnimatedStill? view, int track, string name, bool bLoop)
    {
        if (!view.Exists())
            return null;
        if (track == LipTrack)
        {
            for (var i = 0; i < AnimatedStill.Tracks; i++)
                if (
                    view.Current(i) is { } entry
                    && (entry.Loop || !entry.IsComplete)
                    && entry.Name.StartsWith("action", StringComparison.OrdinalIgnoreCase)
                )
                    return null;
        }
        else if (name.Contains("action"))
            SetEmptyAnimation(view, LipTrack, 0);
        return view.Set(track, name, bLoop);
    }

    /// <summary>After what plays there now.</summary>
    public static StillTrack? AddAnimation(AnimatedStill? view, AnimationKind animationKind, bool bLoop) =>
        NameOf(animationKind) is { } name ? AddAnimation(view, GetTrack(animationKind), name, bLoop, 0) : null;

    public static StillTrack? AddAnimation(AnimatedStill? view, int track, string name, bool bLoop, float delay) =>
        view.Exists() ? view.Add(track, name, bLoop, delay) : null;

    public static void SetEmptyAnimation(AnimatedStill? view, int track, float duration)
    {
        if (view.Exists())
            view.Empty(track, duration);
    }

    /// <summary>Plays the kinds in turn for as long as the view exists; waiting alone simply loops.</summary>
    public static IEnumerator SetLoopAnimation(AnimatedStill? chara, AnimationKind[]? kinds)
    {
        if (kinds is not { Length: > 0 })
            yield break;
        if (kinds is [AnimationKind.Wait])
        {
            SetAnimation(chara, AnimationKind.Wait, true);
            yield break;
        }
        while (chara.Exists())
            foreach (var kind in kinds)
            {
                if (SetAnimation(chara, kind, false) is not { } entry)
                    yield break;
                entry.MixTime = 0;
                while (!entry.IsComplete && chara.Exists())
                    yield return null;
            }
    }
}

namespace VemraUtil.Emote;

public partial class EmotePlayerBase
{
    /// <summary>What a timeline moves.</summary>
    public enum TimelineType
    {
        FACIAL,
        POSTURE,
        CHANGED_ARM,
        WAIT,
        ACTION,
    }

    /// <summary>How the arms are held.</summary>
    public enum ChangeArmPattern
    {
        Invalid = -1,
        A,
        B,
        C,
        D,
        E,
    }

    public const ChangeArmPattern DefaultChangeArmPattern = ChangeArmPattern.A;
    public const string DefaultChangeArmMotion = "腕切替_default",
        FormatChangeArmMotion = "腕切替_{0}to{1}",
        DefaultWaitMotion = "待機ループ04";

    const int ArmSlot = 3;

    public static List<string> GetMainTimelineList(LayeredCharacter? player) =>
        player.Exists() && player.Data is { } data ? [.. data.MainLabels] : [];

    /// <summary>Slot 1 to 3; one that plays already starts anew only if asked.</summary>
    public static void PlayMainTimeLine(LayeredCharacter? player, string playName, int index, bool replay)
    {
        if (!player.Exists())
            return;
        if (replay && player.GetMain(index) == playName)
            player.SetMain(index, "");
        player.SetMain(index, playName);
    }

    /// <summary>Slot 1 to 6; what played there before ends.</summary>
    public static void PlayDiffTimeLine(LayeredCharacter? player, string playName, int index, bool replay)
    {
        if (!player.Exists())
            return;
        var current = player.GetDifference(index);
        if (current == playName ? replay : current != "" && playName != "")
            player.SetDifference(index, "");
        player.SetDifference(index, playName);
    }

    public static string GetMainTimeLineLabel(LayeredCharacter? player, int index) =>
        player.Exists() ? player.GetMain(index) : "";

    public static string GetDiffTimeLineLabel(LayeredCharacter? player, int index) =>
        player.Exists() ? player.GetDifference(index) : "";

    public static string GetTimeLineByOrderType(LayeredCharacter? player, TimelineType type) =>
        type switch
        {
            TimelineType.FACIAL => GetMainTimeLineLabel(player, 1),
            TimelineType.POSTURE => GetMainTimeLineLabel(player, 2),
            TimelineType.CHANGED_ARM => GetMainTimeLineLabel(player, ArmSlot),
            TimelineType.WAIT => GetDiffTimeLineLabel(player, 1),
            TimelineType.ACTION => GetDiffTimeLineLabel(player, 2),
            _ => "",
        };

    /// <summary>Starts a timeline anew where its kind belongs. Arms take the letter of a pattern and move there from the last one.</summary>
    public static void PlayTimeLineByOrderType(LayeredCharacter? player, TimelineType type, string timeline)
    {
        switch (type)
        {
            case TimelineType.FACIAL:
                PlayMainTimeLine(player, timeline, 1, true);
                break;
            case TimelineType.POSTURE:
                PlayMainTimeLine(player, timeline, 2, true);
                break;
            case TimelineType.CHANGED_ARM:
                PlayArms(player, timeline);
                break;
            case TimelineType.WAIT:
                PlayDiffTimeLine(player, timeline, 1, true);
                break;
            case TimelineType.ACTION:
                PlayDiffTimeLine(player, timeline, 2, true);
                break;
        }
    }

    /// <summary>Moves as a set of motions says; what it leaves out goes on.</summary>
    public static void PlayMotion(LayeredCharacter? player, MotionPathManager.SetMotionPath? motion)
    {
        if (motion == null)
            return;
        foreach (
            var (type, timeline) in new[]
            {
                (TimelineType.FACIAL, motion.fecialPath),
                (TimelineType.ACTION, motion.actionPath),
                (TimelineType.POSTURE, motion.posturePath),
                (TimelineType.CHANGED_ARM, motion.armPattern),
            }
        )
            if (timeline != "")
                PlayTimeLineByOrderType(player, type, timeline);
    }

    static void PlayArms(LayeredCharacter? player, string timeline)
    {
        if (timeline != DefaultChangeArmMotion)
        {
            if (
                !IsPattern(timeline)
                || PatternOf(GetMainTimeLineLabel(player, ArmSlot)) is not { Length: > 0 } previous
                || previous == timeline
            )
                return;
            timeline = string.Format(FormatChangeArmMotion, previous, timeline);
        }
        PlayMainTimeLine(player, timeline, ArmSlot, true);
    }

    static bool IsPattern(string name) => name is "A" or "B" or "C" or "D" or "E";

    static string PatternOf(string label) =>
        label == DefaultChangeArmMotion ? DefaultChangeArmPattern.ToString()
        : label != "" && IsPattern(label[^1..]) ? label[^1..]
        : "";

    /// <summary>Ends all timelines but that of the arms, which always need a pose.</summary>
    public static void RefleshTimelines(LayeredCharacter? player)
    {
        foreach (var type in Enum.GetValues<TimelineType>())
            PlayTimeLineByOrderType(player, type, "");
    }
}

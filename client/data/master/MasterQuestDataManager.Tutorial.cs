namespace KITRA.Data;

using KITRA.Network.Response;

public static partial class MasterQuestDataManager
{
    internal const string MainQuest = "001";

    // Merged sections move to the end of the table, so the main quest is found by its code.
    static MasterQuest.List.Chapter.Mode.Part[] FirstParts =>
        Find(MainQuest)?.chapter.FirstOrDefault()?.mode.FirstOrDefault()?.part ?? [];

    static int FirstPart(int at) => FirstParts.ElementAtOrDefault(at)?.id ?? 0;

    public static int[]? GetOpeningPartID() => table.IsNullOrEmpty() ? null : [FirstPart(0), FirstPart(1)];

    public static int GetOpeningPartID_1_3() => FirstPart(2);

    public static int GetPartID_Tutorial23_15() => FirstPart(3);

    public static int GetPartID_Tutorial23_18() => FirstPart(4);

    public static int GetPartID_Tutorial23_20() => FirstPart(5);

    public static int GetPartID_Tutorial27_Adv_1_7() => FirstPart(6);

    public static int GetPartID_Tutorial27_Battle_1_8() => FirstPart(7);

    /// <summary>The colour around a node's picture; clear when none is set.</summary>
    public static Color GetOutLineColor(string questCode, int comaType, int image_no) =>
        Find(questCode)?.part_line_color.FirstOrDefault(x => x.part_type == comaType && x.image_no == image_no) is { } line
        && Color.TryParse(line.line_color, out var color)
            ? color
            : default;
}

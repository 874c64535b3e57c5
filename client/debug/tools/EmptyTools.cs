// Places for tools that have no behaviour yet.

namespace KITRA.Debug
{
    using Engine;

    /// <summary>A row for a number of days.</summary>
    public sealed class DebugDays : UIBase
    {
        public Button? button;
        public TextInput? input;
    }

    /// <summary>A row for a number of minutes.</summary>
    public sealed class DebugMinutes : UIBase
    {
        public Button? button;
        public TextInput? input;
    }

    /// <summary>Marks a trial of the story player.</summary>
    public sealed class Test_AdvDebug : UIBase;

    /// <summary>The controls of a trial of films.</summary>
    public sealed class Test_Movie : UIBase
    {
        public RawPicture? image;
        public Button? button,
            buttonStop;
    }

    /// <summary>Marks a trial of particles.</summary>
    public sealed class Test_Particle : UIBase;

    /// <summary>Marks a trial of animated stills.</summary>
    public sealed class Test_Spine : UIBase;

    /// <summary>Access to spreadsheets. The game reads none, so every operation returns null.</summary>
    public static class POIUtil
    {
        public static object? Open(string path) => null;

        public static object[]? GetAllSheets(object? book) => null;

        public static object? GetSheetByName(object? book, string sheetName) => null;

        public static object[]? FindCellAll(object? sheet, string str) => null;

        public static object? GetCell(object? sheet, int row, int column) => null;

        public static string? GetCellValue(object? sheet, int row, int column) => null;
    }
}

namespace KITRA.SceneRoot
{
    /// <summary>Marks where the root scene may show facts about the build.</summary>
    public sealed class DebugInfo : UIBase;
}

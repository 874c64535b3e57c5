namespace KITRA.App;

/// <summary>Folders of the game's own files, in a checkout and in a published copy.</summary>
static class Places
{
    /// <summary>Lies beside the program in a published copy.</summary>
    static readonly string shipped = Path.Combine(AppContext.BaseDirectory, "packed");

    static readonly string? checkout = Files.FolderAbove(static folder =>
        File.Exists(Path.Combine(folder, "content", "README.md")) || Directory.Exists(Path.Combine(folder, ".build", "content"))
    );

    /// <summary>The folder that holds the content's sources: the program's own or one above it.</summary>
    public static string Root => checkout ?? AppContext.BaseDirectory;

    /// <summary>This game was sent to somebody, without its sources.</summary>
    public static bool IsCopy => checkout == null;

    /// <summary>Where templates are edited while the game runs; a published copy keeps to its own, wherever it lies.</summary>
    public static string? Sources => checkout == null || Directory.Exists(shipped) ? null : Path.Combine(checkout, "client");

    static string Packed => Directory.Exists(shipped) ? shipped : Path.Combine(Root, ".build");

    /// <summary>Pictures, sounds and texts as the packer made them.</summary>
    public static string Content { get; } = Path.Combine(Packed, "content");

    /// <summary>The master tables as the packer made them.</summary>
    public static string Tables { get; } = Path.Combine(Packed, "tables");

    /// <summary>Fonts for systems that lack them; only a published copy has some.</summary>
    public static string Fonts { get; } = Path.Combine(Packed, "fonts");
}

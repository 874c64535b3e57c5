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

    /// <summary>This game was published for somebody, without its sources; it keeps to its own files, wherever it lies.</summary>
    public static bool IsCopy { get; } = checkout == null || Directory.Exists(shipped);

    /// <summary>What is made of the sources. In a copy nothing else lies there.</summary>
    public static string Packed { get; } = Directory.Exists(shipped) ? shipped : Path.Combine(Root, ".build");

    /// <summary>Pictures, sounds and texts as the packer made them.</summary>
    public static string Content { get; } = Path.Combine(Packed, "content");

    /// <summary>The master tables as the packer made them.</summary>
    public static string Tables { get; } = Path.Combine(Packed, "tables");

    /// <summary>In a checkout they are read where they are edited.</summary>
    public static string Templates { get; } = IsCopy ? Path.Combine(Packed, "templates") : Path.Combine(Root, "client");

    /// <summary>Fonts for systems that lack them; only a published copy has some.</summary>
    public static string Fonts { get; } = Path.Combine(Packed, "fonts");
}

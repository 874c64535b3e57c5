namespace KITRA.App;

using Engine;

/// <summary>Folders of the game's own files, in a checkout and in a copy elsewhere.</summary>
static class Places
{
    /// <summary>The folder that holds the content, or its sources: the program's own or one above it.</summary>
    public static string Root { get; } =
        Files.FolderAbove(static folder =>
            File.Exists(Path.Combine(folder, "content", "README.md"))
            || Directory.Exists(Path.Combine(folder, ".build", "content"))
        ) ?? AppContext.BaseDirectory;

    /// <summary>What the packer made.</summary>
    public static string Content { get; } = Path.Combine(Root, ".build", "content");
}

namespace KITRA.App;

/// <summary>Folders of the game's own files, in a checkout and in a copy elsewhere.</summary>
static class Places
{
    /// <summary>The folder that holds settings.json: beside the program or above it.</summary>
    public static string Root { get; } = FindRoot();

    /// <summary>What the packer made.</summary>
    public static string Content { get; } = Path.Combine(Root, ".build", "content");

    static string FindRoot()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
            if (File.Exists(Path.Combine(folder.FullName, "content", "README.md")) || Directory.Exists(Path.Combine(folder.FullName, ".build", "content")))
                return folder.FullName;
        return AppContext.BaseDirectory;
    }
}

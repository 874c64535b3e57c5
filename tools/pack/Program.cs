using Pack;

string root = FindRoot();
string target = Path.Combine(root, ".build", "content");
for (int i = 0; i < args.Length; i++)
{
    if (args[i] == "--out" && i + 1 < args.Length) target = Path.GetFullPath(args[++i]);
    else
    {
        Console.Error.WriteLine("pack [--out DIR]   turns content/ into the packages the game reads");
        return 2;
    }
}
return new Packer(Path.Combine(root, "content"), target).Run();

// The tool is started from anywhere in the repository, or from its own output folder.
static string FindRoot()
{
    foreach (var start in new[] { Directory.GetCurrentDirectory(), AppContext.BaseDirectory })
        for (var folder = new DirectoryInfo(start); folder != null; folder = folder.Parent)
            if (Directory.Exists(Path.Combine(folder.FullName, "content")) && Directory.Exists(Path.Combine(folder.FullName, "tools", "pack")))
                return folder.FullName;
    throw new DirectoryNotFoundException("no content folder here or above");
}

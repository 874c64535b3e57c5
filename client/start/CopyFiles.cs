namespace KITRA.App;

/// <summary>Compares what was packed for a published copy with the list that ./publish made of it.</summary>
static class CopyFiles
{
    /// <summary>
    /// Tells whether all that is listed lies in the folder, as it does not in a copy that was interrupted. If so, whatever else
    /// lies there is deleted: who puts a new copy over an older one keeps files that only the older had, and a template that has
    /// moved since would still be taken from its old place.
    /// </summary>
    public static bool Tidy(string packed)
    {
        const string listName = "files.txt";
        var list = Path.Combine(packed, listName);
        if (!File.Exists(list) || File.ReadAllLines(list) is not [.. var lines, "end"])
            return false;
        // Windows and macOS keep the older spelling of a file's name.
        var known = new HashSet<string>(StringComparer.OrdinalIgnoreCase) { listName };
        foreach (var line in lines)
        {
            // As "wc" prints them: size, blank, path.
            var cells = line.Trim().Split(' ', 2);
            var file = new FileInfo(Path.Combine(packed, cells[1]));
            if (!file.Exists || file.Length != long.Parse(cells[0]))
                return false;
            known.Add(cells[1]);
        }
        foreach (var file in Directory.GetFiles(packed, "*", SearchOption.AllDirectories))
            if (!known.Contains(Path.GetRelativePath(packed, file).Replace('\\', '/')))
                Files.Delete(file);
        return true;
    }
}

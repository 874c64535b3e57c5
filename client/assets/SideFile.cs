namespace AssetBundles;

/// <summary>The hash of a downloaded file's content, kept in a text beside it.</summary>
static class SideFile
{
    /// <summary>Null unless both are there: nothing vouches for the file.</summary>
    public static string? Read(string path, string ending)
    {
        try
        {
            return File.Exists(path) && File.Exists(path + ending) ? File.ReadAllText(path + ending).Trim() : null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}

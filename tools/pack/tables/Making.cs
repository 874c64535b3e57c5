namespace Pack.Tables;

using System.Security.Cryptography;
using System.Text;

/// <summary>Makes the tables anew when the design, or the program that reads it, has changed.</summary>
static class Making
{
    /// <summary>Gives how many tables became others.</summary>
    public static int Run(Source source, string folder)
    {
        string mark = Path.Combine(folder, "made_of"),
            state = StateOf(source);
        if (File.Exists(mark) && File.ReadAllText(mark) == state)
            return 0;
        var written = new Book(new(source.Root)).WriteTo(folder);
        File.WriteAllText(mark, state);
        return written;
    }

    // Of pictures only the names count.
    static string StateOf(Source source)
    {
        var text = new StringBuilder().Append(typeof(Making).Module.ModuleVersionId);
        foreach (var file in source.Files(""))
        {
            text.Append('\n').Append(file);
            if (Path.GetExtension(file) is ".json" or ".txt")
                text.Append(' ').Append(Convert.ToHexString(MD5.HashData(source.Bytes(file))));
        }
        return Convert.ToHexString(MD5.HashData(Encoding.UTF8.GetBytes(text.ToString())));
    }
}

namespace Pack;

using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using Engine;

/// <summary>
/// How one file is made. The version counts up when <paramref name="Make"/> makes something else of the same sources.
/// Later stages may use what earlier ones have packed.
/// </summary>
sealed record Recipe(string File, int Version, IReadOnlyList<string> Sources, Func<Source, byte[]> Make, int Stage = 0)
{
    /// <summary>Words and numbers that come from larger files: only when these change, the file is made anew.</summary>
    public string Facts { get; init; } = "";

    /// <summary>Uses what another recipe of its stage draws: made early, it would only wait for that.</summary>
    public bool IsLate { get; init; }

    /// <summary>A package the game has from the start.</summary>
    public static Recipe Package(string name, int version, IReadOnlyList<string> sources, Action<PackageWriter, Source> fill) =>
        new(name + ".pack", version, sources, from => Fill(fill, from));

    /// <summary>A package the content server gives out.</summary>
    public static Recipe Bundle(
        string name,
        int version,
        IReadOnlyList<string> sources,
        Action<PackageWriter, Source> fill,
        int stage = 0
    ) => new($"{Downloads.Platform}/{name}", version, sources, from => Fill(fill, from), stage);

    static byte[] Fill(Action<PackageWriter, Source> fill, Source from)
    {
        var package = new PackageWriter();
        fill(package, from);
        return package.ToArray();
    }
}

/// <summary>Something in content/ names what does not exist. Whoever reports it looks for the line.</summary>
sealed class UnknownName(string what, string name) : Exception($"there is no {what} \"{name}\"")
{
    public string Name => name;
}

/// <summary>The content folder as recipes see it.</summary>
sealed class Source(string root, string made = "")
{
    public string Root => root;

    Posters? posters;
    public Posters Posters => posters ??= new(this);

    /// <summary>The first line of a table or a text that holds the word, as "content/posters.tsv(3): ", or nothing.</summary>
    public string PlaceOf(string word)
    {
        var whole = new Regex($@"(?<![\w-]){Regex.Escape(word)}(?![\w-])");
        foreach (var file in Files("").Where(file => Path.GetExtension(file) is ".tsv" or ".json" or ".txt"))
            if (Array.FindIndex(File.ReadAllLines(Path.Combine(root, file)), whole.IsMatch) is >= 0 and var line)
                return $"content/{file}({line + 1}): ";
        return "";
    }

    /// <summary>A file that an earlier stage has made.</summary>
    public byte[] Made(string file) => File.ReadAllBytes(Path.Combine(made, file));

    /// <summary>The repository: the tool is started from anywhere in it, or from its own output folder.</summary>
    public static string FindRoot()
    {
        foreach (var start in new[] { Directory.GetCurrentDirectory(), AppContext.BaseDirectory })
            for (var folder = new DirectoryInfo(start); folder != null; folder = folder.Parent)
                if (File.Exists(Path.Combine(folder.FullName, "settings.json")))
                    return folder.FullName;
        throw new DirectoryNotFoundException("no settings.json here or above");
    }

    public string Text(string path) => File.ReadAllText(Path.Combine(root, path));

    public Svg Drawing(string path) => Parse(path, static text => new Svg(ToXml(text)));

    public XElement Xml(string path) => Parse(path, ToXml);

    public JsonDocument Json(string path) => Parse(path, static text => JsonDocument.Parse(text));

    /// <summary>A table as its designer writes it, comments and all.</summary>
    public JsonNode Node(string path) =>
        Parse(path, static text =>
            JsonNode.Parse(
                text,
                documentOptions: new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true }
            )!
        );

    static XElement ToXml(string text) => XElement.Parse(text, LoadOptions.PreserveWhitespace);

    /// <summary>A broken file is named with its line.</summary>
    T Parse<T>(string path, Func<string, T> parse)
    {
        try
        {
            return parse(Text(path));
        }
        catch (Exception e) when (e is XmlException or JsonException or FormatException or InvalidDataException)
        {
            var line = e switch
            {
                XmlException xml => xml.LineNumber,
                JsonException json => json.LineNumber + 1 ?? 1,
                _ => 1,
            };
            throw new InvalidDataException($"content/{path}({line}): {e.Message}");
        }
    }

    public byte[] Bytes(string path) => File.ReadAllBytes(Path.Combine(root, path));

    /// <summary>Paths of a folder's files, with forward slashes, in a fixed order.</summary>
    public string[] Files(string folder, string pattern = "*")
    {
        var full = Path.Combine(root, folder);
        if (!Directory.Exists(full))
            return [];
        string[] files =
        [
            .. Directory
                .GetFiles(full, pattern, SearchOption.AllDirectories)
                .Select(f => Path.GetRelativePath(root, f).Replace('\\', '/')),
        ];
        Array.Sort(files, StringComparer.Ordinal);
        return files;
    }

    /// <summary>Lines of a tab-separated table by the names of its columns.</summary>
    public IEnumerable<Row> Table(string path)
    {
        var lines = Text(path).Split('\n', StringSplitOptions.RemoveEmptyEntries);
        var names = lines[0].TrimEnd('\r').Split('\t');
        return lines.Skip(1).Select(line => new Row(names, line.TrimEnd('\r').Split('\t')));
    }
}

/// <summary>A line of a table.</summary>
sealed record Row(string[] Names, string[] Cells)
{
    public string this[string name] => Array.IndexOf(Names, name) is >= 0 and var at && at < Cells.Length ? Cells[at] : "";

    public string In(Language language) => this[language.Code];

    public float Number(string name) => float.Parse(this[name], System.Globalization.CultureInfo.InvariantCulture);
}

namespace Pack;

using System.Collections.Concurrent;
using System.Diagnostics;
using System.Security.Cryptography;
using System.Text;
using Engine;

/// <summary>Makes the packages whose sources have changed, all cores at once.</summary>
sealed class Packer(string content, string target)
{
    readonly ConcurrentDictionary<string, string> hashes = new();

    public int Run()
    {
        var clock = Stopwatch.StartNew();
        var source = new Source(content, target);
        var recipes = Recipes.All(source);
        string[] faults =
        [
            .. Recipes.Doubled(recipes),
            .. Recipes.Missing(recipes, source),
            .. source.Posters.Missing.Select(id => $"content/posters.tsv: say where \"{id}\" plays and who is on its poster"),
            .. source.Posters.Unused.Select(id => $"{source.PlaceOf(id)}nothing with this name has a poster: \"{id}\""),
        ];
        if (faults.Length > 0)
        {
            foreach (var line in faults)
                Console.Error.WriteLine($"error: {line}");
            return 1;
        }
        Directory.CreateDirectory(target);
        var made = ReadKeys();
        var keys = new ConcurrentDictionary<string, string>();
        var due = new ConcurrentBag<Recipe>();
        Parallel.ForEach(recipes, recipe =>
        {
            var key = Key(recipe);
            if (made.GetValueOrDefault(recipe.File) == key && File.Exists(PathOf(recipe)))
                keys[recipe.File] = key;
            else
                due.Add(recipe);
        });

        // Whatever is finished counts, even if the rest is cut off; the lists of it all then have to be made anew.
        if (!due.IsEmpty)
            Downloads.Forget(target);
        SaveKeys(keys);
        var told = 0;
        void Done(Recipe recipe, string key)
        {
            keys[recipe.File] = key;
            lock (hashes)
            {
                File.AppendAllText(KeyFile, $"{key} {recipe.File}\n");
                // Whoever waits for the first packing sees that it goes on.
                if (due.Count >= 200 && ++told * 10 / due.Count > (told - 1) * 10 / due.Count)
                    Console.WriteLine($"… {told * 100 / due.Count} %");
            }
        }
        int failed = 0,
            copied = 0;
        // Without a limit there would soon be a hundred pictures in work, and no memory left.
        var oneForEachCore = new ParallelOptions { MaxDegreeOfParallelism = Environment.ProcessorCount };
        var neighbours = due.IsEmpty ? null : new Neighbours(Path.Combine(content, ".."));
        foreach (var stage in due.GroupBy(r => r.Stage).OrderBy(g => g.Key))
        {
            if (stage.Key > 0)
                Assets.MountFolder(target);
            // One at a time from the list, large ones first: they would else pile up on one core at the end.
            var order = stage
                .OrderBy(r => r.IsLate)
                .ThenByDescending(r => r.Sources.Sum(s => new FileInfo(Path.Combine(content, s)).Length));
            Parallel.ForEach(Partitioner.Create(order, EnumerablePartitionerOptions.NoBuffering), oneForEachCore, Make);
        }

        void Make(Recipe recipe)
        {
            try
            {
                var key = Key(recipe);
                if (neighbours!.Find(key, recipe.File) is { } same)
                {
                    Write(PathOf(recipe), File.ReadAllBytes(same));
                    Interlocked.Increment(ref copied);
                }
                else
                    Write(PathOf(recipe), recipe.Make(source));
                Done(recipe, key);
            }
            catch (Exception e) when (!IsDiskFull(e))
            {
                Interlocked.Increment(ref failed);
                // Faults in sources say where; only our own need a stack.
                var fault = e.GetBaseException();
                Console.Error.WriteLine(
                    fault is InvalidDataException or UnknownName ? $"error: {fault.Message}" : $"error: {recipe.File}: {e}"
                );
            }
        }

        // What could not be made anew stays as it was.
        var wanted = recipes.Select(r => r.File).ToHashSet();
        foreach (var old in made.Keys.Where(old => !wanted.Contains(old) && File.Exists(Path.Combine(target, old))))
            File.Delete(Path.Combine(target, old));
        if (!due.IsEmpty || !Downloads.Exist(target))
            Downloads.List(target, keys.Keys, content);
        SaveKeys(keys);
        var size = keys.Keys.Sum(f => new FileInfo(Path.Combine(target, f)).Length);
        Console.WriteLine(
            $"content: {due.Count - failed - copied} of {recipes.Count} files made, {copied} copied, {size >> 20} MB, {clock.Elapsed.TotalSeconds:F1} s"
        );
        return failed == 0 ? 0 : 1;
    }

    /// <summary>Nothing more can be made then, whatever is still due.</summary>
    public static bool IsDiskFull(Exception fault)
    {
        const int noSpaceOnUnix = 28,
            quotaOnLinux = 122,
            diskFullOnWindows = 0x70;
        return fault switch
        {
            AggregateException all => all.InnerExceptions.Any(IsDiskFull),
            IOException => (fault.HResult & 0xFFFF) is noSpaceOnUnix or quotaOnLinux or diskFullOnWindows,
            _ => false,
        };
    }

    string KeyFile => Path.Combine(target, "keys");

    string PathOf(Recipe recipe) => Path.Combine(target, recipe.File);

    internal static void Write(string path, byte[] bytes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        try
        {
            File.WriteAllBytes(path + ".new", bytes);
            File.Move(path + ".new", path, true);
        }
        catch
        {
            // A part of it would take what room is left.
            File.Delete(path + ".new");
            throw;
        }
    }

    Dictionary<string, string> ReadKeys() =>
        File.Exists(KeyFile)
            ? File.ReadLines(KeyFile)
                .Where(l => l.Length > 33)
                .GroupBy(l => l[33..])
                .ToDictionary(g => g.Key, g => g.Last()[..32])
            : [];

    void SaveKeys(IEnumerable<KeyValuePair<string, string>> keys) =>
        File.WriteAllLines(KeyFile, keys.OrderBy(k => k.Key, StringComparer.Ordinal).Select(k => $"{k.Value} {k.Key}"));

    string Key(Recipe recipe)
    {
        var text = new StringBuilder().Append(recipe.Version).Append(' ').Append(Package.Format).Append('\n');
        if (recipe.Facts != "")
            text.Append(recipe.Facts).Append('\n');
        foreach (var path in recipe.Sources)
            text.Append(path).Append(' ').Append(hashes.GetOrAdd(path, HashFile)).Append('\n');
        return Convert.ToHexString(MD5.HashData(Encoding.UTF8.GetBytes(text.ToString())));
    }

    string HashFile(string path)
    {
        using var file = File.OpenRead(Path.Combine(content, path));
        return Convert.ToHexString(MD5.HashData(file));
    }
}

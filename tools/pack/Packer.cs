using System.Collections.Concurrent;
using System.Diagnostics;
using System.Security.Cryptography;
using System.Text;
using Engine;

namespace Pack;

/// <summary>Makes the packages whose sources have changed, all cores at once.</summary>
sealed class Packer(string content, string target)
{
    readonly ConcurrentDictionary<string, string> _hashes = new();

    public int Run()
    {
        var clock = Stopwatch.StartNew();
        var source = new Source(content);
        var recipes = Recipes.All(source);
        Directory.CreateDirectory(target);
        var made = ReadKeys();
        var keys = new ConcurrentDictionary<string, string>();
        var due = new ConcurrentBag<Recipe>();
        Parallel.ForEach(recipes, recipe =>
        {
            string key = Key(recipe);
            if (made.GetValueOrDefault(recipe.Name) == key && File.Exists(PathOf(recipe.Name))) keys[recipe.Name] = key;
            else due.Add(recipe);
        });

        int failed = 0;
        // One at a time from the list: the slow ones would else pile up on one core.
        var order = due.OrderByDescending(r => r.Sources.Sum(s => new FileInfo(Path.Combine(content, s)).Length));
        Parallel.ForEach(Partitioner.Create(order, EnumerablePartitionerOptions.NoBuffering), recipe =>
        {
            try
            {
                var package = new PackageWriter();
                recipe.Build(package, source);
                package.Save(PathOf(recipe.Name));
                keys[recipe.Name] = Key(recipe);
            }
            catch (Exception e)
            {
                Interlocked.Increment(ref failed);
                Console.Error.WriteLine($"{recipe.Name}: {e}");
            }
        });

        foreach (string old in Directory.GetFiles(target, "*.pack"))
            if (recipes.All(r => PathOf(r.Name) != old)) File.Delete(old);
        File.WriteAllLines(KeyFile, keys.OrderBy(k => k.Key, StringComparer.Ordinal).Select(k => $"{k.Value} {k.Key}"));
        long size = Directory.GetFiles(target, "*.pack").Sum(f => new FileInfo(f).Length);
        Console.WriteLine($"content: {due.Count - failed} of {recipes.Count} packages made, {size >> 20} MB, {clock.Elapsed.TotalSeconds:F1} s");
        return failed == 0 ? 0 : 1;
    }

    string KeyFile => Path.Combine(target, "keys");
    string PathOf(string name) => Path.Combine(target, name + ".pack");

    Dictionary<string, string> ReadKeys() => File.Exists(KeyFile)
        ? File.ReadLines(KeyFile).Where(l => l.Length > 33).ToDictionary(l => l[33..], l => l[..32])
        : [];

    string Key(Recipe recipe)
    {
        var text = new StringBuilder().Append(recipe.Version).Append(' ').Append(Package.Format).Append('\n');
        foreach (string path in recipe.Sources) text.Append(path).Append(' ').Append(_hashes.GetOrAdd(path, HashFile)).Append('\n');
        return Convert.ToHexString(MD5.HashData(Encoding.UTF8.GetBytes(text.ToString())));
    }

    string HashFile(string path)
    {
        using var file = File.OpenRead(Path.Combine(content, path));
        return Convert.ToHexString(MD5.HashData(file));
    }
}

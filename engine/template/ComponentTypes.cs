namespace Engine;

using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Metadata;

/// <summary>Finds component classes by name, with as much namespace as makes them unique.</summary>
static class ComponentTypes
{
    static readonly List<Assembly> assemblies = [];
    static readonly ConcurrentDictionary<string, (Type?, string?)> found = new();
    static Dictionary<string, List<(Assembly, string)>> names = [];

    static ComponentTypes() => Register(typeof(Node).Assembly);

    public static void Register(Assembly assembly)
    {
        lock (assemblies)
        {
            if (assemblies.Contains(assembly))
                return;
            assemblies.Add(assembly);
            var all = new Dictionary<string, List<(Assembly, string)>>(names);
            Index(assembly, all);
            names = all;
            found.Clear();
        }
    }

    /// <summary>The class, or null and the reason.</summary>
    public static Type? Find(string name, out string? reason)
    {
        (var type, reason) = found.GetOrAdd(name, Search);
        return type;
    }

    /// <summary>A type may be called by its own name alone or with any of the names that it stands in.</summary>
    public static bool IsCalled(string full, ReadOnlySpan<char> name)
    {
        var dotted = full.Replace('+', '.');
        return dotted.AsSpan().EndsWith(name) && (dotted.Length == name.Length || dotted[^(name.Length + 1)] == '.');
    }

    static (Type?, string?) Search(string name)
    {
        var last = name[(name.LastIndexOf('.') + 1)..];
        Type? only = null;
        if (names.TryGetValue(last, out var candidates))
            foreach (var (assembly, full) in candidates)
            {
                if (!IsCalled(full, name))
                    continue;
                if (assembly.GetType(full) is not { IsAbstract: false } type || !typeof(Component).IsAssignableFrom(type))
                    continue;
                if (full.Length == name.Length)
                    return (type, null);
                // A class inside another one gives way to one that stands by itself.
                if (only is { IsNested: false } && type.IsNested)
                    continue;
                if (only != null && only.IsNested == type.IsNested)
                    return (null, $"{name} may be {only.FullName} or {type.FullName}");
                only = type;
            }
        return only != null ? (only, null) : (null, $"there is no component {name}");
    }

    /// <summary>Reads names from the assembly's tables: loading thousands of types would cost a tenth of a second.</summary>
    static unsafe void Index(Assembly assembly, Dictionary<string, List<(Assembly, string)>> into)
    {
        if (!assembly.TryGetRawMetadata(out var blob, out var length))
            return;
        var reader = new MetadataReader(blob, length);
        foreach (var handle in reader.TypeDefinitions)
        {
            var type = reader.GetTypeDefinition(handle);
            if (
                (type.Attributes & (TypeAttributes.Interface | TypeAttributes.Abstract)) != 0
                || type.GetGenericParameters().Count > 0
            )
                continue;
            var name = reader.GetString(type.Name);
            if (name[0] == '<')
                continue;
            if (!into.TryGetValue(name, out var list))
            {
                list = [];
                into[name] = list;
            }
            else
            {
                list = [.. list];
                into[name] = list;
            }
            list.Add((assembly, FullName(reader, type)));
        }
    }

    static string FullName(MetadataReader reader, TypeDefinition type)
    {
        var name = reader.GetString(type.Name);
        if (!type.GetDeclaringType().IsNil)
            return $"{FullName(reader, reader.GetTypeDefinition(type.GetDeclaringType()))}+{name}";
        var space = reader.GetString(type.Namespace);
        return space.Length == 0 ? name : $"{space}.{name}";
    }
}

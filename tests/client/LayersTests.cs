namespace Tests.Client;

using System.Reflection.Metadata.Ecma335;
using Mono.Cecil;
using Shouldly;
using Xunit;
using MetadataReaderProvider = System.Reflection.Metadata.MetadataReaderProvider;

/// <summary>A folder of the client may know those below it and beside it, never those above.</summary>
public class LayersTests
{
    /// <summary>From the bottom up; what no folder here fits starts the game or plays it for us, and may know everything.</summary>
    static readonly string[][] layers =
    [
        ["client/base/"],
        ["client/assets/", "client/data/", "client/net/", "client/platform/"],
        ["client/app/", "client/ui/"],
        ["client/battle/", "client/features/", "client/home/", "client/quest/", "client/story/"],
        ["client/title/"],
    ];

    readonly Dictionary<TypeDefinition, string> files = [];
    readonly SortedSet<string> upward = new(StringComparer.Ordinal);

    [Fact]
    public void No_folder_knows_one_above_it()
    {
        var program = typeof(UIBase).Assembly.Location;
        using var module = ModuleDefinition.ReadModule(program, new() { ReadSymbols = true });
        FindFiles(module, Path.ChangeExtension(program, ".pdb"));
        foreach (var type in module.GetTypes())
            Look(type);

        string.Join("\n", upward)
            .ShouldBeEmpty(
                "A lower folder must not know an upper one: let it offer an event, filled in client/start/Connections.cs."
            );
    }

    void FindFiles(ModuleDefinition module, string symbols)
    {
        foreach (var method in module.GetTypes().SelectMany(type => type.Methods))
            if (FileOf(method) is { } file)
                files.TryAdd(Outermost(method.DeclaringType), file);
        // An enum or interface has no code that would tell its file.
        var kind = new Guid("932E74BC-DBA9-4478-8D46-0F32A7BAB3D3");
        using var provider = MetadataReaderProvider.FromPortablePdbStream(File.OpenRead(symbols));
        var reader = provider.GetMetadataReader();
        foreach (var found in reader.CustomDebugInformation.Select(reader.GetCustomDebugInformation))
        {
            if (reader.GetGuid(found.Kind) != kind)
                continue;
            var type = (TypeDefinition)module.LookupToken(MetadataTokens.GetToken(found.Parent));
            var document = MetadataTokens.DocumentHandle(reader.GetBlobReader(found.Value).ReadCompressedInteger());
            if (FileOf(reader.GetString(reader.GetDocument(document).Name)) is { } file)
                files.TryAdd(Outermost(type), file);
        }
    }

    void Look(TypeDefinition type)
    {
        if (!files.TryGetValue(Outermost(type), out var own))
            return;
        AddType(own, type, type.BaseType);
        foreach (var one in type.Interfaces)
            AddType(own, type, one.InterfaceType);
        foreach (var field in type.Fields)
            AddType(own, type, field.FieldType);
        foreach (var method in type.Methods)
        {
            var from = FileOf(method) ?? own;
            foreach (var parameter in method.Parameters)
                AddType(from, type, parameter.ParameterType);
            AddType(from, type, method.ReturnType);
            if (!method.HasBody)
                continue;
            foreach (var variable in method.Body.Variables)
                AddType(from, type, variable.VariableType);
            foreach (var instruction in method.Body.Instructions)
                AddMember(from, type, instruction.Operand);
        }
    }

    void AddMember(string from, TypeDefinition user, object? used)
    {
        if (used is GenericInstanceMethod { GenericArguments: var arguments })
            foreach (var argument in arguments)
                AddType(from, user, argument);
        if (used is MethodReference method)
            // The parts of a partial class may lie in several layers.
            if (method.DeclaringType.Module == user.Module && method.Resolve() is { } definition && FileOf(definition) is { } to)
                Add(from, user, to, definition.DeclaringType);
            else
                AddType(from, user, method.DeclaringType);
        else
            AddType(from, user, used as TypeReference ?? (used as FieldReference)?.DeclaringType);
    }

    void AddType(string from, TypeDefinition user, TypeReference? used)
    {
        // An "out List<X>" or a "List<X>[]" hides what it is made of.
        while (used is TypeSpecification { ElementType: var inner } and not GenericInstanceType)
            used = inner;
        if (used is GenericInstanceType { GenericArguments: var arguments })
            foreach (var argument in arguments)
                AddType(from, user, argument);
        if (used?.GetElementType() is TypeDefinition type && files.TryGetValue(Outermost(type), out var to))
            Add(from, user, to, type);
    }

    void Add(string from, TypeDefinition user, string to, TypeDefinition used)
    {
        if (LayerOf(from) < LayerOf(to))
            upward.Add($"{from}: {Outermost(user).Name} knows {Outermost(used).Name} of {to}");
    }

    static int LayerOf(string file) =>
        Array.FindIndex(layers, layer => layer.Any(file.StartsWith)) is >= 0 and var layer ? layer : layers.Length;

    static TypeDefinition Outermost(TypeDefinition type) => type.DeclaringType is { } outer ? Outermost(outer) : type;

    static string? FileOf(MethodDefinition method) =>
        method.DebugInformation.SequencePoints.FirstOrDefault() is { } point ? FileOf(point.Document.Url) : null;

    /// <summary>From "client/" on; null for what the compiler itself wrote.</summary>
    static string? FileOf(string path)
    {
        var at = path.Replace('\\', '/').LastIndexOf("/client/", StringComparison.Ordinal);
        var file = path[(at + 1)..].Replace('\\', '/');
        return at < 0 || file.StartsWith("client/obj/", StringComparison.Ordinal) ? null : file;
    }
}

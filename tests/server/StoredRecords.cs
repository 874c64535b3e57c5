namespace Tests.Server;

using System.Text.Json;
using System.Text.Json.Serialization.Metadata;
using GameServer;

/// <summary>All kinds of records that the server stores of a player.</summary>
static class StoredRecords
{
    /// <summary>The documents that the server's code asks a player for.</summary>
    public static IEnumerable<Type> Documents
    {
        get
        {
            const int firstGenericCall = 0x2B000001;
            var code = typeof(Player).Module;
            var documents = new HashSet<Type>();
            for (var call = firstGenericCall; ; call++)
                try
                {
                    if (
                        code.ResolveMethod(call) is { Name: nameof(Player.Get) or nameof(Player.Look) } method
                        && method.DeclaringType == typeof(Player)
                    )
                        documents.Add(method.GetGenericArguments()[0]);
                }
                catch (ArgumentOutOfRangeException)
                {
                    return documents; // that was the last call
                }
                catch (ArgumentException)
                {
                    // Inside a generic method: its own callers name the type.
                }
        }
    }

    /// <summary>The places where a document of this type holds records of which none is written down.</summary>
    public static IEnumerable<string> Missing(Type type, IReadOnlyCollection<JsonElement> written, string place)
    {
        var kind = Wire.Json.GetTypeInfo(type);
        return kind.Kind switch
        {
            JsonTypeInfoKind.Object when written.Count == 0 => [place],
            JsonTypeInfoKind.Object => kind
                .Properties.Where(field => field.Get != null)
                .SelectMany(field =>
                    Missing(
                        field.PropertyType,
                        [
                            .. written
                                .Where(record => record.TryGetProperty(field.Name, out _))
                                .Select(record => record.GetProperty(field.Name)),
                        ],
                        $"{place}.{field.Name}"
                    )
                ),
            JsonTypeInfoKind.Enumerable => Missing(
                kind.ElementType!,
                [.. written.SelectMany(list => list.EnumerateArray())],
                place
            ),
            JsonTypeInfoKind.Dictionary => Missing(
                kind.ElementType!,
                [.. written.SelectMany(list => list.EnumerateObject()).Select(entry => entry.Value)],
                place
            ),
            _ => [],
        };
    }
}

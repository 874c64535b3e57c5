using System.Globalization;
using System.Text;

namespace GameServer;

/// <summary>Calls that read what is the same for every player: the master tables and their index.</summary>
static class Content
{
    public static readonly Dictionary<string, Func<Game, IQueryCollection, byte[]>> All = new()
    {
        ["meta/getInfo"] = (game, query) => Envelope.Write(game, new Answer
        {
            ["meta"] = new { list = Edition(game, query).Index },
        }),
        ["cdn/getData"] = (game, query) => GetData(game, query),
    };

    static byte[] GetData(Game game, IQueryCollection query)
    {
        var edition = Edition(game, query);
        if (!query.ContainsKey("key")) return Envelope.Write(game, edition.Whole);
        var key = query["key"].ToString();
        return edition.Page(key, Number(query, "sec")) is { } page
            ? Envelope.Write(game, new Answer { [key] = page })
            : Envelope.Write(game, Status.Ignore);
    }

    static Tables.Edition Edition(Game game, IQueryCollection query) => game.Tables.For(Number(query, "language_id"));

    static int Number(IQueryCollection query, string name) =>
        int.TryParse(query[name], NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 0;
}

namespace GameServer;

sealed class MovieMaster : IMaster
{
    public static string Table => "master_movie";
    public int Key => movie_id;
    public int movie_id;
    public int category_id;

    /// <summary>Below the content's "movie/", without its ending.</summary>
    public string file_name = "";
    public string start = "",
        end = "";

    public bool IsPublic(DateTimeOffset now) => !(Wire.Date(start) > now) && !(Wire.Date(end) < now);
}

/// <summary>The video app: which films there are and how far they were watched.</summary>
sealed class Movies
{
    const int Playing = 1,
        Played = 2,
        Whole = 100;

    public SortedDictionary<int, int> Progress { get; set; } = [];
    public SortedDictionary<int, DateTimeOffset> LastWatched { get; set; } = [];
    public SortedSet<int> Seen { get; set; } = [];

    /// <summary>Films that the player has found in the list: the others are news.</summary>
    public SortedSet<int> Listed { get; set; } = [];

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["info/getMovieList"] = call =>
        {
            call.Player.Get<Movies>().List(call);
            return new() { ["movie"] = Record(call, Public(call)) };
        };
        routes["info/getMovieInfo"] = call => new() { ["movie"] = Record(call, [Get(call)]) };
        routes["info/startMovie"] = Start;
        routes["info/breakMovie"] = Keep;
        routes["info/endMovie"] = Keep;
        routes["info/viewMovie"] = call =>
        {
            call.Player.Get<Movies>().Seen.Add(Get(call).movie_id);
            return [];
        };
    }

    /// <summary>From now on only films that come later are news.</summary>
    public void List(Call call) => Listed.UnionWith(Public(call).Select(movie => movie.movie_id));

    static List<MovieMaster> Public(Call call) => call.Game.Tables.All<MovieMaster>().FindAll(movie => movie.IsPublic(call.Now));

    static MovieMaster Get(Call call) => call.Game.Tables.Get<MovieMaster>(call.Int("movie_id"));

    /// <summary>Where nobody can join VIP, every film is open to all.</summary>
    static bool IsForVip(Call call, MovieMaster movie) =>
        Purchases.IsSelling(call) && ShopRules.Of(call).vip.movies.Contains(movie.movie_id);

    static Answer Start(Call call)
    {
        var movie = Get(call);
        if (!movie.IsPublic(call.Now) || (IsForVip(call, movie) && !Subscription.IsVip(call)))
            throw new Refusal(AppStatus.Ignore, $"film {movie.movie_id} is not open to this player");
        return Keep(call);
    }

    /// <summary>A film that was once watched to its end stays so.</summary>
    static Answer Keep(Call call)
    {
        var movie = Get(call);
        var mine = call.Player.Get<Movies>();
        if (mine.Progress.GetValueOrDefault(movie.movie_id) < Whole)
            mine.Progress[movie.movie_id] = Math.Clamp(call.Int("progress"), 0, Whole);
        mine.LastWatched[movie.movie_id] = call.Now;
        return new() { ["movie"] = Record(call, [movie]) };
    }

    static object Record(Call call, List<MovieMaster> movies)
    {
        var mine = call.Player.Get<Movies>();
        return Wire.List(
            from movie in movies
            where movie.IsPublic(call.Now)
            let progress = mine.Progress.GetValueOrDefault(movie.movie_id)
            select new
            {
                movie.movie_id,
                url = $"{call.BaseUrl}content/movie/{FileOf(call, movie)}.mp4",
                status = progress == Whole ? Played
                : progress > 0 ? Playing
                : 0,
                movie.category_id,
                sort_no = call.Game.Tables.All<MovieMaster>().IndexOf(movie) + 1,
                is_vip = IsForVip(call, movie) ? 1 : 0,
                update_datetime = mine.LastWatched.ContainsKey(movie.movie_id) ? Wire.Date(mine.LastWatched[movie.movie_id]) : "",
                cookie = "",
                progress,
            }
        );
    }

    /// <summary>Some films speak the player's language.</summary>
    static string FileOf(Call call, MovieMaster movie) =>
        call.Game.Tables.Rows<MovieMaster>(MovieMaster.Table, call.Language)
            .Find(row => row.movie_id == movie.movie_id)
            ?.file_name
        ?? movie.file_name;

    /// <summary>Whether films have come since the player last looked, and when the next one does.</summary>
    public static object Save(Call call)
    {
        var mine = call.Player.Get<Movies>();
        var movies = call.Game.Tables.All<MovieMaster>();
        var next = movies.FindAll(movie => Wire.Date(movie.start) > call.Now).MinBy(movie => Wire.Date(movie.start));
        return new
        {
            is_new = Public(call).Exists(movie => !mine.Listed.Contains(movie.movie_id)) ? 1 : 0,
            next_movie_id = next?.movie_id ?? 0,
            release_datetime = next?.start ?? "",
        };
    }
}

namespace GameServer;

/// <summary>The video app: which films there are and how far they were watched.</summary>
sealed class Movies
{
    const int Whole = 100;

    public SortedDictionary<int, int> Progress { get; set; } = [];
    public SortedDictionary<int, DateTimeOffset> LastWatched { get; set; } = [];
    public SortedSet<int> Seen { get; set; } = [];

    /// <summary>Films that the player has found in the list: the others are news.</summary>
    public SortedSet<int> Listed { get; set; } = [];

    /// <summary>At home, where a film plays once, or in the video app.</summary>
    public bool HasSeen(int id) => Seen.Contains(id) || LastWatched.ContainsKey(id);

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["info/getMovieList"] = call =>
        {
            call.Player.Get<Movies>().List(call);
            return new() { Record(call, Public(call)) };
        };
        routes["info/getMovieInfo"] = call => new() { Record(call, [Get(call, call.Read<InfoGetMovieInfoRequest>().movie_id)]) };
        routes["info/startMovie"] = call =>
        {
            var request = call.Read<InfoStartMovieRequest>();
            return Start(call, Get(call, request.movie_id), request.progress);
        };
        routes["info/breakMovie"] = call =>
        {
            var request = call.Read<InfoBreakMovieRequest>();
            return Keep(call, Get(call, request.movie_id), request.progress);
        };
        routes["info/endMovie"] = call =>
        {
            var request = call.Read<InfoEndMovieRequest>();
            return Keep(call, Get(call, request.movie_id), request.progress);
        };
        routes["info/viewMovie"] = call =>
        {
            call.Player.Get<Movies>().Seen.Add(Get(call, call.Read<InfoViewMovieRequest>().movie_id).movie_id);
            return [];
        };
    }

    /// <summary>From now on only films that come later are news.</summary>
    public void List(Call call) => Listed.UnionWith(Public(call).Select(movie => movie.movie_id));

    static List<MasterMovie.List> Public(Call call) =>
        call.Game.Tables.All<MasterMovie.List>().FindAll(movie => IsPublic(call, movie));

    static MasterMovie.List Get(Call call, int id) => call.Game.Tables.Get<MasterMovie.List>(id);

    static bool IsPublic(Call call, MasterMovie.List movie) =>
        !(Wire.Date(movie.start) > call.Now) && !(Wire.Date(movie.end) < call.Now);

    /// <summary>Where nobody can join VIP, every film is open to all.</summary>
    static bool IsForVip(Call call, MasterMovie.List movie) =>
        Purchases.IsSelling(call) && ShopRules.Of(call).vip.movies.Contains(movie.movie_id);

    static Answer Start(Call call, MasterMovie.List movie, int progress)
    {
        if (!IsPublic(call, movie) || (IsForVip(call, movie) && !Subscription.IsVip(call)))
            throw new Refusal(AppStatus.Ignore, $"film {movie.movie_id} is not open to this player");
        return Keep(call, movie, progress);
    }

    /// <summary>A film that was once watched to its end stays so.</summary>
    static Answer Keep(Call call, MasterMovie.List movie, int progress)
    {
        var mine = call.Player.Get<Movies>();
        if (mine.Progress.GetValueOrDefault(movie.movie_id) < Whole)
            mine.Progress[movie.movie_id] = Math.Clamp(progress, 0, Whole);
        mine.LastWatched[movie.movie_id] = call.Now;
        return new() { Record(call, [movie]) };
    }

    static Movie Record(Call call, List<MasterMovie.List> movies)
    {
        var mine = call.Player.Get<Movies>();
        return new()
        {
            list =
            [
                .. from movie in movies
                where IsPublic(call, movie)
                let progress = mine.Progress.GetValueOrDefault(movie.movie_id)
                select new Movie.List
                {
                    movie_id = movie.movie_id,
                    url = $"{call.BaseUrl}content/movie/{FileOf(call, movie)}.mp4",
                    status = (int)(
                        progress == Whole ? MovieStatus.Played
                        : progress > 0 ? MovieStatus.Playing
                        : MovieStatus.Unplayed
                    ),
                    category_id = movie.category_id,
                    sort_no = call.Game.Tables.All<MasterMovie.List>().IndexOf(movie) + 1,
                    is_vip = IsForVip(call, movie) ? 1 : 0,
                    update_datetime = mine.LastWatched.TryGetValue(movie.movie_id, out var last) ? Wire.Date(last) : "",
                    progress = progress,
                },
            ],
        };
    }

    /// <summary>Some films speak the player's language.</summary>
    static string FileOf(Call call, MasterMovie.List movie) =>
        call.Game.Tables.All<MasterMovie.List>(call.Language).Find(row => row.movie_id == movie.movie_id)?.file_name
        ?? movie.file_name;

    /// <summary>Whether films have come since the player last looked, and when the next one does.</summary>
    public static MovieSave Save(Call call)
    {
        var movies = call.Game.Tables.All<MasterMovie.List>();
        var next = movies.FindAll(movie => Wire.Date(movie.start) > call.Now).MinBy(movie => Wire.Date(movie.start));
        return new()
        {
            is_new = HasNews(call) ? 1 : 0,
            next_movie_id = next?.movie_id ?? 0,
            release_datetime = next?.start ?? "",
        };
    }

    /// <summary>Films have come since the player last looked.</summary>
    public static bool HasNews(Call call)
    {
        var listed = call.Player.Get<Movies>().Listed;
        return Public(call).Exists(movie => !listed.Contains(movie.movie_id));
    }
}

namespace KITRA.Data;

using KITRA.Network.Response;

/// <summary>The videos of the video app and the categories by which it filters them.</summary>
public static class MovieDataManager
{
    public const int CategoryId_All = -999,
        CategoryId_History = -998;

    public static EntryList<MovieData> AllMovies { get; } = new(x => x.Data?.movie_id ?? 0);

    /// <summary>All, history, then those of which there are videos.</summary>
    public static List<MasterMovie.CategoryList> Categories { get; } = [];

    /// <summary>While set, an answer about a single video stays out of the list.</summary>
    public static bool IsIgnoreSet { get; set; }

    public static void Set(Movie? movie)
    {
        if (movie?.list == null || IsIgnoreSet)
            return;
        foreach (var row in movie.list)
            if (row != null)
                AllMovies.Take(row.movie_id, row);
        SetCategories();
    }

    public static MovieData? Get(int movieId) => AllMovies.Get(movieId);

    public static MasterMovie.CategoryList? GetCategory(int categoryId) => Categories.Find(x => x.id == categoryId);

    /// <summary>There is a video that the list does not have yet.</summary>
    public static bool IsNeedApi() =>
        AllMovies.Count == 0
        || (ResponseCache.MetaGetData?.master_movie.list ?? []).Any(x => x.IsInPeriod && Get(x.movie_id) == null);

    /// <summary>The master data has changed.</summary>
    public static void Reset() => SetCategories();

    public static void Clear()
    {
        IsIgnoreSet = false;
        AllMovies.Clear();
        Categories.Clear();
    }

    static void SetCategories()
    {
        Categories.Clear();
        Categories.Add(
            new()
            {
                id = CategoryId_All,
                sort_no = CategoryId_All,
                title = LocalizeManager.Get("ZUDERIRIR_CATEGORY_ALL"),
            }
        );
        Categories.Add(
            new()
            {
                id = CategoryId_History,
                sort_no = CategoryId_History,
                title = LocalizeManager.Get("ZUDERIRIR_CATEGORY_HISTORY"),
            }
        );
        Categories.AddRange(
            AllMovies.Select(x => x.Category).OfType<MasterMovie.CategoryList>().Distinct().OrderBy(x => x.sort_no)
        );
    }

    /// <summary>One video.</summary>
    public sealed class MovieData : Entry<Movie.List>
    {
        public MovieData() { }

        public MovieData(Movie.List data) => Data = data;

        public MasterMovie.List? Master => Data == null ? null : ResponseCache.MetaGetData?.GetMovie(Data.movie_id);
        public MasterMovie.CategoryList? Category =>
            Data == null
                ? null
                : ResponseCache.MetaGetData?.master_movie.category_list?.FirstOrDefault(x => x.id == Data.category_id);

        /// <summary>Where the video lies in the quality that the player has chosen.</summary>
        public string UrlWithQuality => WithQuality(Master?.movie_code);

        /// <inheritdoc cref="UrlWithQuality"/>
        public string UrlWithQualityUseFileName => WithQuality(Master?.file_name);

        string WithQuality(string? name)
        {
            var url = Data?.url ?? "";
            return string.IsNullOrEmpty(name)
                ? url
                : SaveData.Instance.userData.ZuderirirMovieQuality switch
                {
                    UserData.ZuderirirQuality.High => url.Replace(name, name + "_hi"),
                    UserData.ZuderirirQuality.Low => url.Replace(name, name + "_lo"),
                    _ => url,
                };
        }

        /// <summary>Keeps how much has been watched until the server's next answer.</summary>
        public void SetProgress(double currentTime, double movieTime)
        {
            if (Data != null && movieTime > 0)
                Data.progress = (int)Math.Clamp(currentTime * 100 / movieTime, 0, 100);
        }
    }
}

namespace KITRA.SceneBattle;

using Hub = KITRA.Util.Ad.Event.Manager;
using MovieStatus = VemraUtil.MoviePlayer.MovieStatus;

/// <summary>The cut-in movie players of one battle, by side and slot.</summary>
public sealed class MovieSystem : BehaviourSingleton<MovieSystem>
{
    /// <summary>The player of one slot.</summary>
    public sealed record MoviePlayer(int charaNo, BattleCutinMoviePlayer? moviePlayer)
    {
        public void Dispose()
        {
            if (!moviePlayer.Exists())
                return;
            moviePlayer.Dispose();
            moviePlayer.Node.Destroy();
        }
    }

    /// <summary>A hidden node with a <see cref="BattleCutinMoviePlayer"/>, copied for each movie.</summary>
    public Node? moviePlayerCloneObj;

    readonly Dictionary<int, MoviePlayer> playerMovies = [];
    readonly Dictionary<int, MoviePlayer> enemyMovies = [];

    static Dictionary<int, MoviePlayer> MoviesOf(bool isPlayer) => isPlayer ? Instance.playerMovies : Instance.enemyMovies;

    /// <summary>Adds a player for a slot, once per battle; false without a template.</summary>
    public static bool TryCreateMoviePlayer(bool isPlayer, int charaNo)
    {
        var template = Instance.moviePlayerCloneObj;
        if (Instantiate(template, template?.Parent) is not { } copy)
            return false;
        copy.Active = true;
        MoviesOf(isPlayer).Add(charaNo, new(charaNo, copy.Get<BattleCutinMoviePlayer>()));
        return true;
    }

    public static bool Exist(bool isPlayer, int charaNo) => MoviesOf(isPlayer).ContainsKey(charaNo);

    public static BattleCutinMoviePlayer? Find(bool isPlayer, int charaNo) =>
        MoviesOf(isPlayer).GetValueOrDefault(charaNo)?.moviePlayer is var player && player.Exists() ? player : null;

    /// <summary>The slot's cut-in must show a still instead of its movie.</summary>
    public static bool IsError(bool isPlayer, int charaNo)
    {
        if (!SaveData.Instance.userData.IsBattleSkillAnim)
            return true;
        // A movie that could not be downloaded was never prepared, so its player knows of no error.
        if (Find(isPlayer, charaNo) is { } player)
            return player.IsError || player.Status != MovieStatus.FinishPrepare;
        var fault = Exist(isPlayer, charaNo)
            ? "指定したMoviePlayerにVideoPlayer参照が見つかりませんでした."
            : "指定したMoviePlayerが存在しません";
        Hub.CrashlyticsLogException(
            new InvalidOperationException($"[MovieSystem::IsError] {fault} isPlayer={isPlayer} charaNo={charaNo}")
        );
        return true;
    }

    public static void Play(bool isPlayer, int charaNo, MovieView? image)
    {
        if (image.Exists() && Find(isPlayer, charaNo) is { } player)
            StartCoroutineByInstance(player.Play(image));
    }

    public static void Dispose()
    {
        if (!IsExistInstance)
            return;
        foreach (var movie in Instance.playerMovies.Values.Concat(Instance.enemyMovies.Values))
            movie.Dispose();
        Instance.playerMovies.Clear();
        Instance.enemyMovies.Clear();
    }
}

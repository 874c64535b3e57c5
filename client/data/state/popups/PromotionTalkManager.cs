namespace KITRA.Data;

using KITRA.App;

/// <summary>Talks and videos that the home screen plays on arrival, or offers on the icon of an event.</summary>
public static class PromotionTalkManager
{
    static readonly List<PromotionTalk> datas = [];
    static readonly HashSet<int> viewMovieIds = [],
        viewScenarioIds = [];

    /// <inheritdoc cref="PopupDataManager.IsNoCache"/>
    public static bool IsNoCache { get; set; }

    public static void Set(Network.Response.PromotionTalk? talks)
    {
        if (IsNoCache || talks?.list == null)
            return;
        ClearDatas();
        datas.AddRange(talks.list.Select(row => new PromotionTalk { Data = row }));
    }

    public static void ClearDatas() => datas.Clear();

    public static void Reset()
    {
        IsNoCache = false;
        ClearDatas();
        viewMovieIds.Clear();
        viewScenarioIds.Clear();
    }

    /// <summary>Those to play on arrival; null when there is none of any kind.</summary>
    public static List<PromotionTalk>? GetUnViewPromotionTalks() =>
        datas.Count == 0 ? null : datas.FindAll(x => x is { IsView: false, IsIconTap: false } && !IsPlayed(x));

    /// <summary>
    /// What to play on this arrival. A video that is not the first thing is left out: it would open when the player is on the
    /// way to something else.
    /// </summary>
    public static PromotionTalk? TakeNext()
    {
        if (GetUnViewPromotionTalks() is not [var next, .. var others])
            return null;
        others.ForEach(static other => ViewMovie(other.MovieId));
        return next;
    }

    static bool IsPlayed(PromotionTalk talk) =>
        talk.MovieId != 0 ? viewMovieIds.Contains(talk.MovieId) : viewScenarioIds.Contains(talk.ScenarioID);

    public static PromotionTalk? GetUnViewEventPromotionTalk(int eventId) =>
        datas.Find(x => x is { IsView: false, IsIconTap: true } && x.EventId == eventId);

    public static bool IsUnViewPromotionTalk() => datas.Exists(x => x is { IsView: false, IsIconTap: false });

    // What was played once is not played again before a new start, whatever the server says.
    public static void ViewMovie(int movieId)
    {
        if (movieId != 0)
            viewMovieIds.Add(movieId);
    }

    public static void ViewScenario(int scenarioId)
    {
        if (scenarioId != 0)
            viewScenarioIds.Add(scenarioId);
    }

    /// <summary>One talk or video.</summary>
    public sealed class PromotionTalk : Entry<Network.Response.PromotionTalk.List>
    {
        public int ScenarioID => Data?.scenario_id ?? 0;
        public int MovieId => Data?.movie_id ?? 0;
        public int EventId => Data?.event_id ?? 0;
        public bool IsIconTap => Data is { is_icon_valid: not 0 };
        public float StartSecond => (Data?.movie_start_msec ?? 0) / 1000f;
        public float EndSecond => (Data?.movie_end_msec ?? 0) / 1000f;

        /// <summary>Seen already, or outside its period. Unlike other periods, this one does not include the release time itself.</summary>
        public bool IsView =>
            Data is { } row
            && (
                row.is_view == 1
                || row.release_datetime != "" && GameTimer.Now <= row.ReleaseDatetime
                || row.close_datetime != "" && GameTimer.Now >= row.CloseDatetime
            );
    }
}

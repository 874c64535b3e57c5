namespace Pack.Tables;

partial class Book
{
    sealed class FilmDesign
    {
        public List<Place> kinds = [];
        public List<Film> films = [];

        /// <summary>By the code of a film, which may be an entrance too.</summary>
        public Dictionary<string, FilmDates> dates = [];
    }

    sealed class Film
    {
        public int id,
            kind,
            next;
        public string code = "";
        public bool per_language;

        /// <summary>The seconds between which the list's preview runs; 0 for the film's end.</summary>
        public int[] preview = [0, 0];
        public Words title = new("", "", "", "");
    }

    sealed class FilmDates
    {
        public string start = "",
            end = "",
            end_notice = "",
            new_start = "",
            new_end = "",
            recommend_start = "",
            recommend_end = "";
    }

    const int EntranceFilms = 100,
        Entrances = 2;

    void AddFilms()
    {
        var videos = design.Read<FilmDesign>("films");
        var great = cards.FindAll(card => card.Type == 1 && card.Rarity > 3);
        var entrances = great.Select(
            (card, i) =>
                new Film
                {
                    id = EntranceFilms + i + 1,
                    code = "film_" + card.Code,
                    kind = Entrances,
                    title = card.Name,
                    next = great.ElementAtOrDefault(i + 1)?.Person == card.Person ? EntranceFilms + i + 2 : 0,
                }
        );
        Add(
            "movie",
            from film in videos.films.Concat(entrances)
            let dates = videos.dates.GetValueOrDefault(film.code) ?? new()
            select new
            {
                movie_id = film.id,
                movie_code = film.code,
                film.title,
                file_name = Words.Of(language => film.per_language ? $"{language.Name}/{film.code}" : film.code),
                next = film.next == 0 ? [] : new[] { new { movie_id = film.next } },
                movie_thumbnail_type = 1,
                thumbnail_start_msec = film.preview[0] * 1000,
                thumbnail_end_msec = film.preview[1] * 1000,
                dates.start,
                dates.end,
                dates.end_notice,
                dates.new_start,
                dates.new_end,
                dates.recommend_start,
                dates.recommend_end,
                category_id = film.kind,
            }
        );
        Beside(
            "movie",
            "category_list",
            videos
                .kinds.Select(
                    (kind, i) =>
                        (object)
                            new
                            {
                                kind.id,
                                kind.title,
                                sort_no = i + 1,
                            }
                )
                .ToList()
        );
    }
}

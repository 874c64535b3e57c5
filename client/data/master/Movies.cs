namespace KITRA.Network.Response;

using KITRA.App;

/// <summary>The videos of the video app.</summary>
public class MasterMovie : PlainTable<MasterMovie.List>
{
    public CategoryList[]? category_list;

    protected override void TakeExtras(MasterTable newer) => category_list = ((MasterMovie)newer).category_list;

    readonly RowIndex<int, List> byId = new(x => x.movie_id);

    public List? GetById(int movieId) => byId.Find(list, movieId);

    public class CategoryList
    {
        public int id;
        public string title = "";
        public int sort_no;
    }

    public class List
    {
        public int movie_id;
        public string movie_code = "",
            title = "",
            file_name = "";
        public Next[] next = [];
        public int movie_thumbnail_type,
            thumbnail_start_msec,
            thumbnail_end_msec;
        public string start = "",
            end = "",
            end_notice = "",
            new_start = "",
            new_end = "",
            recommend_start = "",
            recommend_end = "";
        public DateTime Start
        {
            get => start.ToDateTime();
            set => start = value.ToDateText();
        }
        public DateTime End
        {
            get => end.ToDateTime();
            set => end = value.ToDateText();
        }
        public DateTime EndNotice
        {
            get => end_notice.ToDateTime();
            set => end_notice = value.ToDateText();
        }
        public DateTime NewStart
        {
            get => new_start.ToDateTime();
            set => new_start = value.ToDateText();
        }
        public DateTime NewEnd
        {
            get => new_end.ToDateTime();
            set => new_end = value.ToDateText();
        }
        public DateTime RecommendStart
        {
            get => recommend_start.ToDateTime();
            set => recommend_start = value.ToDateText();
        }
        public DateTime RecommendEnd
        {
            get => recommend_end.ToDateTime();
            set => recommend_end = value.ToDateText();
        }

        public string ThumbnailImagePath => $"Movie/{movie_code}.png";
        public bool IsInPeriod => IsWithin(start, end);
        public bool IsNew => (new_start != "" || new_end != "") && IsWithin(new_start, new_end);
        public bool IsRecommended => (recommend_start != "" || recommend_end != "") && IsWithin(recommend_start, recommend_end);

        // Videos stay up to the very instant of their end, unlike everything else.
        static bool IsWithin(string start, string end)
        {
            var now = GameTimer.Now;
            return (start == "" || now >= start.ToDateTime()) && (end == "" || now <= end.ToDateTime());
        }

        public class Next
        {
            public int movie_id;
        }
    }
}

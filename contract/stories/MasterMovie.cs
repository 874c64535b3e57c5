/*
 * Holds the master rows of the videos and, beside them, the categories. GetById goes through the
 * index byId, which takes movie_id as the key of a row. The categories are no rows, so TakeExtras
 * has to carry them over from a newer table.
 */
namespace KITRA.Network.Response;

/// <summary>The videos of the video app.</summary>
public class MasterMovie : PlainTable<MasterMovie.List>
{
    public CategoryList[]? category_list;

    /// <summary>
    /// Replaces the whole array, with null too if the newer table has none. The cast throws if
    /// newer is not a MasterMovie.
    /// </summary>
    protected override void TakeExtras(MasterTable newer) => category_list = ((MasterMovie)newer).category_list;

    readonly RowIndex<int, List> byId = new(x => x.movie_id);

    /// <summary>
    /// Hands the current list to the index at each call, so the lookup is asked about the rows that
    /// are in place now.
    /// </summary>
    public List? GetById(int movieId) => byId.Find(list, movieId);

    public class CategoryList
    {
        public int id;
        public string title = "";
        public int sort_no;
    }

    public class List : IMaster
    {
        static string IMaster.Table => "master_movie";
        int IMaster.Key => movie_id;

        public int movie_id,
            category_id;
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

        public string ThumbnailImagePath => $"Movie/{movie_code}.png";

        public class Next
        {
            public int movie_id;
        }
    }
}

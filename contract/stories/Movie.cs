namespace KITRA.Network.Response;

/// <summary>The videos of the video app.</summary>
public class Movie : ResponseBase
{
    public List[]? list;

    public class List
    {
        public int movie_id;
        public string url = "";
        public int status,
            category_id,
            sort_no,
            is_vip;
        public string update_datetime = "",
            cookie = "";
        public int progress;
        public MovieStatus Status => (MovieStatus)status;
        public bool IsVip => is_vip != 0;
    }
}

/// <summary>What is new in the video app.</summary>
public class MovieSave : ResponseBase
{
    public int is_new,
        next_movie_id;
    public string release_datetime = "";
}

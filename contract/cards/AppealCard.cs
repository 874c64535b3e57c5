namespace KITRA.Network.Response;

/// <summary>The cards that a banner shows.</summary>
public class AppealCard : ResponseBase
{
    public List[]? list;
    public TargetAccess target_access = new();

    public class List
    {
        public int id,
            movie_still_type,
            sort_no;
        public string release = "",
            close = "";
    }
}

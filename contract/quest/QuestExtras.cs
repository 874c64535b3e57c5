namespace KITRA.Network.Response;

/// <summary>Advice for the quest screens.</summary>
public class Tips : ResponseBase
{
    public List[]? list;

    public class List
    {
        public string message = "";
        public int target_type,
            target_id;
    }
}

/// <summary>How many rewarded ads are left today.</summary>
public class Ad : ResponseBase
{
    public int count,
        battle_count;
}

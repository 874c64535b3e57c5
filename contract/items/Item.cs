namespace KITRA.Network.Response;

/// <summary>What the player holds of each item; counts are absolute.</summary>
public class Item : ResponseBase
{
    public List[]? list;

    public class List
    {
        public int id,
            paid_count,
            free_count;

        public int TotalCount => (long)paid_count + free_count is var sum && sum == (int)sum ? (int)sum : int.MaxValue;
    }
}

/// <summary>Pieces of cards; enough of them make the card.</summary>
public class Fragment : ResponseBase
{
    public List[]? list;

    public class List
    {
        public int item_id,
            have_num,
            get_no;
        public string get_datetime = "";
    }
}

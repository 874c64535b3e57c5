namespace KITRA.Network.Response;

/// <summary>Surprise sales that something the player did has opened.</summary>
public class GuerillaSale : ResponseBase
{
    public List[]? list;

    public class List
    {
        public int sale_id;
        public string close = "";
    }
}

namespace KITRA.Network.Response;

using KITRA.Data;

/// <summary>Surprise sales that something the player did has opened.</summary>
public class GuerillaSale : ResponseBase
{
    public List[]? list;

    public override void Cache() => GuerillaSaleDataManager.Set(this);

    public class List
    {
        public int sale_id;
    }
}

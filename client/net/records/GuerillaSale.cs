namespace KITRA.Network.Response;

/// <summary>Surprise sales that something the player did has opened.</summary>
public partial class GuerillaSale : ResponseBase
{
    public List[]? list;

    public override void Cache() => Store();
    partial void Store();

    public class List { public int sale_id; }
}

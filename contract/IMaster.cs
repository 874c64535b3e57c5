namespace KITRA.Network.Response;

/// <summary>A row type of a master table, found by its id.</summary>
public interface IMaster
{
    static abstract string Table { get; }
    int Key { get; }
}

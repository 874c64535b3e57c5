namespace KITRA.Network.Response;

/// <summary>The sections that a record carries; section 0 is a whole table that is not split.</summary>
public class MetaHash : ResponseBase
{
    public Hash[]? hash;

    public bool HasWhole => hash?.Any(x => x.sec == 0) ?? false;
    public bool HasSection => hash?.Any(x => x.sec != 0) ?? false;

    public class Hash
    {
        public int sec;
        public string hash = "";
    }
}

/// <summary>The server's list of all sections of all tables.</summary>
public class Meta : ResponseBase
{
    public List[]? list;

    /// <summary>A table with its sections. In a list of differences a section without a hash is one that has gone.</summary>
    public class List
    {
        public string key = "";
        public MetaHash.Hash[] page = [];
    }
}

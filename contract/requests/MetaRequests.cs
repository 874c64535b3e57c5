/*
 * Defines the data sent when fetching metadata; the meta arrays reuse Meta.List from the
 * responses, so a change to that class also changes what these requests carry.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

// Bodies of the calls whose path begins with this word.

public class CdnGetDataRequest : PostBase
{
    public int language_id;
    public Meta.List[] meta = [];
    public string key = "",
        hash = "";
    public int sec;
}

public class MetaGetDataRequest : PostBase
{
    public int language_id;
    public MetaName[] meta_name = [];
    public Meta.List[] meta = [];

    public class MetaName
    {
        public string name = "";
    }
}

public class MetaGetInfoRequest : PostBase
{
    public int language_id;
}

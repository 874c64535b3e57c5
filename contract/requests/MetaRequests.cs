namespace KITRA.Network.Api;

// Bodies of the calls whose path begins with this word.

public class CdnGetDataRequest : PostBase
{
    public int language_id;
    public Meta[] meta = [];
    public string key = "",
        hash = "";
    public int sec;

    public class Meta
    {
        public string key = "";
        public Page[] page = [];
    }

    public class Page
    {
        public string hash = "";
        public int sec;
    }
}

public class MetaGetDataRequest : PostBase
{
    public int language_id;
    public MetaName[] meta_name = [];
    public Meta[] meta = [];

    public class MetaName
    {
        public string name = "";
    }

    public class Meta
    {
        public string key = "";
        public Page[] page = [];
    }

    public class Page
    {
        public string hash = "";
        public int sec;
    }
}

public class MetaGetInfoRequest : PostBase
{
    public int language_id;
}

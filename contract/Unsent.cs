namespace KITRA.Network.Response;

// Records of the protocol that no answer carries today.

/// <summary>Ways to get something.</summary>
public class Access : ResponseBase
{
    public List[]? list;

    public class List
    {
        public int access_type,
            id,
            is_able;
    }
}

/// <summary>Points.</summary>
public class Point : ResponseBase
{
    public int point_count;
}

/// <summary>Messages that the push service would send.</summary>
public class Push : ResponseBase
{
    public List[]? list;

    public class List
    {
        public int id,
            type,
            value;
        public string message = "",
            title = "";
    }
}

/// <summary>Notifications by the thing they are about.</summary>
public class LocalPush : ResponseBase
{
    public List[]? list;

    public class List
    {
        public int type,
            type_id;
        public string notice_datetime = "";
    }
}

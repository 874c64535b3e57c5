namespace KITRA.Network.Response;

/// <summary>Who has logged in.</summary>
public class Login : ResponseBase
{
    public int is_created,
        id;
}

/// <summary>Names the session in every later call.</summary>
public class Session : ResponseBase
{
    public string id = "";
}

/// <summary>When a new game day begins, on the device's clock.</summary>
public class BorderTime : ResponseBase
{
    public int border_h,
        border_m;
}

/// <summary>The player's settings that the server keeps.</summary>
public class UserConfig : ResponseBase
{
    public List[]? list;

    public int Get(ConfigTypeId typeId) => list?.FirstOrDefault(x => x.id == (int)typeId)?.value ?? 0;

    public void Set(ConfigTypeId typeId, int value)
    {
        if (list?.FirstOrDefault(x => x.id == (int)typeId) is { } entry)
            entry.value = value;
        else
            list = [.. list ?? [], new List { id = (int)typeId, value = value }];
    }

    public class List
    {
        public int id,
            value;
    }
}

/// <summary>The step reached in each tutorial.</summary>
public class Tutorial : ResponseBase
{
    public List[]? list;

    public class List
    {
        public int type,
            step;
    }
}

/// <summary>Notifications that call a player back after some days.</summary>
public class LocalNotification : ResponseBase
{
    public List[]? list;

    public class List
    {
        public int id,
            type,
            day_count;
        public string title = "",
            message = "",
            release_datetime = "";
    }
}

namespace KITRA.Network.Response;

/// <summary>The platform account as the server knows it.</summary>
public class PfUser : ResponseBase
{
    public string auth_code = "",
        term_id = "";
    public int status;
}

/// <summary>All accounts of this device.</summary>
public class DebugUser : ResponseBase
{
    public List[]? list;

    public class List
    {
        public int id;
        public string create_datetime = "";
    }
}

/// <summary>The ways by which the account can move to another device.</summary>
public class Takeover : ResponseBase
{
    public int is_password;
    public List[]? list;

    public string GetCodeByType(TakeoverType type) => list?.FirstOrDefault(x => x.type == (int)type)?.code ?? "";

    public void SetCode(TakeoverType type, string code)
    {
        if (list == null)
            return;
        if (list.FirstOrDefault(x => x.type == (int)type) is { } entry)
            entry.code = code;
        else
            list = [.. list, new List { type = (int)type, code = code }];
    }

    public class List
    {
        public int type;
        public string code = "";
    }
}

/// <summary>Whose account a takeover code belongs to.</summary>
public class TakeoverStatus : ResponseBase
{
    public int status;
    public MyLogin my_login = new();
    public OtherLogin other_login = new();

    public class MyLogin
    {
        public string last = "",
            first = "";
    }

    public class OtherLogin
    {
        public string last = "",
            first = "";
    }
}

/// <summary>The player taken over, 0 when it failed.</summary>
public class TakeoverUser : ResponseBase
{
    public int id;
}

/// <summary>Profile icons and their frames.</summary>
public class Icon : ResponseBase
{
    public List[]? list;
    public Frame[]? frame;

    public class List
    {
        public int id,
            is_get,
            is_set;
        public string get_datetime = "";
        public int is_new,
            sort_no;
    }

    public class Frame : List;
}

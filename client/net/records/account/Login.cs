namespace KITRA.Network.Response;

using KITRA.Data;
using KITRA.Tutorial;
using KITRA.Util.PushNofitication;

/// <summary>Who has logged in.</summary>
public class Login : ResponseBase
{
    static int lastId;

    public int is_created,
        id;

    /// <summary>Calls, boxes and messages stay through a new start, but not when another player comes.</summary>
    public override void Cache()
    {
        if (id == lastId)
            return;
        lastId = id;
        CallCollectionManager.Reset();
        BoxGachaDataManager.Clear();
        PushNotificationManager.Reserve(new());
    }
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

    /// <summary>Takes language and news switch over into the local save.</summary>
    public override void Cache()
    {
        var user = SaveData.Instance.userData;
        var before = (user.IsNotificationNews, user.LanguageId);
        foreach (var entry in list ?? [])
        {
            if (entry.id == (int)ConfigTypeId.PushFlag)
                user.IsNotificationNews = entry.value != 0;
            // A language that does not exist would leave every text empty.
            if (entry.id == (int)ConfigTypeId.Language && Enum.IsDefined((LanguageId)entry.value))
                user.LanguageId = (LanguageId)entry.value;
        }
        if (before != (user.IsNotificationNews, user.LanguageId))
            SaveData.Instance.Save();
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

    public override void Cache() => TutorialManager.Set(this);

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

    /// <summary>After a change of language they take the place of those that came with the login.</summary>
    public override void Cache()
    {
        if (list != null)
            ResponseCache.UserLogin?.local_notification = this;
    }

    public class List
    {
        public int id,
            type,
            day_count;
        public string title = "",
            message = "",
            release_datetime = "";
        public DateTime ReleaseDatetime
        {
            get => release_datetime.ToDateTime();
            set => release_datetime = value.ToDateText();
        }
    }
}

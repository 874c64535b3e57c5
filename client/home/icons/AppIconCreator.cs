namespace KITRA.SceneHome.UI;

using KITRA.Common;
using KITRA.SceneHome.UI.MenuIcon;
using VemraUtil;

/// <summary>Makes app, event and folder icons, and knows their pictures and names.</summary>
public sealed class AppIconCreator : BehaviourSingleton<AppIconCreator>
{
    public enum IconType
    {
        ICON_SIZE_S,
        ICON_SIZE_L,
        ICON_FOLDER,
        ICON_FOLDER_IN,
    }

    public enum TexType
    {
        TEX_SHOP,
        TEX_CHAT,
        TEX_CARD,
        TEX_CARDSTORY,
        TEX_GACHA,
        TEX_JOBS,
        TEX_MAIL,
        TEX_ZEVEVIDA,
        TEX_PHONE,
        TEX_QUEST,
        TEX_TODO,
        TEX_EVENT,
        TEX_SALEEVENT,
        TEX_REVAZIZIVAZ,
        TEX_REPRODUCTIONGACHA,
        TEX_ZUDERIRIR,
        TEX_WEEKQUEST,
        INVALID,
    }

    public const string DirectoryPath = "AppIcon/",
        EventIconDirectoryPath = "Event/",
        SaleIconDirectoryPath = "Sale/";

    /// <summary>By <see cref="IconType"/>.</summary>
    static readonly string[] templates = ["Home/Icon_S", "Home/Icon_L", "Home/Icon_Folder", "Home/Icon_FolderIn"];

    static readonly Dictionary<TexType, string> texPaths = new()
    {
        [TexType.TEX_SHOP] = "icon_app_Zeredo",
        [TexType.TEX_CHAT] = "icon_app_Chat",
        [TexType.TEX_CARD] = "icon_app_Contacts",
        [TexType.TEX_CARDSTORY] = "icon_app_ZizarEvir",
        [TexType.TEX_GACHA] = "icon_app_Gacha",
        [TexType.TEX_JOBS] = "icon_app_JOBS",
        [TexType.TEX_MAIL] = "icon_app_Mail",
        [TexType.TEX_ZEVEVIDA] = "icon_app_ZEVEVIDA",
        [TexType.TEX_PHONE] = "icon_app_Phone",
        [TexType.TEX_QUEST] = "icon_app_Quest",
        [TexType.TEX_TODO] = "icon_app_Todo",
        [TexType.TEX_EVENT] = "icon_app_Event_",
        [TexType.TEX_SALEEVENT] = "icon_app_Sale_",
        [TexType.TEX_REVAZIZIVAZ] = "icon_app_RZ",
        [TexType.TEX_REPRODUCTIONGACHA] = "icon_app_GachaReproduce",
        [TexType.TEX_ZUDERIRIR] = "icon_app_zuderirir",
        [TexType.TEX_WEEKQUEST] = "icon_app_Redido",
    };

    sealed record AppKind(TexType Picture, string? NameKey, Func<MenuIconBase> Create);

    static readonly Dictionary<HomeIcon, AppKind> apps = new()
    {
        [HomeIcon.Shop] = new(TexType.TEX_SHOP, "HOME_APP_SHOP", () => new ShopMenuUI()),
        [HomeIcon.Chat] = new(TexType.TEX_CHAT, "HOME_APP_CHAT", () => new ChatMenuUI()),
        [HomeIcon.Card] = new(TexType.TEX_CARD, "HOME_APP_CARD", () => new CardMenuUI()),
        [HomeIcon.Cardstory] = new(TexType.TEX_CARDSTORY, "HOME_APP_CARDSTORY", () => new CardStroyMenuUI()),
        [HomeIcon.Event] = new(TexType.TEX_EVENT, null, () => new EventMenuUI()),
        [HomeIcon.Gacha] = new(TexType.TEX_GACHA, "HOME_APP_GACHA", () => new GachaMenuUI()),
        [HomeIcon.Jobs] = new(TexType.TEX_JOBS, "HOME_APP_PARTTIME", () => new PartTimeMenuUI()),
        [HomeIcon.Mail] = new(TexType.TEX_MAIL, "HOME_APP_POST", () => new PostMenuUI()),
        [HomeIcon.Zevevida] = new(TexType.TEX_ZEVEVIDA, "HOME_APP_ZEVEVIDA", () => new ZevevidaMenuUI()),
        [HomeIcon.Phone] = new(TexType.TEX_PHONE, "HOME_APP_PHONE", () => new PhoneMenuUI()),
        [HomeIcon.Quest] = new(TexType.TEX_QUEST, "HOME_APP_QUEST", () => new QuestMenuUI()),
        [HomeIcon.Todo] = new(TexType.TEX_TODO, "HOME_APP_MISSION", () => new MissionMenuUI()),
        [HomeIcon.Revazizivaz] = new(TexType.TEX_REVAZIZIVAZ, "HOME_APP_REVAZIZIVAZ", () => new EventMenuUI()),
        [HomeIcon.Zuderirir] = new(TexType.TEX_ZUDERIRIR, "HOME_APP_ZUDERIRIR", () => new ZuderIrirMenuUI()),
        [HomeIcon.Revivalgacha] = new(TexType.TEX_REPRODUCTIONGACHA, null, () => new EventMenuUI()),
        [HomeIcon.Weekquest] = new(TexType.TEX_WEEKQUEST, "HOME_APP_WEEKQUEST", () => new WeekQuestMenuUI()),
        [HomeIcon.Eventlist] = new(TexType.INVALID, "HOME_APP_EVENTLIST", () => new EventFolderMenuUI()),
    };

    public static TexType HomeIconToTexType(HomeIcon homeIcon) => apps.GetValueOrDefault(homeIcon)?.Picture ?? TexType.INVALID;

    public static string GetAppNameText(HomeIcon type, int event_id)
    {
        if (type == HomeIcon.Event)
            return EventDataManager.GetByEventID(event_id)?.EventTitle ?? ResponseCache.GetMasterEvent(event_id)?.title ?? "";
        return apps.GetValueOrDefault(type)?.NameKey is { } key ? LocalizeManager.Get(key) : "";
    }

    public static string GetTexPath(TexType type, string? code)
    {
        var folder = type switch
        {
            TexType.TEX_SALEEVENT => SaleIconDirectoryPath,
            TexType.TEX_EVENT => EventIconDirectoryPath,
            _ => "",
        };
        return texPaths.TryGetValue(type, out var name) ? DirectoryPath + folder + name + code : "";
    }

    public static string CreateEventIconTexPath(int event_id)
    {
        if (event_id == EventIconManager.RivivalGachaEventId)
            return GetTexPath(TexType.TEX_REPRODUCTIONGACHA, "");
        if (event_id == EventIconManager.RevaziZivazEventId)
            return GetTexPath(TexType.TEX_REVAZIZIVAZ, "");
        if (EventIconManager.GetIconData(event_id) is { } icon)
            return (EventIconType)icon.IconType switch
            {
                EventIconType.Sale => DirectoryPath + SaleIconDirectoryPath + icon.IconPath,
                >= EventIconType.EventTop and <= EventIconType.Url => DirectoryPath + EventIconDirectoryPath + icon.IconPath,
                _ => "",
            };
        return ResponseCache.GetMasterEvent(event_id) switch
        {
            null => "",
            { icon: "" } row => GetTexPath(TexType.TEX_EVENT, row.code),
            var row => DirectoryPath + EventIconDirectoryPath + row.icon,
        };
    }

    public static void SetTexture(RawPicture? image, int event_id, Action<bool>? on_loaded) =>
        LoadTexture(image, CreateEventIconTexPath(event_id), on_loaded);

    public static void SetTexture(RawPicture? image, TexType tex_type, string? code, Action<bool>? on_loaded) =>
        LoadTexture(image, GetTexPath(tex_type, code), on_loaded);

    static void LoadTexture(RawPicture? image, string path, Action<bool>? on_loaded)
    {
        if (path == "")
        {
            on_loaded?.Invoke(false);
            return;
        }
        void Loaded(Texture? texture)
        {
            if (texture != null)
                UIBase.SetTexture(image, texture);
            on_loaded?.Invoke(texture != null);
        }
        GeneralImageManager.Load(
            path,
            Loaded,
            GeneralImageManager.LoadType.LoadOrDownload,
            LoadTagGenerator.TagNameHome,
            false,
            null
        );
    }

    public static MenuIconBase? CreateAppIcon(
        Node? parent,
        IconType icon_type,
        HomeIcon app_type,
        TexType tex_type,
        int event_id,
        bool fromAnniversary
    )
    {
        var isEvent = event_id is >= 1 or <= EventIconManager.RevaziZivazEventId;
        return Create(
            parent,
            icon_type,
            app_type,
            isEvent ? CreateEventIconTexPath(event_id) : GetTexPath(tex_type, ""),
            event_id,
            fromAnniversary
        );
    }

    public static MenuIconBase? CreateAppIcon(
        Node? parent,
        IconType icon_type,
        HomeIcon app_type,
        string tex_path,
        int event_id
    ) => Create(parent, icon_type, app_type, tex_path, event_id, false);

    static MenuIconBase? Create(
        Node? parent,
        IconType iconType,
        HomeIcon appType,
        string texPath,
        int eventId,
        bool fromAnniversary
    )
    {
        if (iconType is < IconType.ICON_SIZE_S or > IconType.ICON_FOLDER || !apps.TryGetValue(appType, out var app))
            return null;
        if (Make(iconType, parent) is not { } node)
            return null;
        node.Name = $"Icon_{appType}";
        var icon = app.Create();
        node.Add(icon);
        (icon as EventMenuUI)?.SetEvent(eventId, fromAnniversary);
        icon.Initialize();
        LoadTexture(icon.ButtonImage, texPath, null);
        return icon;
    }

    /// <summary>One of the small pictures on a folder.</summary>
    public static void CreateEventFolderInIcon(Node? parent, int event_id)
    {
        var image = Make(IconType.ICON_FOLDER_IN, parent)?.Get<RawPicture>();
        if (event_id <= EventIconManager.RevaziZivazEventId || ResponseCache.GetMasterEvent(event_id) != null)
            SetTexture(image, event_id, null);
    }

    static Node? Make(IconType type, Node? parent) => parent.Exists() ? Templates.Make(templates[(int)type], parent) : null;
}

namespace KITRA.SceneContacts;

using KITRA.Common;
using KITRA.Common.Card;
using KITRA.Network.Response;
using KITRA.SceneHome.UI;
using Access = KITRA.Network.Response.TargetAccess.Target.Access;

/// <summary>One row of a how-to-get dialog: a place, and the tap that leads there.</summary>
public sealed partial class ConfirmationAccessUI : UIBase
{
    public enum HowToGetRouteType
    {
        Fragment,
        Card,
    }

    public const string Template = "Contacts/Route";
    const string CardAppIcon = "icons/app-card";
    const int MainMap = 1,
        LabelLines = 2;
    const float ClosedAlpha = .45f;

    public required Text text;
    public required Picture icon;
    public required RawPicture eventIcon;
    public required Button btn;
    public required Group face;
    public required Node disable,
        arrow;
    Access? accessData;
    Action? goAction;
    int itemId,
        needNum;
    bool isCardFragment,
        isForLevelCap;

    /// <summary>With an item and a count, the place that opens tells the player when there are enough.</summary>
    public void Init(
        Access access,
        Action? GoAction,
        int itemID = -1,
        int needNum = -1,
        bool isCardFragment = false,
        bool isForLevelCap = false
    )
    {
        accessData = access;
        goAction = GoAction;
        itemId = itemID;
        this.needNum = needNum;
        this.isCardFragment = isCardFragment;
        this.isForLevelCap = isForLevelCap;
        Node.Name = $"{access.Kind()}_{access.id}";
        var (label, iconPath) = Describe(access);
        Show(label, iconPath, Tap);
        if (access.Kind() is TaAccessType.Hunt or TaAccessType.Ranking)
            PictureRequest.Load(AppIconCreator.CreateEventIconTexPath(access.id), eventIcon, icon.Node);
        ShowState();
    }

    public void InitForHowToGetRewardForHaveCard(MasterCollection.List? collection, Action<MasterCollection.List> onClick)
    {
        if (collection != null)
            Show(CardFace.Find(collection.card_id).Name, CardAppIcon, () => onClick(collection));
    }

    public void InitForHowToGetRewardForComposit(Action onClick) =>
        Show(LocalizeManager.Get("CARDPARTS_DETAIL_COMPOSITE"), CardAppIcon, onClick);

    public void InitForHowToGetRute(HowToGetRouteType type, Action onClick)
    {
        if (type == HowToGetRouteType.Card)
            Show(LocalizeManager.Get("HOWTOGETCARDROUTE_CARD"), "Contacts/tab-people", onClick);
        else
            Show(LocalizeManager.Get("HOWTOGETCARDROUTE_CARDPARTS"), "Contacts/tab-people-scraps", onClick);
    }

    /// <summary>Chapter and name of a part, or only one where they are the same; empty for an unknown part.</summary>
    public static string GetPartName(int id, out bool isReverseMode)
    {
        isReverseMode = false;
        foreach (var chapter in (ResponseCache.MetaGetData?.master_quest.list ?? []).SelectMany(quest => quest.chapter))
        foreach (var mode in chapter.mode)
            if (mode.Get(id) is { } part)
            {
                isReverseMode = mode.mode_type != MainMap;
                if (!isReverseMode && part.part_name == chapter.chapter_name)
                    return part.part_name;
                return LocalizeManager.Format(
                    isReverseMode ? "CONTACTS_ACCESS_BACK_QUEST" : "CONTACTS_ACCESS_FRONT_QUEST",
                    chapter.chapter_name,
                    part.part_name
                );
            }
        return "";
    }

    protected override void OnEnable() => ShowState();

    static (string? Label, string Icon) Describe(Access access)
    {
        var master = ResponseCache.MetaGetData!;
        return access.Kind() switch
        {
            TaAccessType.Gacha => (master.GetGacha(access.id)?.gacha_name, "icons/app-gacha"),
            TaAccessType.Part or TaAccessType.PartClear => (
                GetPartName(access.id, out var isSecret),
                isSecret ? "Contacts/app-secret-map" : "icons/app-quest"
            ),
            TaAccessType.ShopLineup => (
                master.master_shop.list?.LastOrDefault(shop => shop.lineup.Any(row => row.lineup_id == access.id))?.shop_title,
                "icons/app-shop"
            ),
            TaAccessType.Mission => (master.GetMission(access.id)?.mission_title, "icons/app-missions"),
            TaAccessType.Hunt or TaAccessType.Ranking => (master.GetMasterEvent(access.id)?.title, "icons/app-event"),
            TaAccessType.Present => (LocalizeManager.Get("CONTACTS_PRESENT"), "icons/app-mail"),
            TaAccessType.WeekQuest => (WeekQuestName(access.id), "icons/app-weekly-quest"),
            _ => (LocalizeManager.Get("CONTACTS_ACCESS_LOGIN_BONUS"), "Contacts/reward-present"),
        };
    }

    /// <summary>The place of a weekly request, and its difficulty.</summary>
    public static string WeekQuestName(int id)
    {
        var master = ResponseCache.MetaGetData!;
        var quest = master.master_week_quest.list?.FirstOrDefault(row => row.week_quest_id == id);
        var place = master.master_location.list?.FirstOrDefault(row => row.location_id == quest?.location_id);
        var key = quest?.difficulty_type switch
        {
            1 => "CONTACTS_WEEKQUEST_EASY",
            2 => "CONTACTS_WEEKQUEST_NORMAL",
            3 => "CONTACTS_WEEKQUEST_HARD",
            _ => null,
        };
        return key != null && place != null
            ? LocalizeManager.Format(key, place.title)
            : LocalizeManager.Get("HOME_APP_WEEKQUEST");
    }

    void Show(string? label, string iconPath, Action onTap)
    {
        text.Value = MessageUtility.GetEllipsis(label ?? "", text, text.Node.Size, LabelLines);
        icon.Sprite = Assets.Sprite(iconPath);
        btn.OnTap(SeId.Select, onTap);
    }

    void ShowState()
    {
        if (accessData is not { } access)
            return;
        var isOpen = Routes.IsOpen(access) || access.Kind() == TaAccessType.Hunt && Routes.RerunOf(access) > 0;
        face.Alpha = isOpen ? 1 : ClosedAlpha;
        disable.Active = !isOpen;
        arrow.Active = isOpen && access.Kind() != TaAccessType.LoginBonus;
    }
}

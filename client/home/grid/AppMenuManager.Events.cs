namespace KITRA.SceneHome.UI;

using KITRA.SceneHome.UI.MenuIcon;
using KITRA.Tutorial;
using Icon = KITRA.Data.EventIconManager.EventIconData;

// Which event icons the player sees now.
public sealed partial class AppMenuManager
{
    const int RevivalAppSortNo = 0x3FFFFFFF,
        RevivalGachaSortNo = 0x5FFFFFFD;

    public static bool IsFinishedCompulsoryTutorial() => TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.End);

    /// <param name="bQuest">Keeps the icons that belong to an event group.</param>
    public static List<Icon> GetActiveEventIcons(bool bQuest)
    {
        List<Icon> icons = [];
        if (TutorialManager.IsQuestFinished)
            icons = MoveRevivalsToEnd(EventIconManager.GetSortedEventIcons());
        else if (IsFinishedCompulsoryTutorial())
            icons = EventIconManager.GetIconDatas((int)EventIconType.Sale);
        RemoveSoldoutSale(icons);
        return bQuest ? icons : RemoveInEventGroup(icons);
    }

    /// <summary>Running re-runs come just before the re-run app, ended ones after it; one icon stands for all re-run gachas.</summary>
    static List<Icon> MoveRevivalsToEnd(List<Icon> icons)
    {
        var gachas = Take(icons, IsRevivalGacha);
        var running = Take(icons, icon => icon.IsRevival && StatusOf(icon) == EventStatus.RevivalRelease);
        var ended = Take(icons, icon => icon.IsRevival && StatusOf(icon) == EventStatus.RevivalClose);
        if (!SceneHome.HasPassed(ServerSettingType.RevivalRelease))
            return icons;

        void Append(List<Icon> revivals, int sortNo)
        {
            foreach (var icon in revivals.OrderBy(icon => EventDataManager.GetByEventID(icon.TargetID)?.Data?.End))
            {
                icon.Data!.sort_no = sortNo++;
                icons.Add(icon);
            }
        }
        Append(running, RevivalAppSortNo - running.Count);
        icons.Add(EventMenuUI.CreateOwnIcon(EventIconManager.RevaziZivazEventId, RevivalAppSortNo));
        Append(ended, RevivalAppSortNo + 1);
        if (gachas.Count > 0)
            icons.Add(EventMenuUI.CreateOwnIcon(EventIconManager.RivivalGachaEventId, RevivalGachaSortNo));
        return icons;
    }

    public static List<Icon> RemoveSoldoutSale(List<Icon> list)
    {
        list.RemoveAll(icon => icon.IconType == (int)EventIconType.Sale && IsSoldOut(icon));
        return list;
    }

    internal static bool IsSoldOut(Icon sale) => SaleDataManager.Get(sale.TargetID)?.MasterData?.IsAllPurchased() ?? true;

    /// <summary>Members of a group are shown inside it.</summary>
    public static List<Icon> RemoveInEventGroup(List<Icon> list)
    {
        var members = list.Where(icon => icon.IconType == (int)EventIconType.EventGroup)
            .SelectMany(icon => icon.Data!.event_group, (_, member) => member.id)
            .ToHashSet();
        list.RemoveAll(icon => members.Contains(icon.EventID) && !HasRevivalStatus(icon));
        return list;
    }

    public static List<Icon> PopRevivalGachas(List<Icon> icons) =>
        Take(icons, icon => icon.EventID == EventIconManager.RivivalGachaEventId || IsRevivalGacha(icon));

    public static List<Icon> PopRevivalEvents(List<Icon> icons) =>
        Take(icons, icon => icon.EventID == EventIconManager.RevaziZivazEventId || IsRevivalEvent(icon));

    internal static bool IsRevivalEvent(Icon icon) => icon.IsRevival && HasRevivalStatus(icon);

    static bool IsRevivalGacha(Icon icon) =>
        icon.IconType == (int)EventIconType.Gacha && GachaDataManager.Get(icon.TargetID, false)?.Data is { IsRevival: true };

    static bool HasRevivalStatus(Icon icon) => StatusOf(icon) is EventStatus.RevivalRelease or EventStatus.RevivalClose;

    static EventStatus? StatusOf(Icon icon) =>
        icon.IconType == (int)EventIconType.EventTop
            ? (EventStatus?)EventDataManager.GetByEventID(icon.TargetID)?.Data?.status
            : null;

    static List<Icon> Take(List<Icon> icons, Predicate<Icon> match)
    {
        var taken = icons.FindAll(match);
        icons.RemoveAll(match);
        return taken;
    }
}

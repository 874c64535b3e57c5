namespace KITRA.SceneQuest.UI;

using KITRA.SceneQuest.SupportItemInfo;

/// <summary>One team in battle preparation: three dancers with their glow sticks over three memories.</summary>
public sealed class UnitScrollViewControlUI : UIBase
{
    public List<TeamCharaUI> unitCharaList = [];
    public List<TeamMemoryUI> unitMemoryList = [];
    Func<int, Texture?>? getStickIcon;

    public TeamMemoryUI FirstMemory => unitMemoryList[0];

    public Button FirstSupportItemButton => unitCharaList.First(slot => slot.HasCard).supportItemButton;

    public void Initialize(Func<int, Texture?> getStickIcon, Action onStickChanged)
    {
        this.getStickIcon = getStickIcon;
        for (var i = 0; i < unitCharaList.Count; i++)
        {
            unitCharaList[i].Initialize(i + 1, onStickChanged);
            unitMemoryList[i].Initialize(i + 1);
        }
    }

    public void SetAllUnitCharaInfo(TeamDataManager.TeamData unit)
    {
        for (var i = 0; i < unitCharaList.Count; i++)
        {
            unitCharaList[i].SetCharaIconInfo(unit.chara?.ElementAtOrDefault(i));
            unitMemoryList[i].SetMemoryIconInfo(unit.memory?.ElementAtOrDefault(i));
        }
    }

    /// <summary>Shows the team's glow sticks in the slots, and mirrors them in SupportItemInfo.</summary>
    public void UpdateUnitCharaSupportIcon(TeamDataManager.TeamData? team)
    {
        for (var i = 0; i < unitCharaList.Count; i++)
        {
            var itemID = team?.setCyalumes[i] ?? 0;
            SupportItemInfo.SupportItemIDList[i] = itemID;
            SupportItemInfo.SupportItemIcon[i] = getStickIcon!(itemID);
            unitCharaList[i].SetSupportItemIcon(itemID, SupportItemInfo.SupportItemIcon[i]);
        }
    }

    /// <summary>The temper marks of all cards, dancers first.</summary>
    public Node?[] GetAttributeIcons() =>
        [
            .. unitCharaList
                .Concat<TeamSlotUI>(unitMemoryList)
                .Where(slot => slot.HasCard)
                .Select(slot => slot.GetTransAttribute()),
        ];
}

namespace KITRA.SceneQuest.UI.TeamEdit;

using KITRA.Data;
using static TeamEditCardUI;

/// <summary>The team pages of team editing.</summary>
public sealed class AllUnitScrollViewController : TeamPager<UnitScrollViewControlUI>
{
    public void InitializeAllView(TeamEditModalUI dialog, Action<int> onSwipe, Action<SettingsData> onSlotTap)
    {
        ListenToSwipes(onSwipe);
        foreach (var view in views)
            view.Initialize(dialog, onSlotTap);
    }
}

/// <summary>One team in team editing: three dancers beside three memories.</summary>
public sealed class UnitScrollViewControlUI : UIBase
{
    public List<TeamEditCardUI> teamEditCharaUIs = [],
        teamEditMemoryUIs = [];

    IEnumerable<TeamEditCardUI> Slots => teamEditCharaUIs.Concat(teamEditMemoryUIs);

    public TeamEditCardUI Slot(CardType type, int setNum) =>
        (type == CardType.CHARA ? teamEditCharaUIs : teamEditMemoryUIs)[setNum];

    public void Initialize(TeamEditModalUI dialog, Action<SettingsData> onSlotTap)
    {
        for (var i = 0; i < teamEditCharaUIs.Count; i++)
        {
            teamEditCharaUIs[i].Initialize(dialog, CardType.CHARA, i, onSlotTap);
            teamEditMemoryUIs[i].Initialize(dialog, CardType.MEMORY, i, onSlotTap);
        }
    }

    public void SetAllTeamCardInfo(TeamDataManager.TeamData team)
    {
        for (var i = 0; i < teamEditCharaUIs.Count; i++)
        {
            teamEditCharaUIs[i].SetCard(team.chara?.ElementAtOrDefault(i));
            teamEditMemoryUIs[i].SetCard(team.memory?.ElementAtOrDefault(i));
        }
    }

    public void SetActiveSelectMark(CardType cardType, int selectNum)
    {
        foreach (var slot in Slots)
            slot.SetActiveSelectMark(slot == Slot(cardType, selectNum));
    }

    public void ActiveDecisionEffect()
    {
        foreach (var slot in Slots)
            slot.ActiveDecisionEffect();
    }
}

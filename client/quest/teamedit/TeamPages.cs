/*
 * Passes teams and selection down to the single slots. The pager gives its views the tap handler
 * and reports swipes to TeamUI, whose ChangeWindow locks input until EndTeamChange is called here.
 * Each view pairs dancers and memories by index and forwards redraws, marks and effects to its
 * slots.
 */
namespace KITRA.SceneQuest.UI.TeamEdit;

using static TeamEditCardUI;

/// <summary>The team pages of team editing.</summary>
public sealed class AllUnitScrollViewController : TeamPager<UnitScrollViewControlUI>
{
    TeamEditModalUI dialog = null!;

    public void InitializeAllView(TeamEditModalUI dialog, Action<int> onSwipe, Action<SettingsData> onSlotTap)
    {
        this.dialog = dialog;
        ListenToSwipes(onSwipe);
        foreach (var view in views)
            view.Initialize(dialog, onSlotTap);
    }

    /// <summary>
    /// Releases both locks that TeamUI.ChangeWindow sets. Were either left on, later swipes and
    /// arrow taps would return early there.
    /// </summary>
    protected override void EndTeamChange()
    {
        dialog.teamUI.IsNowTeamChange = false;
        dialog.SetActiveBlockTap(false);
    }
}

/// <summary>One team in team editing: three dancers beside three memories.</summary>
public sealed class UnitScrollViewControlUI : UIBase
{
    public List<TeamEditCardUI> teamEditCharaUIs = [],
        teamEditMemoryUIs = [];

    IEnumerable<TeamEditCardUI> Slots => teamEditCharaUIs.Concat(teamEditMemoryUIs);

    /// <summary>
    /// setNum counts from 0, and an index past the list throws. Any type but CHARA, NONE included,
    /// picks the memories.
    /// </summary>
    public TeamEditCardUI Slot(CardType type, int setNum) =>
        (type == CardType.CHARA ? teamEditCharaUIs : teamEditMemoryUIs)[setNum];

    public void Initialize(TeamEditModalUI dialog, Action<SettingsData> onSlotTap)
    {
        // The dancer count drives both lists, so there must be at least as many memory slots.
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
            // A missing array or a short one gives null, which empties the slot: with two dancers,
            // index 2 clears whatever the previous team showed there.
            teamEditCharaUIs[i].SetCharaCardInfo_S(team.chara?.ElementAtOrDefault(i));
            teamEditMemoryUIs[i].SetMemoryCardInfo_S(team.memory?.ElementAtOrDefault(i));
        }
    }

    public void SetActiveSelectMark(CardType cardType, int selectNum)
    {
        foreach (var slot in Slots)
            slot.SetActiveSelectMark(slot == Slot(cardType, selectNum));
    }

    public void SetAllEnabledAnimator()
    {
        foreach (var slot in Slots)
            slot.SetEnabledAnimator();
    }

    public void ActiveDecisionEffect()
    {
        foreach (var slot in Slots)
            slot.ActiveDecisionEffect();
    }
}

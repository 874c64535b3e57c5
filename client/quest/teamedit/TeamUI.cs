/*
 * Shows the team numbered teamNo and keeps the selected slot. Edits are made to the shared team
 * objects by TeamEditRules; ShowTeam then redraws everything from NowEditTeam. Copies noted at
 * opening serve to find what must be sent and to undo it when the server refuses. Paging goes
 * through ChangeWindow, which locks input until the pager reports its end.
 */
namespace KITRA.SceneQuest.UI.TeamEdit;

using KITRA.Network.Response;
using KITRA.SceneBattle.UI;
using KITRA.SceneHome.UI;

/// <summary>The upper half of team editing: one team with its name and its totals for each temper.</summary>
public sealed partial class TeamUI : UIBase
{
    public required AllUnitScrollViewController scrollViewController;
    public required UnitPageManagerUI unitPageManagerUI;
    public required TeamNameLabel teamName;
    public required CardInfoAttrUIIcon_TeamEditUI attributeOrigin;
    public required Button left_TeamChangeButton,
        right_TeamChangeButton,
        teamSkillInfoModalButton,
        nameEditButton;
    public required Node nameEditMark,
        powers;
    public required CountingLabel totalPower;
    public required Text rivalPower;

    /// <summary>
    /// One total for each sin, made by InitTeamAttributeInfo.
    /// </summary>
    readonly List<CardInfoAttrUIIcon_TeamEditUI> attributes = [];

    /// <summary>Every team as it was when the dialog opened, by number.</summary>
    readonly Dictionary<int, TeamDataManager.TeamData> teamDatas_origin = [];
    TeamEditModalUI dialog = null!;
    TeamEditCardUI.CardType selectedType;
    /// <summary>
    /// Counts from 0, unlike the selectCardNum that Initialize takes.
    /// </summary>
    int selectedNum;
    int teamNo;

    // Looked up each time: an answer of the server replaces the team objects.
    public TeamDataManager.TeamData NowEditTeam => TeamDataManager.GetTeamData(teamNo)!;

    /// <summary>
    /// True from the start of a page change until the pager's EndTeamChange.
    /// </summary>
    public bool IsNowTeamChange { get; set; }

    /// <summary>
    /// Found by type and index on the current page, so the selection keeps its place when the team
    /// changes: the second memory of one team becomes the second memory of the next.
    /// </summary>
    public TeamEditCardUI SelectedSlot => scrollViewController.Current.Slot(selectedType, selectedNum);

    bool IsFromBattlePrepare => dialog.GetIsFromBattlePrepare();

    public void Initialize(TeamEditModalUI dialog, int editTeamNo, TeamEditCardUI.CardType selectCardType, int selectCardNum)
    {
        this.dialog = dialog;
        // Must come before any edit, as these copies are what later edits are measured against.
        CacheOriginTeams();
        // A selectCardNum of 3 becomes index 2. With NONE, 0 or -1 the fields keep their defaults,
        // CHARA and 0, which is the first dancer.
        if (selectCardType != TeamEditCardUI.CardType.NONE && selectCardNum > 0)
        {
            selectedType = selectCardType;
            selectedNum = selectCardNum - 1;
        }
        unitPageManagerUI.Initialize(TeamDataManager.maxTeamNum + 1, editTeamNo, IsFromBattlePrepare);
        scrollViewController.InitializeAllView(dialog, ChangeWindow, OnSlotTap);
        InitTeamAttributeInfo();
        powers.Active = IsFromBattlePrepare;
        // Without a battle dialog the text is empty, while a power of 0 still shows as 0.
        rivalPower.Value = $"{BattlePrepareModalSetting.Dialog?.unitTotalPowerValue_Enemy:#,0}";
        // Needs the totals that InitTeamAttributeInfo has just made; with an empty list it would
        // do nothing.
        AllTeamCacheDefaultAttrValues();

        SetButtonListener(left_TeamChangeButton, OnSelectLeftTeamButton);
        SetButtonListener(right_TeamChangeButton, OnSelectRightTeamButton);
        SetButtonListener(teamSkillInfoModalButton, OnSkillInfoButton);
        SetButtonListener(nameEditButton, OnNameEditButton);
        // Comes last because it draws into the pages and totals prepared above, and takes its
        // number from the page manager.
        SetTeamData(unitPageManagerUI.NowSelectUnitNo);
    }

    public TeamEditCardUI.SettingsData GetSettingsDataFromTeam() => SelectedSlot.settingsData;

    /// <summary>Shows the team as it is now, and marks its cards in the list.</summary>
    public void UpdateTeamData()
    {
        ShowTeam();
        MarkListCards();
    }

    public void SetAllEnabledAnimator() => scrollViewController.Current.SetAllEnabledAnimator();

    public void ActiveDecisionEffect() => scrollViewController.Current.ActiveDecisionEffect();

    /// <summary>The teams that differ from how they were; the recommended one comes last.</summary>
    public Team.List[] GetEditedTeamDatas()
    {
        var edited = TeamDataManager.teamList.Select(team => team.team).Where(IsEditedTeamData).ToList();
        // The check also writes to SceneQuest.Option, so the order matters: opened from elsewhere,
        // that flag is left alone.
        if (IsFromBattlePrepare && IsEditedRecommendTeamData())
            edited.Add(TeamDataManager.saveRecommendedTeam!.team);
        return [.. edited];
    }

    /// <summary>Takes back the changes to the numbered teams. The recommended one is sent again with the battle.</summary>
    public void RestoreTeams()
    {
        foreach (var team in TeamDataManager.teamList.Where(team => IsEditedTeamData(team.team)))
        {
            team.team = teamDatas_origin[team.team.no].team;
            // The noted copies carry number, name and card ids but no glow sticks, so these go
            // back to 0.
            Array.Clear(team.setCyalumes);
            team.Reset();
        }
    }

    /// <summary>
    /// A team whose number was not noted at opening counts as unedited and is not sent.
    /// </summary>
    bool IsEditedTeamData(Team.List team) =>
        teamDatas_origin.TryGetValue(team.no, out var origin) && TeamEditRules.IsEdited(origin.team, team);

    /// <summary>Notes the answer for the start of the duel, too.</summary>
    static bool IsEditedRecommendTeamData()
    {
        // With nothing to compare against, the flag in SceneQuest.Option keeps its earlier value.
        if (BattlePrepareModalSetting.GetRecommendedTeamData_origin() is not { } origin)
            return false;
        var isEdited = TeamEditRules.IsEdited(origin, TeamDataManager.saveRecommendedTeam!.team);
        SceneQuest.Option.isEditedRecommendTeam = isEdited;
        return isEdited;
    }

    void InitTeamAttributeInfo()
    {
        // attributeOrigin is the template; each copy is placed under the same parent and switched
        // on.
        for (var sin = SinValues.First; sin <= SinValues.Last; sin++)
        {
            var total = Instantiate(attributeOrigin, attributeOrigin.Node.Parent)!;
            SetActive(total, true);
            total.Init(sin, isStageAttr: IsFromBattlePrepare && TeamDataManager.IsMatchSin(sin));
            attributes.Add(total);
        }
    }

    void AllTeamCacheDefaultAttrValues()
    {
        // Stores the values at opening under the team's number, the same number that
        // UpdateAttributesValue passes later.
        foreach (var (no, origin) in teamDatas_origin)
        foreach (var total in attributes)
            total.CacheDefaultAttrValues(no, origin.GetSinParam(total.sinTyep, IsFromBattlePrepare));
    }

    void SetTeamData(int teamNo)
    {
        this.teamNo = teamNo;
        ShowTeam();
    }

    void ShowTeam()
    {
        var team = NowEditTeam;
        teamName.Show(team.team, "TEAM_EDIT_TEAM_RECOMMENDED_NAME");
        // Team 0 cannot be renamed, so its button and mark go off together.
        nameEditButton.Enabled = team.team.no != 0;
        nameEditMark.Active = team.team.no != 0;
        scrollViewController.Current.SetAllTeamCardInfo(team);
        // Must precede SetAllEnabledAnimator, which reads the marks to decide which slot stays
        // still.
        scrollViewController.Current.SetActiveSelectMark(selectedType, selectedNum);
        SetAllEnabledAnimator();
        UpdateAttributesValue(team);
        totalPower.Show(team.param?.Sum() ?? 0);
    }

    void UpdateAttributesValue(TeamDataManager.TeamData team)
    {
        foreach (var total in attributes)
            total.SetValue(teamNo, team.GetSinParam(total.sinTyep, IsFromBattlePrepare));
    }

    void OnSelectLeftTeamButton() => ChangeWindow(-1);

    void OnSelectRightTeamButton() => ChangeWindow(1);

    void ChangeWindow(int dir)
    {
        // Ignores a swipe or arrow while a page is still turning or the dialog blocks taps, as it
        // does during a save.
        if (IsNowTeamChange || dialog.blockTap!.Active)
            return;
        IsNowTeamChange = true;
        QuestSoundSystem.PlaySE(SeId.Select);
        dialog.SetActiveBlockTap(true);
        // Pager and page number both move before ChangeTeam, which reads the new number and draws
        // into the pager's current view. Either one left behind would put a team on the wrong
        // page.
        scrollViewController.ChangeWindow(dir);
        if (dir < 0)
            unitPageManagerUI.SelectLeftUnit();
        else
            unitPageManagerUI.SelectRightUnit();
        ChangeTeam();
    }

    /// <summary>Shows the team of the current page.</summary>
    void ChangeTeam()
    {
        SetTeamData(unitPageManagerUI.NowSelectUnitNo);
        MarkListCards();
    }

    void MarkListCards()
    {
        dialog.cardListUI.SetActiveAllTeamMark();
        dialog.SetAllEnabledAnimator_ListCard();
    }

    void OnSlotTap(TeamEditCardUI.SettingsData slot)
    {
        QuestSoundSystem.PlaySE(SeId.Select);
        // The selection is stored before the list is told, since the dialog answers questions
        // about the selected slot from these fields. The cards themselves have not changed, so the
        // team is not redrawn.
        selectedType = slot.cardType;
        selectedNum = slot.setNum;
        scrollViewController.Current.SetActiveSelectMark(selectedType, selectedNum);
        dialog.cardListUI.ChangeViewCardType(selectedType);
        dialog.SetAllEnabledAnimator_TeamCard();
        dialog.SetAllEnabledAnimator_ListCard();
    }

    void OnSkillInfoButton()
    {
        QuestSoundSystem.PlaySE(SeId.Select);
        BattleSkillInfoModalUI.Open(true, NowEditTeam, null, PhoneFrame.Switch());
    }

    /// <summary>
    /// Edits overwrite the ids inside the live team rows, so a copy is needed: a shared row would
    /// be compared with itself and never look edited.
    /// </summary>
    void CacheOriginTeams()
    {
        // OfType drops the null that Append adds when there is no recommended team.
        foreach (
            var team in TeamDataManager.teamList.Append(TeamDataManager.saveRecommendedTeam).OfType<TeamDataManager.TeamData>()
        )
            teamDatas_origin[team.team.no] = new() { team = TeamEditRules.Copy(team.team) };
    }
}

/*
 * Shows one of the player's teams and keeps its power up to date. The selection is shared through
 * TeamDataManager.useTeamNo, which SetUnitCharaInfo copies from the page manager before anything
 * reads the team. Turning a page, returning from team editing and reloading all end there. It
 * draws the cards, then the glow sticks, then sums the power and calls SetPredictionType, which
 * decides the forecast and the skip buttons.
 */
namespace KITRA.SceneQuest.UI;

using KITRA.Common;
using KITRA.SceneQuest.SupportItemInfo;
using KITRA.SceneQuest.UI.TeamEdit;

// The right side: one team at a time, with its power and glow sticks.
public sealed partial class BattlePrepareModalUI
{
    public required AllUnitScrollViewController scrollViewController;
    public required UnitPageManagerUI unitPageManagerUI;
    public required Button left_UnitChangeButton,
        right_UnitChangeButton;
    public required TeamNameLabel teamName;
    public required CountingLabel unitTotalPower;
    public List<RawPicture> usedCyalumeIcon = [];

    int unitTotalPowerValue;
    /// <summary>
    /// Keeps the toast of TellOfChange to one per dialog.
    /// </summary>
    bool hasToldOfChange;

    public UnitScrollViewControlUI TeamView => scrollViewController.Current;

    public TeamDataManager.TeamData? GetNowTeamData() => TeamDataManager.GetTeamData(TeamDataManager.useTeamNo);

    public void ChangeWindow(int dir)
    {
        // A tap during a slide, a tour or the choice of glow sticks is ignored.
        if (IsOpenCyalumeSelectModal || IsInTutorial || IsNowTeamChange)
            return;
        // The flag and the tap block are both still on when this method returns.
        IsNowTeamChange = true;
        QuestSoundSystem.PlaySE(SeId.Select);
        SetActiveBlockTap(true);
        scrollViewController.ChangeWindow(dir);
        if (dir < 0)
            unitPageManagerUI.SelectLeftUnit();
        else
            unitPageManagerUI.SelectRightUnit();
        // The sticks go back before the new team is summed up, or its power would be worked out
        // with the old choice still set.
        InitUnitCharaSupportIcon();
        SetUnitCharaInfo();
    }

    /// <summary>Shows the team anew, for when its cards may have grown.</summary>
    public void UnitCharaInfoReload()
    {
        // Both resets come before the redraw, which fetches the team again through GetNowTeamData.
        TeamDataManager.saveRecommendedTeam?.Reset();
        TeamDataManager.Reset();
        SetUnitCharaInfo();
    }

    /// <summary>Opens team editing on a slot, counted from 1; -1 for none.</summary>
    public void OnUnitSettingsButton(TeamEditCardUI.CardType selectCardType, int selectCardNum)
    {
        if (IsOpenCyalumeSelectModal || TeamEditControlUI.Instance is not { } editing)
            return;
        QuestSoundSystem.PlaySE(SeId.Select);
        // The routine runs on the editor, not on this dialog. On return the callback asks the
        // editor which team it holds, and falls back to 0 if it holds none.
        editing.StartRoutine(
            editing.CreateTeamEditModal(
                QuestSystem.OnHomeButtonInTeamEdit,
                () => OnTeamEdited(editing.GetNowTeamData()?.team.no ?? 0),
                isFromBattlePrepare: true,
                TeamDataManager.useTeamNo,
                selectCardType,
                selectCardNum,
                BattleType,
                goTree: null
            )
        );
    }

    /// <summary>Takes every glow stick back: a choice holds only while its team is shown.</summary>
    void InitUnitCharaSupportIcon()
    {
        QuestUI.InitAllSetCyalumesInfo();
        TeamView.UpdateUnitCharaSupportIcon(null);
    }

    /// <summary>Shows the chosen glow sticks, and the power and prediction that follow from them.</summary>
    void SetUnitCharaSupportIcon()
    {
        TeamView.UpdateUnitCharaSupportIcon(GetNowTeamData());
        UpdateTotalParamAndLoseMark();
    }

    void UpdateTotalParamAndLoseMark()
    {
        var team = GetNowTeamData();
        for (var i = 0; i < usedCyalumeIcon.Count; i++)
        {
            // Without a team the comparison with null is false, so the icon is hidden. Both
            // setCyalumes and SupportItemIcon need an entry for each icon in the list.
            SetActive(usedCyalumeIcon[i], team?.setCyalumes[i] > 0 && SupportItemInfo.SupportItemIcon[i] != null);
            SetTexture(usedCyalumeIcon[i], SupportItemInfo.SupportItemIcon[i]);
        }
        // The sum must be stored before SetPredictionType, which reads the field. Without a team
        // it is 0, and Predict calls anything below 1 a loss.
        unitTotalPowerValue = team?.param?.Sum() ?? 0;
        unitTotalPower.Show(unitTotalPowerValue);
        SetPredictionType();
    }

    void InitializeTeams()
    {
        unitPageManagerUI.Initialize(TeamDataManager.maxTeamNum + 1, 0, isFromBattlePrepare: true);
        // The launch option goes first, then the team of the saved battle, then 0. The page must
        // be set before SetUnitCharaInfo below, which takes the team number from it.
        unitPageManagerUI.SetUnitPage(SceneQuest.Option.useTeamNo ?? PartLaunch.SavedBattle?.team_no ?? 0);
        // The view gets this method as its callback, so that a call refreshes icons, power and
        // prediction together.
        scrollViewController.InitializeAllView(SetUnitCharaSupportIcon);
        scrollViewController.LoadAndCacheCyalumeTexture();
        SetButtonListener(left_UnitChangeButton, () => ChangeWindow(-1));
        SetButtonListener(right_UnitChangeButton, () => ChangeWindow(1));
        SetUnitCharaInfo();
    }

    void OnTeamEdited(int teamNo)
    {
        // Only a switch to another team takes the sticks back; editing the team already shown
        // keeps them.
        if (teamNo != unitPageManagerUI.NowSelectUnitNo)
        {
            InitUnitCharaSupportIcon();
            unitPageManagerUI.SetUnitPage(teamNo);
        }
        SetUnitCharaInfo();
        if (SceneQuest.Option.isEditedRecommendTeam && !hasToldOfChange)
            StartRoutine(TellOfChange());
    }

    /// <summary>Only numbered teams keep what the player changes; the recommended one is made anew for each duel.</summary>
    IEnumerator TellOfChange()
    {
        // Raised before the wait, or another edit meanwhile would start a second toast.
        hasToldOfChange = true;
        // Waits until the editor no longer holds a team; a missing editor ends the wait too.
        yield return Wait.While(() => TeamEditControlUI.Instance?.GetNowTeamData() != null);
        ToastCommonManager.SetToastCommon(LocalizeManager.Get("QUEST_BATTLE_PREPARE_MODAL_RECOMMENDED_CHANGED"));
    }

    void SetUnitCharaInfo()
    {
        TeamDataManager.useTeamNo = unitPageManagerUI.NowSelectUnitNo;
        // If there is no such team, the name and cards stay as they were, but the power below
        // still drops to 0.
        if (GetNowTeamData() is { } team)
        {
            teamName.Show(team.team, "QUEST_BATTLE_PREPARE_MODAL_RECOMMENDED_NAME");
            TeamView.SetAllUnitCharaInfo(team);
        }
        SetUnitCharaSupportIcon();
    }
}
